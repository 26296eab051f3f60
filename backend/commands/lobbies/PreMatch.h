#pragma once

#include "backend/commands/match/MatchTable.h"

namespace Backend {

// Opens the waiting room of a match, which begins when both sit there and are ready. The first player is its creator.
// The result is the match as messages describe it to him: a client needs it for the screen "PreMatch".
ValueDictionary OpenPreMatch(MatchSetup match);
// The description of an open waiting room for one of its two players.
ValueDictionary DescribePreMatch(const Player& viewer, const std::string& uid);
void CancelPreMatch(GameServer& server, const std::string& uid);

struct PreMatchEntered {
  std::string uid;
  Player player;
};
struct PreMatchClosed {  // it was cancelled, or its match has begun
  std::string uid;
};

}  // namespace Backend
