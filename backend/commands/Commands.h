#pragma once

namespace Backend {

class GameServer;

// Lets every feature add its tables, commands and listeners.
void AddFeatures(GameServer& server);

}  // namespace Backend
