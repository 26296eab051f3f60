#pragma once

#include "account/controllers/LoginController.h"
#include "account/gigya/IEntry.h"
#include "account/views/DialogView.h"
#include "cards/sound/SoundManager.h"
#include "engine/ui/Button.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

// What somebody sees whom the game doesn't know: one press, and he plays.
namespace Start::Views {

struct LoginOrSignupMapping : Qel::Mediation::ViewMapping {
  Field<Button> Login{this, "Login"};
  Field<Button> Signup{this, "Signup", Optional};
};

class LoginOrSignupView : public Qel::Sections::ViewBased::SubSectionView {
 public:
  Signal<> Login, Signup;
  void Init() override;
};

class LoginOrSignupMediator : public Qel::Sections::ViewBased::SubSectionMediator {
  void Init() override {
    listeners.Register(View->Login, [this] { IdentityService->EnterLogin(); }).Register(View->Signup, [this] {
      IdentityService->EnterSignup();
    });
  }
  Injected<LoginOrSignupView> View{this};
  Injected<Gigya::IEntry> IdentityService{this};
};

struct QelStartMapping : Account::Views::DialogMapping {
  Field<Button> GuestButton{this, "GuestButton"};
  Field<LoginOrSignupMapping> LoginOrSignup{this, "LoginOrSignup"};
};

class QelStartView : public Account::Views::DialogView {
 public:
  Signal<> GuestSignal;
  void Init() override;

 private:
  Qel::Queues::Step GetInTransition() override;
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
};

class QelStartMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override {
    listeners.Register(View->GuestSignal, [this] { LoginController->LoginViaDevice(); });
  }
  Injected<QelStartView> View{this};
  Injected<Account::Controllers::ILoginController> LoginController{this};
};

}  // namespace Start::Views
