#pragma once

#include "backend/GameServer.h"

// What a player may have come by before a test begins.
namespace Friendships {

// Only those with an account can be asked.
inline void SignUp(const Player& player, const std::string& name) {
  player.Server().accounts.Link(player, Accounts::Key::Login, player.uid);
  player.Rename(name);
}

// These two tell nobody: a client learns of it from its next page.
inline void Ask(const Player& player, const Player& other) {
  player.Server().database.Run("INSERT INTO friendships VALUES (?, ?)", {player.uid, other.uid});
}
inline void Befriend(const Player& one, const Player& two) {
  Ask(one, two);
  Ask(two, one);
}

inline Player Computer(GameServer& server, int index) {
  return {server, Backend::ComputerPlayers()[index].uid};
}

}  // namespace Friendships
