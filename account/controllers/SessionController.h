#pragma once

#include "account/controllers/AccountController.h"
#include "core/hooks/HookMoment.h"
#include "core/services/LevelLoader.h"
#include "framework/hooks/Hook.h"

namespace Account::Controllers {

// Tells who is signed in.
class ISessionController {
 public:
  virtual ~ISessionController() = default;
  virtual Models::Session& Current() const = 0;
  Signal<> LoginSignal;   // not for a guest who has linked an account: he was signed in before
  Signal<> LogoutSignal;  // nobody is signed in any more
  virtual bool IsLoggedIn() const = 0;
  virtual void Logout() = 0;
};

class SessionController : public AccountController, public ISessionController {
 public:
  Models::Session& Current() const override { return *Session; }
  bool IsLoggedIn() const override { return Session->IsLoggedIn(); }
  void Logout() override;

 private:
  void PostConstruct() override;
  void OnLogin(const ServerEvent& event);
  void OnConnect(const ServerEvent& event);
  void OnDisconnect();
  void OnEnded();

  Injected<Core::Services::ILevelLoader> LevelLoader{this};
  Injected<Qel::Hooks::IHook> PostLogin{this, Core::Hooks::HookMoment::PostLogin};
  Injected<Qel::Hooks::IHook> PreLogout{this, Core::Hooks::HookMoment::PreLogout};
};

}  // namespace Account::Controllers
