#pragma once

class GameServer;

// Adds every command that the realtime half answers.
void AddCommands(GameServer& server);

// Each file beside this one has its own.
void AddConnectionCommands(GameServer& server);
void AddHomeCommands(GameServer& server);
void AddMeCommands(GameServer& server);
