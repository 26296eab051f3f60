#include "backend/GameServer.h"

namespace Backend {

// Events for analytics that only the server knows of. The client reports each once for a player.
void AddTracking(GameServer& server) {
  server.On("Tracking.Ready", [](Call& call) {
    ValueList calls;
    const auto report = [&](const std::string& event) {
      if (call.player.Once("tracking/" + event)) calls.Add(ValueDictionary{{"event", event}});
    };
    report("user_created");
    if (!call.player.IsGuest()) report("user_confirmed");
    if (!calls.IsEmpty()) call.player.Push("Tracking.Invoke", {{"calls", calls}});
    call.Answer();
  });
}

}  // namespace Backend
