#pragma once

#include "account/controllers/AutoLoginFlow.h"
#include "account/controllers/Observers.h"
#include "account/controllers/StrategyController.h"
#include "engine/mediation/Mapped.h"
#include "framework/sections/viewbased/SectionMediator.h"

// The first screen of every sign-in, and the only one for a player whose sign-in is remembered.
namespace Account::Views {

// Visible while the automatic sign-in runs.
struct AutoLoginMapping : Qel::Mediation::ViewMapping {};

class AutoLoginView : public Qel::Mediation::Mapped<AutoLoginMapping, Qel::Sections::ViewBased::SectionView> {
 public:
  void Init() override { ui->SetActiveSelf(false); }
  void Show() { ui->SetActiveSelf(true); }
};

class AutoLoginMediator : public Qel::Sections::ViewBased::SectionMediator {
  void Init(const Value&) override;
  void Activate() override;
  void OnFailure(const std::shared_ptr<Core::Models::Error>& error, bool unanswered);
  void ToStartScreen();

  Injected<AutoLoginView> View{this};
  Injected<Controllers::IAutoLoginFlow> AutoLoginFlow{this};
  Injected<Controllers::ILoginController> LoginController{this};
  Injected<Controllers::ISessionController> SessionController{this};
  Injected<Controllers::IStrategyController> StrategyController{this};
  Injected<Controllers::LoginFailureObserver> FailureObserver{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Account::Views
