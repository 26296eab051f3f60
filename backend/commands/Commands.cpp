#include "backend/commands/Commands.h"

#include "backend/GameServer.h"

namespace {

constexpr int SecondsBetweenSigns = 30;

}

void AddCommands(GameServer& server) {
  server.realtime.On("ClientReady", [](RealtimeGuest&, const ValueDictionary&) { return ValueDictionary(); });
  server.realtime.On("KeepAlive", [](RealtimeGuest&, const ValueDictionary&) {
    return ValueDictionary{{"next_in", SecondsBetweenSigns}};
  });
}
