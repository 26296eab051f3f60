#pragma once

#include <memory>
#include <string>

#include "core/models/MatchInfo.h"
#include "framework/remote/rooms/IRoom.h"

namespace Services::Rooms {

// The server rooms of matches, lobbies and cups. A room is always the same object, which knows whether
// the player is in it.
class IRoomResolver {
 public:
  using Room = std::shared_ptr<Qel::Remote::Rooms::IRoom>;
  virtual ~IRoomResolver() = default;
  virtual Room Default() = 0;  // stands for being in no room
  virtual Room ForMatch(const Core::Models::MatchInfo& match) = 0;
  virtual Room ForLobby(const std::string& lobbyRoomName) = 0;
  virtual Room ForCupsLobbyConfig(const std::string& cupsLobbyRoomName) = 0;
  virtual Room ForCup(const std::string& cupUid) = 0;
};

class RoomResolver : public IRoomResolver {
 public:
  Room Default() override { return std::make_shared<Qel::Remote::Rooms::NullRoom>(); }
  Room ForMatch(const Core::Models::MatchInfo& match) override { return Named(lastMatch, match.uid()); }
  Room ForLobby(const std::string& name) override { return Named(lastLobby, name); }
  Room ForCupsLobbyConfig(const std::string& name) override { return Named(lastCupsLobby, name); }
  Room ForCup(const std::string& uid) override { return Named(lastCup, uid); }

 private:
  using NamedRoom = std::shared_ptr<Qel::Remote::Rooms::NamedRoom>;
  static Room Named(NamedRoom& last, const std::string& name) {
    if (!last || last->Name != name) last = std::make_shared<Qel::Remote::Rooms::NamedRoom>(name);
    return last;
  }
  NamedRoom lastMatch, lastLobby, lastCupsLobby, lastCup;
};

}  // namespace Services::Rooms
