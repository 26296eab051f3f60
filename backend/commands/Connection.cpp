#include "backend/GameServer.h"
#include "backend/commands/Commands.h"

namespace {

constexpr int SecondsBetweenSigns = 30;

// What this server offers. It grows with the game.
ValueDictionary GameConfig() {
  const ValueDictionary on{{"enabled", true}}, open{{"can_play", true}};
  return {{"max_lineups", 5},    {"cards_necessary_for_valid_lineup", 14},
          {"can_logout", true},  {"can_scan_codes", false},
          {"matchmaking", open}, {"challenge", open},
          {"head_to_head", on},  {"divisions", on}};
}

}  // namespace

void AddConnectionCommands(GameServer& server) {
  server.realtime.On("GameConfig", [](RealtimeGuest&, const ValueDictionary&) { return GameConfig(); });
  server.realtime.On("ClientReady", [](RealtimeGuest&, const ValueDictionary&) { return ValueDictionary(); });
  server.realtime.On("KeepAlive", [](RealtimeGuest&, const ValueDictionary&) {
    return ValueDictionary{{"next_in", SecondsBetweenSigns}};
  });
  server.realtime.On("Tracking.Ready",
                     [](RealtimeGuest&, const ValueDictionary&) { return ValueDictionary(); });
}
