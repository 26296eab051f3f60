#pragma once

#include "backend/club/Player.h"

namespace Backend {

// False while a new player takes the tour. Popups that would cover it wait for `TourEnded`.
bool IsPastTour(const Player& player);

struct TourEnded {  // completed or skipped; once for each person
  Player player;
};

}  // namespace Backend
