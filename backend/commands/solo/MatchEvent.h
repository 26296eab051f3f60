#pragma once

#include <cstdint>

#include "backend/club/Player.h"

namespace Backend {

struct MatchEventWon {  // he has his reward by then
  Player player;
};

// How many he could still play that open before this moment: the one on offer, unless he has had his try, and all to
// come.
int MatchEventsLeft(const Player& player, std::int64_t until);

}  // namespace Backend
