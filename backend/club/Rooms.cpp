/*
 * Connects the rooms of the realtime server with the rules that features give them. The
 * constructor installs the callbacks for joining and leaving, which pass through `Ask` to the rule
 * of the room. The entries in `rooms` are plain memory, so `Close` has to undo and delay its steps
 * itself to match the database transaction.
 */
#include "backend/club/Rooms.h"

#include <algorithm>

#include "backend/GameServer.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

Rooms::Rooms(GameServer& server) : server(server) {
  // An empty answer lets the player in; any other text is the reason for the refusal.
  server.realtime.refusalToJoin = [this](const std::string& uid, const std::string& room) -> std::string {
    const Player player(this->server, uid);
    if (!rooms.ContainsKey(room) || !rooms.Get(room).owner.Alive()) return "unknown";
    const auto refusal = this->server.Attempt([&] { Ask(room, &RoomRules::admit, player); });
    return refusal ? refusal->In(player.Language()) : "";
  };
  server.realtime.onJoined = [this](const std::string& uid, const std::string& room) {
    Guarded([&] { Ask(room, &RoomRules::joined, {this->server, uid}); });
  };
  server.realtime.onLeft = [this](const std::string& uid, const std::string& room) {
    Guarded([&] { Ask(room, &RoomRules::left, {this->server, uid}); });
  };
}

void Rooms::Ask(const std::string& name, std::function<void(const Player&)> RoomRules::* rule,
                const Player& player) {
  const Room room = rooms.Get(name);  // a copy: the rule may close it
  if (room.rules.*rule && room.owner.Alive()) server.database.Transact([&] { (room.rules.*rule)(player); });
}

void Rooms::Open(const std::string& name, RoomRules rules) {
  rooms[name] = {std::move(rules)};
  server.realtime.AddRoom(name);
}

void Rooms::Open(const std::string& name, Lifetime& lifetime, RoomRules rules) {
  Open(name, std::move(rules));
  // Has to follow `Open`, which replaces the whole entry, including the owner.
  rooms[name].owner = lifetime.Watched();
}

void Rooms::Close(const std::string& name) {
  if (!rooms.ContainsKey(name)) return;
  // The entry goes at once, so no rule runs from here on, but a rollback brings it back.
  server.database.OnRollback([this, name, room = rooms.Get(name)] { rooms[name] = room; });
  rooms.Remove(name);
  // The room may have been opened again under the same name before the commit; then it has to
  // stay.
  server.database.AfterCommit([this, name] {
    if (!rooms.ContainsKey(name)) server.realtime.RemoveRoom(name);
  });
}

std::vector<Player> Rooms::Members(const std::string& name) const {
  std::vector<Player> members;
  for (const std::string& uid : server.realtime.NamesIn(name)) members.emplace_back(server, uid);
  return members;
}

bool Rooms::Has(const std::string& name, const Player& player) const {
  return std::ranges::count(Members(name), player) > 0;
}

void Rooms::Push(const std::string& name, const std::string& command, const ValueDictionary& message) const {
  for (const Player& member : Members(name)) member.Push(command, message);
}

}  // namespace Backend
