#pragma once

#include "core/controllers/base/ApiController.h"
#include "core/models/Error.h"
#include "headtohead/lobbies/models/GameLobby.h"

namespace Lobbies::Controllers {

inline constexpr const char* CantJoinLobby = "lobby.error.join_lobby";  // the key of a text

// The lobbies that the server offers and this client can play in, and the permission to enter one.
class GameLobbiesController : public Core::Controllers::Base::ApiController {
 public:
  using ErrorCallback = Callback<std::shared_ptr<Core::Models::Error>>;

  Models::GameLobbyList GameLobbies;
  void UpdateLobbies();
  // A later request replaces one that hasn't been answered.
  void AskForLobbyEnter(const std::string& lobbyUid, Callback<> onSuccess, ErrorCallback onError);

 private:
  void PostConstruct() override;
  void OnGetLobbies(const ServerEvent& event);
  void OnCanEnter(const ServerEvent& event);

  Callback<> onEnterSuccess;
  ErrorCallback onEnterError;
};

}  // namespace Lobbies::Controllers
