#pragma once

#include "account/controllers/ApiBinders.h"
#include "account/controllers/Tellers.h"
#include "core/hooks/HookMoment.h"
#include "core/services/LevelLoader.h"
#include "framework/hooks/Hook.h"
#include "framework/suspending/ISuspender.h"

namespace Account::Controllers {

// Knows who is signed in.
class ISessionController {
 public:
  virtual ~ISessionController() = default;
  virtual Models::Session& Current() const = 0;
  Signal<> LoginSignal;   // not for a guest who has linked an account: he was signed in before
  Signal<> LogoutSignal;  // nobody is signed in any more
  virtual bool IsLoggedIn() const = 0;
  virtual void Logout() = 0;
};

class SessionController : public Service, public ISessionController {
 public:
  Models::Session& Current() const override { return *Session; }
  bool IsLoggedIn() const override { return Session->IsLoggedIn(); }
  void Logout() override;

 private:
  void PostConstruct() override;
  void OnLogin(const Qel::Remote::ServerEvent& event);
  void OnConnect(const Qel::Remote::ServerEvent& event);
  void OnDisconnect();

  Injected<Models::Session> Session{this, Models::Session::GLOBAL};
  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<ISessionTeller> Teller{this};
  Injected<AnyLoginApiBinder> Logins{this};
  Injected<AnyConnectApiBinder> Connects{this};
  Injected<MergeApiBinder> Merges{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<Qel::Hooks::IHook> PreLogout{this, Core::Hooks::HookMoment::PreLogout};
};

}  // namespace Account::Controllers
