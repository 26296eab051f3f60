#pragma once

#include "backend/rules/Lineup.h"
#include "base/Random.h"

// Random player cards that are lent for one cup or match.
namespace Backend::Rules {

inline constexpr double SecondsToPickLineup = 90;

std::vector<int> DrawThirty(Random& random);  // all different, and enough for a valid line-up
// Swaps eight of the eleven players, each for a random one of the same position.
Lineup SwapEight(Lineup lineup, Random& random);

}  // namespace Backend::Rules
