/*
 * Offers login, signup and play as a guest, with a mapping, view and mediator for the whole screen
 * and another set for the part with login and signup. Clicks travel from the mapped buttons
 * through the views' signals to the mediators. Login and signup go to IEntry; the guest's click
 * saves the credentials and only then logs in through the device.
 */
#pragma once

#include "account/controllers/LoginController.h"
#include "account/gigya/IEntry.h"
#include "account/views/DialogView.h"
#include "cards/sound/SoundManager.h"
#include "engine/device/Credentials.h"
#include "engine/device/Files.h"
#include "engine/device/FolderCheck.h"
#include "engine/device/Machine.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/Button.h"
#include "framework/notifications/Notifier.h"
#include "framework/sections/viewbased/SectionMediator.h"
#include "framework/sections/viewbased/SubSectionMediator.h"

// The first screen of an unknown player, who can play as a guest with one click.
namespace Start::Views {

struct LoginOrSignupMapping : Qel::Mediation::ViewMapping {
  Field<Button> Login{this, "Login"};
  Field<Button> Signup{this, "Signup", Optional};
};

class LoginOrSignupView
    : public Qel::Mediation::Mapped<LoginOrSignupMapping, Qel::Sections::ViewBased::SubSectionView> {
 public:
  // Signup exists even where its button is missing, so the mediator can register for it without a
  // check.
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
  // A mapping within the mapping; QelStartView::Init puts a LoginOrSignupView on it.
  Field<LoginOrSignupMapping> LoginOrSignup{this, "LoginOrSignup"};
};

class QelStartView : public Qel::Mediation::Mapped<QelStartMapping, Account::Views::DialogView> {
 public:
  Signal<> GuestSignal;
  void Init() override;

 private:
  Qel::Queues::Step GetInTransition() override;
  Injected<Utils::Sound::ISoundManager> SoundManager{this};
};

class QelStartMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override {
    listeners.Register(View->GuestSignal, this, &QelStartMediator::PlayAsGuest);
  }

  // This computer's identifier is a guest's only way back to his cards, so it is written to the disk first.
  void PlayAsGuest() {
    Runtime& runtime = Runtime::Current();
    // Called for its effect, as the result is dropped: the identifier has to exist before Save
    // writes.
    runtime.System<Machine>().UniqueIdentifier();
    // Without a successful save there is no login; the player sees an error and can click again.
    if (runtime.System<Credentials>().Save()) return LoginController->LoginViaDevice();
    const std::string& folder = runtime.System<Folders>().Persistent();
    const auto trouble = FolderTrouble::Find(folder);
    // Only a folder found to be full gets the first text; another trouble, or none found, counts
    // as locked.
    Notifier->ShowError(trouble && trouble->isFull ? "download.folder_full" : "download.folder_locked",
                        folder);
  }
  Injected<QelStartView> View{this};
  Injected<Account::Controllers::ILoginController> LoginController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Start::Views
