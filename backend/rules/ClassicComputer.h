#pragma once

#include "backend/catalogue/ComputerPlayers.h"
#include "backend/rules/Classic.h"
#include "base/Random.h"

namespace Backend::Rules::Classic {

// A legal move for the actor, out of what he sees: `game.SeenBy(game.actor)`.
Move ChooseMove(const Game& view, Strength strength, Random& random);

// The actor's own card, with the letter for which it is strongest and only what the rules demand beside it.
Play PlayCard(const Game& view, int slot);

// Mostly of the club, with the same kinds of add-ons as the other, and as strong on the pitch.
Lineup LineupAgainst(const Lineup& other, std::string_view club);

}  // namespace Backend::Rules::Classic
