/*
 * Registers the connection, home and me commands on one server, in turn.
 */
#include "backend/commands/Commands.h"

void AddCommands(GameServer& server) {
  AddConnectionCommands(server);
  AddHomeCommands(server);
  AddMeCommands(server);
}
