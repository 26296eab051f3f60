#pragma once

#include <string>

#include "backend/rules/Lineup.h"

// What a cup or a level demands of a line-up, and how computer players' line-ups meet it.
namespace Backend::Rules {

// Applies to player cards. An empty list allows all of them.
struct Restriction {
  std::optional<int> maxCardSum;
  std::vector<std::string> allowedSubTypes, deniedSubTypes, allowedEditions, deniedEditions;
  bool oneClub = false;

  bool Allows(const Facts& player) const;
};

struct Violation {
  int card = NoCard;  // the first that isn't allowed; none if the card sum is too high
};
std::optional<Violation> FindViolation(const Lineup& lineup, const Restriction& restriction);

// A valid line-up near the card sum, always the same one: the club's own cards, and others only as far as the sum needs
// them. Throws if no cards of the catalogue meet the restriction.
Lineup LineupFor(std::string_view club, int cardSum, const Restriction& restriction = {});

// Removes the add-ons that a new player doesn't have either: all but the trainer and the stadium.
Lineup WithFirstAddOns(Lineup lineup);

}  // namespace Backend::Rules
