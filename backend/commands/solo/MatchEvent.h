#pragma once

#include <cstdint>

#include "backend/club/Player.h"

namespace Backend {

struct MatchEventWon {  // he has his reward by then
  Player player;
};

// How many match events he can still play that open before this moment: the current one, unless he has tried it
// already, and all later ones.
int MatchEventsLeft(const Player& player, std::int64_t until);

}  // namespace Backend
