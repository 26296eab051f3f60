#pragma once

#include <string>

#include "backend/rules/Classic.h"
#include "base/Value.h"

// The classic match as its messages describe it.
namespace Backend::ClassicMessages {

using Rules::Classic::Game;
using Uids = std::array<std::string, 2>;

const Value& Back();  // one for all cards: a back of its own would give a card away

// Out of a seat's view, so that they can't hold what he may not know.
ValueDictionary Board(const Game& view, int seat, int viewer);  // one of a state's "players"
ValueDictionary PickCard(const Game& view);
ValueDictionary PickLetter(const Game& view, int slot);

// What is being shown: the other's stadium to each, all else to both.
struct Showing {
  std::string command;  // without its prefix
  ValueDictionary message;
  double seconds;
  bool isAcknowledged = false;
};
Showing Shown(const Game& game, const Uids& uids, int viewer);

// Of a request; none for what isn't one.
std::optional<Rules::Letter> ReadLetter(const Value& letter);
std::optional<Rules::Classic::AddOns> ReadAddOns(const Value& additionals);

}  // namespace Backend::ClassicMessages
