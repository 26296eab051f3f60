#pragma once

#include "backend/club/Player.h"

namespace Backend {

// Adds every web action that the server answers.
void AddActions(GameServer& server);

// Each file beside this one has its own.
void AddBootActions(GameServer& server);
void AddSessionActions(GameServer& server);
void AddIdentityActions(GameServer& server);
void AddProfileActions(GameServer& server);
void AddPushActions(GameServer& server);
void AddPages(GameServer& server);

struct AccountSynced {  // an event: he has saved his account at the identity service
  Player player;
};

}  // namespace Backend
