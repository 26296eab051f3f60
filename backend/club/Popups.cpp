#include "backend/club/Popups.h"

#include "backend/GameServer.h"

namespace Backend {

namespace {

struct LatestPopups {
  explicit LatestPopups(GameServer&) {}
  Dictionary<std::string, std::int64_t> moments;  // by player
};

}  // namespace

void NotePopup(const Player& player) {
  GameServer& server = player.Server();
  server.Feature<LatestPopups>().moments[player.uid] = server.timers.Now();
}

bool HasHadQuiet(const Player& player, int seconds) {
  GameServer& server = player.Server();
  const std::int64_t latest = server.Feature<LatestPopups>().moments.Get(player.uid);
  // The calendar may have been set back.
  return server.players.MayBeInterrupted(player) && std::abs(server.timers.Now() - latest) >= seconds &&
         !server.database.First("SELECT 1 FROM outbox WHERE player = ?", {player.uid});
}

}  // namespace Backend
