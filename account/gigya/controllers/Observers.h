#pragma once

#include "account/controllers/RememberMeController.h"
#include "account/controllers/StrategyController.h"
#include "account/gigya/controllers/GigyaController.h"
#include "account/gigya/controllers/GigyaSyncController.h"
#include "framework/hardware/IDeviceService.h"
#include "framework/logging/Logger.h"

// What follows from the identity service's answers.
namespace Gigya::Controllers {

// After a sign-in at the identity service: signs the player in at the game server, or links the guest.
class GigyaLoginObserver : public Service {
  void PostConstruct() override;
  void OnAuthenticate();
  Injected<IGigyaController> GigyaController{this};
  Injected<Account::Controllers::ILoginController> LoginController{this};
  Injected<Account::Controllers::IConnectController> ConnectController{this};
  Injected<Account::Controllers::IStrategyController> StrategyController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

// Notes each sign-in at the identity service.
class GigyaLoginHistory : public Service {
  void PostConstruct() override;
  void Note();
  Injected<IGigyaController> GigyaController{this};
  Injected<Services::IGigyaAuthentication> Authentication{this};
  Injected<Qel::Hardware::IDeviceService> DeviceService{this};
};

// After each sign-in to the game: as long as the account lacks a consent, the player is asked for it. Without it he
// can't play.
class LoginObserver : public Service {
  void PostConstruct() override;
  void Begin(std::function<void()> done);
  void OnStatus(const std::shared_ptr<Models::Status>& status);
  void OnCancel();

  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<IGigyaController> GigyaController{this};
  Injected<IGigyaSyncController> SyncController{this};
  Injected<Services::IGigyaAuthentication> Authentication{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Listeners listeners;
  std::function<void()> onDone;
};

class LogoutObserver : public Service {
  void PostConstruct() override;
  Injected<Qel::Hooks::IHook> PreLogout{this, Core::Hooks::HookMoment::PreLogout};
  Injected<IGigyaController> GigyaController{this};
};

// A link that failed leaves nobody signed in at the identity service.
class ConnectFailureObserver : public Service {
  void PostConstruct() override;
  Injected<Account::Controllers::IConnectController> ConnectController{this};
  Injected<IGigyaController> GigyaController{this};
};

// A player who came from the identity service is signed in automatically only as long as he is signed in there.
class AutoLoginObserver : public Service {
 public:
  static constexpr const char* PersistenceKey = "Gigya.Controllers.AutoLoginObserver.HasActiveSession";

 private:
  void PostConstruct() override;
  void CheckSession(std::function<void()> done);
  void Remember();
  void Forget();

  Injected<Qel::Hooks::IHook> PreCheckRememberMe{this, Core::Hooks::HookMoment::PreCheckRememberMe};
  Injected<Qel::Hooks::IHook> PreLogout{this, Core::Hooks::HookMoment::PreLogout};
  Injected<IGigyaController> GigyaController{this};
  Injected<Services::IGigyaAuthentication> Authentication{this};
  Injected<Account::Controllers::IConnectController> ConnectController{this};
  Injected<Account::Controllers::IRememberMeController> RememberMe{this};
  const Qel::Logging::Logger logger{"AutoLoginObserver"};
};

// Lets the player edit his profile at the identity service, and signs him in again with the changes.
class ProfileUpdate : public Service {
 public:
  void Run();

 private:
  void PostConstruct() override;
  Injected<IGigyaController> GigyaController{this};
  Injected<IGigyaSyncController> SyncController{this};
  Injected<Services::IGigyaAuthentication> Authentication{this};
  Injected<Account::Controllers::ISessionController> SessionController{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Notifications::INotifier> Notifier{this};
  Injected<Qel::I18n::IBabel> Babel{this};
  Listeners listeners;
};

}  // namespace Gigya::Controllers
