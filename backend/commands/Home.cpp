#include <algorithm>

#include "backend/GameServer.h"
#include "backend/commands/Commands.h"

void AddHomeCommands(GameServer& server) {
  server.realtime.On("Worlds.Enter", [](RealtimeGuest&, const ValueDictionary& wanted) {
    static constexpr const char* Worlds[] = {"head_to_head", "reality", "evolution"};
    const auto* world = wanted.Get("world").If<std::string>();
    const bool isKnown = world && std::find(std::begin(Worlds), std::end(Worlds), *world) != std::end(Worlds);
    return ValueDictionary{{"world", isKnown ? *world : "classic"}};
  });
  // There is no message for anybody at the moment.
  server.realtime.On("StartupMessage",
                     [](RealtimeGuest&, const ValueDictionary&) { return ValueDictionary(); });
}
