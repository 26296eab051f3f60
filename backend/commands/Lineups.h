#pragma once

#include <functional>

#include "backend/club/Player.h"
#include "backend/rules/Restriction.h"
#include "base/Lifetime.h"

// What other features need of the players' line-ups.
namespace Backend {

// A person's active line-up, filled in when it isn't valid. None when his cards allow no valid one.
std::optional<Rules::Lineup> PlayedLineup(const Player& player);
// That one, as the list of line-ups describes it.
ValueDictionary DescribePlayedLineup(const Player& player);

// As messages describe a restriction, and whether a person's played line-up meets it: "fulfilled", or else a
// "violation" in his language.
ValueDictionary Describe(const Rules::Restriction& restriction);
ValueDictionary Fulfillment(const Player& player, const Rules::Restriction& restriction);
// The editor fills line-ups up to the restriction's card sum, if it has one.
void OfferCardSum(ValueDictionary& config, const Rules::Restriction& restriction);

// Opens a person's editor on a line-up out of these lent cards, which have to allow a valid one. `done` gets a valid
// line-up: his, or after the time the one that he was given, which is `first` filled in. A second request replaces
// the first, and the end of the lifetime shuts the editor.
void AskForLineup(const Player& player, const std::vector<int>& cards, double seconds, Lifetime& lifetime,
                  std::function<void(const Rules::Lineup&)> done, const Rules::Lineup& first = {});
void AskForLineupAgain(const Player& player);  // with the time that is left; nothing unless he still owes one

}  // namespace Backend
