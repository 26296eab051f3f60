#pragma once

#include "backend/club/ComputerResults.h"

// What everybody may know of a player, person or computer. The tables `played_matches` and `played_cups` hold people's
// results, and may be read by all.
namespace Backend {

// The player's results in all seasons. Friendly matches count, as in his list of matches and his number of wins. `xp`
// isn't set for a person.
Tally CareerOf(const Player& player, Mode mode);

// The details as messages describe them, with dates in the reader's language.
ValueDictionary Details(const Player& player, const Player& reader);

}  // namespace Backend
