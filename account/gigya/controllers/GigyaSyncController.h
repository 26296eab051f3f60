#pragma once

#include "account/gigya/models/GigyaSession.h"
#include "account/models/Session.h"
#include "engine/inject/Injected.h"
#include "framework/remote/IActionApi.h"
#include "framework/suspending/ISuspender.h"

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

class GigyaSyncController : public Service, public IGigyaSyncController {
 public:
  void GetStatus() override { Ask("gigya/status", {}); }
  void Sync() override { Ask("gigya/sync", {{"access_token", Session->access_token()}}); }

 private:
  void PostConstruct() override {
    Api->dispatcher.AddSubscriber(lifetime, "gigya/status", [this](const Qel::Remote::ServerEvent& event) {
      Suspender->Finish(this);
      StatusSignal.Dispatch(Make<Models::Status>(event.o));
    });
    Api->dispatcher.AddSubscriber(lifetime, "gigya/sync", [this] {
      Suspender->Finish(this);
      SyncedSignal.Dispatch();
    });
  }
  void Ask(const char* action, const Qel::Remote::ApiObject& data) {
    Suspender->Delay(this, false);
    Api->Send(action, data);
  }

  Injected<Qel::Remote::IActionApi> Api{this};
  Injected<Qel::Suspending::ISuspender> Suspender{this};
  Injected<Account::Models::Session> Session{this, Account::Models::Session::GLOBAL};
};

}  // namespace Gigya::Controllers
