#pragma once

#include "backend/catalogue/ComputerPlayers.h"
#include "backend/rules/Classic.h"
#include "base/Random.h"

namespace Backend::Rules::Classic {

// A legal move for the actor. Pass `game.SeenBy(game.actor)`, so that the computer knows no more than a person would.
Move ChooseMove(const Game& view, Strength strength, Random& random);

// Plays the actor's card in this slot with these add-ons. Chooses the strongest letter if any may be played, and adds a
// bonus card if the rules demand one.
Play PlayCard(const Game& view, int slot, const AddOns& addOns = NoAddOns);

// A line-up mostly of the club's cards, with the same kinds of add-ons as `other` and about as strong on the pitch.
Lineup LineupAgainst(const Lineup& other, std::string_view club);

}  // namespace Backend::Rules::Classic
