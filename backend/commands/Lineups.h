#pragma once

#include <functional>

#include "backend/club/Player.h"
#include "backend/rules/Restriction.h"
#include "base/Lifetime.h"

// What other features need of the players' line-ups.
namespace Backend {

// A person's active line-up, completed if it isn't valid. None if his cards allow no valid one.
std::optional<Rules::Lineup> PlayedLineup(const Player& player);
// The same line-up, as the list of line-ups describes it.
ValueDictionary DescribePlayedLineup(const Player& player);

// Describe a restriction for messages, and whether a person's played line-up meets it: "fulfilled", or else a
// "violation" in his language.
ValueDictionary Describe(const Rules::Restriction& restriction);
ValueDictionary Fulfillment(const Player& player, const Rules::Restriction& restriction);
// Tells the client the restriction's card sum, if there is one, up to which its editor completes line-ups.
void OfferCardSum(ValueDictionary& config, const Rules::Restriction& restriction);

// Opens a person's editor, in which he builds a line-up from these lent cards. They have to allow a valid one. He
// begins with `first`, completed. `done` gets his valid line-up or, when the time is up, the last one that was valid. A
// second request replaces the first, and the end of the lifetime closes the editor.
void AskForLineup(const Player& player, const std::vector<int>& cards, double seconds, Lifetime& lifetime,
                  std::function<void(const Rules::Lineup&)> done, const Rules::Lineup& first = {});
// Asks a player again for a line-up, for the time that is left. Does nothing unless he still has to hand one in.
void AskForLineupAgain(const Player& player);
// Whether that editor has opened, and he still has to hand in his line-up.
bool IsInLineupEditor(const Player& player);

}  // namespace Backend
