/*
 * Finds the lobbies module its rooms, by match or by lobby name. Both questions go unchanged to
 * the shared room resolver, and its answer comes back as it is.
 */
#pragma once

#include "headtohead/lobbies/IPlugin.h"
#include "shell/dashboard/adapters/Adapter.h"
#include "shell/services/rooms/RoomResolver.h"

namespace Dashboard::Services {

class LobbiesPlugin : public Adapter<::Lobbies::Services::IPlugin, LobbiesPlugin> {
  Room RoomForMatch(const Core::Models::MatchInfo& match) override { return RoomResolver->ForMatch(match); }
  Room RoomForLobby(const std::string& name) override { return RoomResolver->ForLobby(name); }
  Injected<::Services::Rooms::IRoomResolver> RoomResolver{this};
};

}  // namespace Dashboard::Services
