#pragma once

#include "account/controllers/ConnectController.h"
#include "account/controllers/SessionController.h"
#include "account/services/IPlugin.h"
#include "framework/i18n/IBabel.h"
#include "framework/sections/ISwitcher.h"

// What follows from the outcome of a sign-in or a link, wherever the player is.
namespace Account::Controllers {

// Shows why a sign-in has failed. The automatic sign-in switches this off, because the player hasn't asked for it.
class LoginFailureObserver : public Service {
 public:
  void Enable() {
    LoginController->FailedLoginSignal.AddListener(lifetime, this, &LoginFailureObserver::Show);
  }
  void Disable() { LoginController->FailedLoginSignal.RemoveListener(this, &LoginFailureObserver::Show); }

 private:
  void Show(const std::shared_ptr<Core::Models::Error>& error, bool /*unanswered*/) {
    Core::Models::ShowError(*Notifier, error);
  }
  void PostConstruct() override { Enable(); }
  Injected<ILoginController> LoginController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

class ConnectFailureObserver : public Service {
  void PostConstruct() override {
    ConnectController->FailureSignal.AddListener(lifetime, Core::Models::ShowErrors(*Notifier));
  }
  Injected<IConnectController> ConnectController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

// Takes the player to the page where he completes his registration.
class RequireRegistrationObserver : public Service {
  void PostConstruct() override {
    const auto open = [this](const std::shared_ptr<Models::SignupInfo>& page) {
      Plugin->EnterSignup(page->url());
    };
    LoginController->RequireRegistrationSignal.AddListener(lifetime, open);
    ConnectController->RequireRegistrationSignal.AddListener(lifetime, open);
  }
  Injected<ILoginController> LoginController{this};
  Injected<IConnectController> ConnectController{this};
  Injected<Services::IPlugin> Plugin{this};
};

// Asks whether the guest is to be merged into the account that he wanted to link.
class RequireMergeObserver : public Service {
  void PostConstruct() override;
  void Ask(const std::shared_ptr<Models::MergeInfo>& merge);
  void Abort();
  Injected<IConnectController> ConnectController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
};

class LogoutObserver : public Service {
  void PostConstruct() override {
    SessionController->LogoutSignal.AddListener(lifetime, [this] { LevelLoader->LoadSignin(); });
  }
  Injected<ISessionController> SessionController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
};

// After a sign-in, and before anything else, the player reads what the server has to tell him.
class LoginNotificationController : public Service {
  void PostConstruct() override;
  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<ISessionController> SessionController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Account::Controllers
