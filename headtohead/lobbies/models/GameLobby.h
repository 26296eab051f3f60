/*
 * Gives typed access to a lobby's data from the server; a missing key reads as an empty string.
 */
#pragma once

#include "framework/models/EventCollection.h"
#include "framework/models/Model.h"

namespace Lobbies::Models {

struct GameLobby : Qel::Models::Model {
  std::string uid() const { return Val("lobby_uid", ""); }
  std::string room_name() const { return Val("room_name", ""); }
  std::string game_type() const { return Val("game_type", ""); }
};
using GameLobbyList = Qel::Models::EventCollection<GameLobby>;

}  // namespace Lobbies::Models
