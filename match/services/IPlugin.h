#pragma once

#include "core/models/MatchInfo.h"
#include "framework/remote/rooms/IRoom.h"

namespace Match::Services {

// What a match asks of its host.
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual std::shared_ptr<Qel::Remote::Rooms::IRoom> RoomForMatch(const Core::Models::MatchInfo& match) = 0;
};

}  // namespace Match::Services
