#include "backend/GameServer.h"

namespace Backend {

// This server sends no push notifications. It only stores the token of the player's device.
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
