#pragma once

class GameServer;

// Adds every command that the realtime half answers.
void AddCommands(GameServer& server);
