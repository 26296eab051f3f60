#include "backend/actions/Actions.h"

#include "backend/GameServer.h"

void AddActions(GameServer& server) {
  server.Action("version", [](const WebCall&) -> ValueDictionary { return {{"version", "9.1.1"}}; });
}
