#pragma once

class GameServer;

namespace Backend {

// Lets every feature add its tables, commands and listeners.
void AddFeatures(GameServer& server);

}  // namespace Backend
