/*
 * Holds the matches, the users and the player's own data for the current lobby, filled by messages
 * from the server. Two list controllers own the collections, and the interface hands out
 * references to them, so a screen can watch them without knowing where they come from.
 * PostConstruct ties all three to their messages, and Reset empties them.
 */
#pragma once

#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/models/MatchInfo.h"
#include "core/models/UserRelatedInfo.h"
#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

// What the server tells about the lobby whose room the player is in.
class ILobbyController {
 public:
  virtual ~ILobbyController() = default;
  virtual Qel::Models::EventCollection<Core::Models::MatchInfo>& Matches() = 0;
  virtual Qel::Models::EventCollection<Core::Models::User>& Users() = 0;
  Core::Models::UserRelatedInfo UserRelatedInfo;
  virtual void Reset() = 0;
};

class LobbyController : public Core::Controllers::Base::ApiController, public ILobbyController {
 public:
  // The reference leads into the list controller's own collection, so it mustn't outlive this
  // object.
  Qel::Models::EventCollection<Core::Models::MatchInfo>& Matches() override { return *matches.Items; }
  Qel::Models::EventCollection<Core::Models::User>& Users() override { return *users.Items; }
  void Reset() override {
    Matches().Clear();
    Users().Clear();
    UserRelatedInfo.Clear(true);
  }

 private:
  void PostConstruct() override {
    matches.BindToApi(Message::Lobby::Matches, Api.Shared());
    users.BindToApi(Message::Lobby::Users, Api.Shared());
    // The model is itself the target of the message, so no handler is needed here.
    Listen(Message::Lobby::UserRelatedInfo, UserRelatedInfo);
  }

  Core::Controllers::Base::ListController<Core::Models::MatchInfo> matches;
  Core::Controllers::Base::ListController<Core::Models::User> users;
};

}  // namespace Lobbies::Controllers
