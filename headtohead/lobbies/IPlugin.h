/*
 * Abstract source of remote rooms, looked up either by a match's info or by a lobby's room name
 * and returned as shared pointers.
 */
#pragma once

#include <memory>
#include <string>

#include "core/models/MatchInfo.h"
#include "framework/remote/rooms/IRoom.h"

namespace Lobbies::Services {

class IPlugin {
 public:
  using Room = std::shared_ptr<Qel::Remote::Rooms::IRoom>;
  virtual ~IPlugin() = default;
  virtual Room RoomForMatch(const Core::Models::MatchInfo& matchInfo) = 0;
  virtual Room RoomForLobby(const std::string& lobbyRoomName) = 0;
};

}  // namespace Lobbies::Services
