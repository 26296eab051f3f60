#include "backend/GameServer.h"

namespace Backend {

// A season is a week.
void AddSeasons(GameServer& server) {
  server.timers.EachDay("seasons", [&server](Day day) {
    if (day != day.Monday()) return;
    server.events.Tell(SeasonEnded{day + -7});
    for (const Player& player : server.players.People()) player.BeginSeason();
  });
}

}  // namespace Backend
