#pragma once

#include <string>

#include "backend/rules/Lineup.h"

// What a cup or a level asks of a line-up, and the line-ups of computer players.
namespace Backend::Rules {

// Of the player cards. An empty list asks for nothing.
struct Restriction {
  std::optional<int> maxCardSum;
  std::vector<std::string> allowedSubTypes, deniedSubTypes, allowedEditions, deniedEditions;
  bool oneClub = false;

  bool Allows(const Facts& player) const;
};

struct Violation {
  int card = NoCard;  // the first that isn't allowed; none: the card sum is too high
};
std::optional<Violation> FindViolation(const Lineup& lineup, const Restriction& restriction);

// A valid line-up near the card sum, always the same: the club's own cards, and others as far as the sum needs them.
// Throws for a restriction that the whole catalogue can't meet.
Lineup LineupFor(std::string_view club, int cardSum, const Restriction& restriction = {});

// Leaves it what a new player has beside the pitch too: the trainer and the stadium.
Lineup WithFirstAddOns(Lineup lineup);

}  // namespace Backend::Rules
