/*
 * Fetches the lobbies, keeps those of a game type this client supports, and asks the server's
 * permission before one is entered. The permission's two callbacks are stored until the answer
 * arrives, and the answer runs one of them.
 */
#include "headtohead/lobbies/controllers/GameLobbiesController.h"

#include <algorithm>

#include "core/config/AppConfig.h"
#include "headtohead/lobbies/Message.h"

namespace Lobbies::Controllers {

void GameLobbiesController::PostConstruct() {
  Listen(Message::GameLobbies::Get, &GameLobbiesController::OnGetLobbies);
  ListenForAnswer(Message::GameLobbies::CanEnter, &GameLobbiesController::OnCanEnter);
}

void GameLobbiesController::UpdateLobbies() { Api->Send(Message::GameLobbies::Get); }

void GameLobbiesController::OnGetLobbies(const ServerEvent& event) {
  const auto* offered = event.o.Get("game_lobbies").If<Qel::Remote::ApiCollection>();
  if (!offered) return;
  List<std::shared_ptr<Models::GameLobby>> playable;
  for (const Value& item : *offered) {
    const auto lobby = Make<Models::GameLobby>(item.As<ApiObject>());
    // The count serves as a yes or no: a listed type gives at least 1 and is kept, an unlisted one
    // gives 0 and is dropped.
    if (std::ranges::count(AppConfig::GameLobbies::AvailableForMobile, lobby->game_type()))
      playable.Add(lobby);
  }
  GameLobbies.Reset(std::move(playable));
}

void GameLobbiesController::AskForLobbyEnter(const std::string& lobbyUid, Callback<> onSuccess,
                                             ErrorCallback onError) {
  // Both callbacks must be in place before the request goes out, because the answer's handler
  // calls them without checking.
  onEnterSuccess = std::move(onSuccess);
  onEnterError = std::move(onError);
  Ask(Message::GameLobbies::CanEnter, {{"lobby_uid", lobbyUid}});
}

void GameLobbiesController::OnCanEnter(const ServerEvent& event) {
  if (const auto error = Core::Models::GetError(event)) return onEnterError(error);
  onEnterSuccess();
}

}  // namespace Lobbies::Controllers
