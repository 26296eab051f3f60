#include "backend/actions/Actions.h"

void AddActions(GameServer& server) {
  AddBootActions(server);
  AddSessionActions(server);
  AddIdentityActions(server);
  AddProfileActions(server);
  AddPushActions(server);
  AddPages(server);
}
