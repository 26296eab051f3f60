#include "backend/club/Popups.h"

#include "backend/GameServer.h"

namespace Backend {

namespace {

struct LatestPopups {
  explicit LatestPopups(GameServer&) {}
  Dictionary<std::string, std::int64_t> moments;  // by player
  Dictionary<std::string, int> questions;         // how many wait for his answer
};

}  // namespace

void NotePopup(const Player& player) {
  GameServer& server = player.Server();
  server.Feature<LatestPopups>().moments[player.uid] = server.timers.Now();
}

void NoteQuestion(const Player& player) {
  NotePopup(player);
  ++player.Server().Feature<LatestPopups>().questions[player.uid];
}

void NoteAnswer(const Player& player) { --player.Server().Feature<LatestPopups>().questions[player.uid]; }

bool HasHadQuiet(const Player& player, int seconds) {
  GameServer& server = player.Server();
  const auto& popups = server.Feature<LatestPopups>();
  const std::int64_t latest = popups.moments.Get(player.uid);
  // The difference is negative if the system's clock has been set back.
  return server.players.MayBeInterrupted(player) && popups.questions.Get(player.uid) <= 0 &&
         std::abs(server.timers.Now() - latest) >= seconds &&
         !server.database.First("SELECT 1 FROM outbox WHERE player = ?", {player.uid});
}

}  // namespace Backend
