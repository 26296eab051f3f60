#pragma once

#include "backend/club/Player.h"

namespace Backend {

// False while a new player is being shown around. What would pop up over that waits for `TourEnded`.
bool IsPastTour(const Player& player);

struct TourEnded {  // completed or skipped; once for each person
  Player player;
};

}  // namespace Backend
