#pragma once

#include "core/models/MatchInfo.h"
#include "framework/remote/rooms/IRoom.h"

namespace HeadToHead::Game::Services {

// What the game asks of its host.
class IRoomResolver {
 public:
  virtual ~IRoomResolver() = default;
  virtual std::shared_ptr<Qel::Remote::Rooms::IRoom> ForMatch(const Core::Models::MatchInfo& match) = 0;
};

}  // namespace HeadToHead::Game::Services
