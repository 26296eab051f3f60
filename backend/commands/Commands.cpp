#include "backend/commands/Commands.h"

void AddCommands(GameServer& server) {
  AddConnectionCommands(server);
  AddMeCommands(server);
}
