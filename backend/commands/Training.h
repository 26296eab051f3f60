#pragma once

#include <map>

#include "backend/club/Player.h"
#include "backend/rules/Facts.h"

namespace Backend {

// What training has added to the player's cards, by card. A training counts from the moment at which it is due.
std::map<int, Rules::Values> TrainingOf(const Player& player);
ValueList BoostsOf(const std::map<int, Rules::Values>& training);  // as messages describe it

}  // namespace Backend
