#pragma once

#include "backend/GameServer.h"

// What a player may have come by before a test begins.
namespace Friendships {

// Only players with an account can be asked to be friends.
inline void SignUp(const Backend::Player& player, const std::string& name) {
  player.Server().accounts.Link(player, Backend::Accounts::Key::Login, player.uid);
  player.Rename(name);
}

// `Ask` and `Befriend` send no message: a client learns of the change from the next page that it asks for.
inline void Ask(const Backend::Player& player, const Backend::Player& other) {
  player.Server().database.Run("INSERT INTO friendships VALUES (?, ?)", {player.uid, other.uid});
}
inline void Befriend(const Backend::Player& one, const Backend::Player& two) {
  Ask(one, two);
  Ask(two, one);
}

inline Backend::Player Computer(Backend::GameServer& server, int index) {
  return {server, Backend::ComputerPlayers()[index].uid};
}

}  // namespace Friendships
