#pragma once

class GameServer;

// Adds every web action that the server answers.
void AddActions(GameServer& server);
