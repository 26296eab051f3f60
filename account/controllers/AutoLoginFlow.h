#pragma once

#include "account/controllers/LoginController.h"
#include "account/controllers/RememberMeController.h"
#include "account/controllers/SessionController.h"
#include "base/signals/Callback.h"

namespace Account::Controllers {

// Signs in with the remembered token, if there is one.
class IAutoLoginFlow {
 public:
  virtual ~IAutoLoginFlow() = default;
  // Calls one of the two callbacks, before the request goes out.
  virtual void TryAutoLogin(Callback<> onAvailable, Callback<> onNotAvailable) = 0;
};

class AutoLoginFlow : public Service, public IAutoLoginFlow {
 public:
  void TryAutoLogin(Callback<> onAvailable, Callback<> onNotAvailable) override {
    // Signs the present player in again when the server asks for it.
    SessionController->Current().SmartfoxUser.Clear(true);
    // The hook's actions may find that the token is to be forgotten.
    PreCheckRememberMe->Run(lifetime, [=, this] {
      const auto& remember = RememberMeController->Remember();
      if (!AppConfig::Login::UseAutoLogin || !remember.HasAccessToken()) return onNotAvailable();
      onAvailable();
      LoginController->LoginViaAccessToken(remember.access_token());
    });
  }

 private:
  Injected<Qel::Hooks::IHook> PreCheckRememberMe{this, Core::Hooks::HookMoment::PreCheckRememberMe};
  Injected<IRememberMeController> RememberMeController{this};
  Injected<ILoginController> LoginController{this};
  Injected<ISessionController> SessionController{this};
};

}  // namespace Account::Controllers
