#pragma once

#include "backend/catalogue/ComputerPlayers.h"
#include "backend/rules/Classic.h"
#include "base/Random.h"

namespace Backend::Rules::Classic {

// A legal move for the actor, out of what he sees: `game.SeenBy(game.actor)`.
Move ChooseMove(const Game& view, Strength strength, Random& random);

}  // namespace Backend::Rules::Classic
