/*
 * Builds the configuration that features extend through `DescribingConfig`, answers requests for
 * it and pushes it unasked. It also takes a client through getting ready and tells it when to send
 * its next sign of life.
 */
#include "backend/commands/Connection.h"

#include "backend/GameServer.h"

namespace Backend {

namespace {

constexpr int SecondsBetweenSigns = 30;

// What this server offers. Features add to it.
ValueDictionary GameConfig(const Player& player) {
  const ValueDictionary on{{"enabled", true}}, open{{"can_play", true}};
  ValueDictionary config{{"can_logout", true}, {"can_scan_codes", false}, {"matchmaking", open},
                         {"challenge", open},  {"head_to_head", on},      {"divisions", on}};
  player.Server().events.Tell(DescribingConfig{player, config});
  return config;
}

}  // namespace

void PushConfig(const Player& player) { player.Push("GameConfig", GameConfig(player)); }

void AddConnection(GameServer& server) {
  server.On("GameConfig", [](Call& call) { call.Answer(GameConfig(call.player)); });
  server.On("ClientReady", [](Call& call) {
    // Listeners can rely on the order: `BeforeReady` comes before the answer and before the player
    // is set ready, `AfterReady` follows both.
    call.server.events.Tell(BeforeReady{call.player});
    call.Answer();
    call.server.players.SetReady(call.player);
    call.server.events.Tell(AfterReady{call.player});
  });
  server.On("KeepAlive", [](Call& call) { call.Answer({{"next_in", SecondsBetweenSigns}}); });
}

}  // namespace Backend
