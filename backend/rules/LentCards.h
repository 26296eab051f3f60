#pragma once

#include "backend/rules/Lineup.h"
#include "base/Random.h"

// Players by lot, who are lent for one cup or match and never owned.
namespace Backend::Rules {

inline constexpr double SecondsToPickLineup = 90;

std::vector<int> DrawThirty(Random& random);      // different ones, which allow a valid line-up
Lineup SwapEight(Lineup lineup, Random& random);  // of the eleven, each for another of his position

}  // namespace Backend::Rules
