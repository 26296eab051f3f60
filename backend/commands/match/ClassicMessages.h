#pragma once

#include <string>

#include "backend/rules/Classic.h"
#include "base/Value.h"

// The classic match as its messages describe it.
namespace Backend::ClassicMessages {

using Rules::Classic::Game;
using Uids = std::array<std::string, 2>;

const Value& Back();  // the same for all cards, or it would tell which one lies face down

// Built from a seat's view, so that they can't contain anything that the player mustn't know.
ValueDictionary Board(const Game& view, int seat, int viewer);  // one of a state's "players"
ValueDictionary PickCard(const Game& view);
ValueDictionary PickLetter(const Game& view, int slot);

// The same message with the teams exchanged, for the second player: each finds himself in team A, on the left and in the
// colour of his half of the pitch.
Value WithTeamsExchanged(const Value& message);

// What the players are shown during a phase such as `Duel`. It is the same for both, but each sees the other's stadium.
struct Showing {
  std::string command;  // without its prefix
  ValueDictionary message;
  double seconds;
  bool isAcknowledged = false;
};
Showing Shown(const Game& game, const Uids& uids, int viewer);

// Read a request's values. None if they are malformed.
std::optional<Rules::Letter> ReadLetter(const Value& letter);
std::optional<Rules::Classic::AddOns> ReadAddOns(const Value& additionals);

}  // namespace Backend::ClassicMessages
