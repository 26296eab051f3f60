#include <algorithm>

#include "backend/GameServer.h"
#include "backend/club/Popups.h"

namespace Backend {

void AddHome(GameServer& server) {
  server.On("Worlds.Enter", [](Call& call) {
    static constexpr std::string_view Others[] = {"head_to_head", "reality", "evolution"};
    const std::string wanted = call.Text("world", "");
    call.server.players.EnterWorld(call.player, std::ranges::count(Others, wanted) ? wanted : "classic");
    call.Answer({{"world", call.player.World()}});
  });
  // The home screen asks for a message each time it has faded in. There is none at the moment.
  server.On("StartupMessage", [](Call& call) {
    call.Answer();
    call.server.players.LeaveResult(call.player);
    call.server.events.Tell(CameHome{call.player});
  });
}

}  // namespace Backend
