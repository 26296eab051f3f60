#include "backend/GameServer.h"
#include "backend/actions/Actions.h"

namespace Backend {

// This server pushes no notifications; it only keeps where a player's would go.
void AddPushActions(GameServer& server) {
  server.PlayerAction("push/register_device_token", [](const WebCall& call, const Player& player) {
    constexpr std::size_t Longest = 4096;
    const std::string& token = call.form.Get("device_token");
    if (token.empty() || token.size() > Longest) Refuse("Bad Request");
    player.SetFact("push_token", token);
    return ValueDictionary();
  });
}

}  // namespace Backend
