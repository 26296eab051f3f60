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

// Adds up the best value of each card, including its combo partner. The card sum says little about this: cards from
// many clubs lack partners and gain nothing from the trainer and the stadium.
int StrengthOnPitch(const Lineup& lineup);

// A line-up mostly of the club's cards, with the same kinds of add-ons as `other` and about as strong on the pitch.
Lineup LineupAgainst(const Lineup& other, std::string_view club);

// Like `Autocomplete`, but of mixed teams and some around each club it chooses the strongest on the pitch. A full bench
// comes first, because the editor offers a whole new team only in place of a full one.
Lineup BestAutocomplete(const Lineup& lineup, const Owned& owned, int maxCardSum);

}  // namespace Backend::Rules::Classic
