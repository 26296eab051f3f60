#pragma once

#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/models/UserRelatedInfo.h"
#include "tournament/cups/Message.h"
#include "tournament/cups/models/Cup.h"

namespace Tournament::Controllers {

// What the server tells about the lobby whose room the player is in.
class ICupsLobbyController {
 public:
  virtual ~ICupsLobbyController() = default;
  std::shared_ptr<Qel::Models::EventCollection<Models::Cup>> Cups;
  Core::Models::UserRelatedInfo UserRelatedInfo;
  // Both first drop the cups of the lobby that the player was in.
  virtual void JoinLobby() = 0;
  virtual void LeaveLobby() = 0;
};

class CupsLobbyController : public Core::Controllers::Base::ApiController, public ICupsLobbyController {
 public:
  void JoinLobby() override { Reset(); }
  void LeaveLobby() override { Reset(); }

 private:
  void PostConstruct() override {
    cups.BindToApi(Message::CupsLobby::Cups, Api.Shared());
    Cups = cups.Items;
    Listen(Message::CupsLobby::UserRelatedInfo, UserRelatedInfo);
  }
  void Reset() {
    Cups->Clear();
    UserRelatedInfo.Clear(true);
  }

  Core::Controllers::Base::ListController<Models::Cup> cups;
};

}  // namespace Tournament::Controllers
