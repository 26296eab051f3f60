/*
 * Gives the head-to-head game its room for a match by passing the question on to the shared room
 * resolver, which matches and lobbies use as well.
 */
#pragma once

#include "headtohead/game/IRoomResolver.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/rooms/RoomResolver.h"

namespace Dashboard::Services {

class HeadToHeadRoomResolver
    : public Adapter<::HeadToHead::Game::Services::IRoomResolver, HeadToHeadRoomResolver> {
  std::shared_ptr<Qel::Remote::Rooms::IRoom> ForMatch(const Core::Models::MatchInfo& match) override {
    return RealResolver->ForMatch(match);
  }

  Injected<::Services::Rooms::IRoomResolver> RealResolver{this};
};

}  // namespace Dashboard::Services
