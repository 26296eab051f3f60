#pragma once

#include "account/gigya/models/GigyaSession.h"
#include "account/models/Session.h"
#include "core/controllers/base/ApiController.h"

namespace Gigya::Controllers {

// Lets the game server compare notes with the identity service. A failed question reads as "nothing is missing": it
// must not keep anybody from playing.
class IGigyaSyncController {
 public:
  virtual ~IGigyaSyncController() = default;
  Signal<std::shared_ptr<Models::Status>> StatusSignal;
  Signal<> SyncedSignal;
  virtual void GetStatus() = 0;
  virtual void Sync() = 0;
};

class GigyaSyncController : public Core::Controllers::Base::ActionController, public IGigyaSyncController {
 public:
  void GetStatus() override { Ask("gigya/status"); }
  void Sync() override { Ask("gigya/sync", {{"access_token", Session->access_token()}}); }

 private:
  void PostConstruct() override {
    ListenForAnswer("gigya/status", &GigyaSyncController::OnStatus);
    ListenForAnswer("gigya/sync", &GigyaSyncController::OnSynced);
  }
  void OnStatus(const ServerEvent& event) { StatusSignal.Dispatch(Make<Models::Status>(event.o)); }
  void OnSynced() { SyncedSignal.Dispatch(); }

  Injected<Account::Models::Session> Session{this, Account::Models::Session::GLOBAL};
};

}  // namespace Gigya::Controllers
