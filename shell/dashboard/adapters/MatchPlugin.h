/*
 * Gives the match module the room for a match from the shared resolver, so the module needn't know
 * how rooms are chosen.
 */
#pragma once

#include "match/services/IPlugin.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/rooms/RoomResolver.h"

namespace Dashboard::Services {

class MatchPlugin : public Adapter<::Match::Services::IPlugin, MatchPlugin> {
  std::shared_ptr<Qel::Remote::Rooms::IRoom> RoomForMatch(const Core::Models::MatchInfo& match) override {
    return RoomResolver->ForMatch(match);
  }

  Injected<::Services::Rooms::IRoomResolver> RoomResolver{this};
};

}  // namespace Dashboard::Services
