#pragma once

#include <functional>
#include <string>
#include <vector>

#include "backend/club/Player.h"
#include "base/Lifetime.h"

namespace Backend {

// Each of these is optional, and a transaction of its own.
struct RoomRules {
  std::function<void(const Player&)> admit;   // refuses who may not join; he stays where he was then
  std::function<void(const Player&)> joined;  // what it pushes comes behind the answer to the join
  std::function<void(const Player&)>
      left;  // also for another room, or with his connection; not when it is closed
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
  void Open(const std::string& name, Lifetime& lifetime,
            RoomRules rules);  // its rules aren't asked after that
  void Close(
      const std::string& name);  // behind the messages so far, whoever is in it is told that he has left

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
