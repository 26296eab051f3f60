#pragma once

#include <vector>

#include "backend/club/Seasons.h"

namespace Backend {

inline constexpr const char* MainCollection = "league";

// What a player is ranked by.
struct Score {
  Player player;
  int points = 0;
  Day since;               // of two with the same points, he who got there first is ahead
  std::int64_t order = 0;  // within that day, on which computer players come first
};

// The best first. They list persons and computer players alike, but nobody with 0 points.
std::vector<Score> RankByXp(GameServer& server, Mode mode);
std::vector<Score> RankByCollection(GameServer& server);  // by different cards of the main collection
std::vector<Score> RankByCups(GameServer& server);

}  // namespace Backend
