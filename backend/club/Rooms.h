#pragma once

#include <functional>
#include <string>
#include <vector>

#include "backend/club/Player.h"
#include "base/Lifetime.h"

namespace Backend {

// Optional callbacks of a room. Each runs in a transaction of its own.
struct RoomRules {
  std::function<void(const Player&)> admit;   // refuses players who may not join; they stay in their old room
  std::function<void(const Player&)> joined;  // what it pushes arrives after the answer to the join
  // Runs when a player leaves, also by joining another room or losing his connection, but not when the room is closed.
  std::function<void(const Player&)> left;
};

// The rooms that clients can join. A player is in one at most.
//
//   server.rooms.Open("match_" + uid, {.admit = [this](const Player& player) {
//     if (!HasSeat(player)) Refuse("match.no_seat");
//   }});
class Rooms {
 public:
  explicit Rooms(GameServer& server);

  void Open(const std::string& name, RoomRules rules = {});
  // The rules aren't called any more once the lifetime has ended.
  void Open(const std::string& name, Lifetime& lifetime, RoomRules rules);
  // Tells the members that they have left, after all messages that were sent before.
  void Close(const std::string& name);

  std::vector<Player> Members(const std::string& name) const;
  bool Has(const std::string& name, const Player& player) const;
  void Push(const std::string& name, const std::string& command, const ValueDictionary& message = {}) const;

 private:
  struct Room {
    RoomRules rules;
    Lifetime::Watch owner;
  };
  void Ask(const std::string& name, std::function<void(const Player&)> RoomRules::* rule,
           const Player& player);

  GameServer& server;
  Dictionary<std::string, Room> rooms;
};

}  // namespace Backend
