/*
 * Registers the web actions by handing the same server to each group's function.
 */
#include "backend/actions/Actions.h"

namespace Backend {

void AddActions(GameServer& server) {
  AddBootActions(server);
  AddSessionActions(server);
  AddIdentityActions(server);
  AddProfileActions(server);
  AddPushActions(server);
  AddPages(server);
}

}  // namespace Backend
