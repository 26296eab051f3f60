#pragma once

#include "backend/club/Player.h"

namespace Backend {

// Adds every web action that the server answers.
void AddActions(GameServer& server);

// One function for each file in this folder.
void AddBootActions(GameServer& server);
void AddSessionActions(GameServer& server);
void AddIdentityActions(GameServer& server);
void AddProfileActions(GameServer& server);
void AddPushActions(GameServer& server);
void AddPages(GameServer& server);

struct AccountSynced {  // an event: the player has saved his account at the identity service
  Player player;
};

}  // namespace Backend
