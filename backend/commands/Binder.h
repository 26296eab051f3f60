#pragma once

#include <map>
#include <string>

#include "backend/catalogue/Cards.h"
#include "backend/club/Player.h"

namespace Backend {

// An event. Features name the cards of which the player must keep his last copy, each with the key of the text that
// tells him why:
//
//   server.events.On<NamingCardsInUse>([](const NamingCardsInUse& event) {
//     for (const int card : CardsInLineups(event.player)) event.reasons.emplace(card, "binder.in_lineup");
//   });
struct NamingCardsInUse {
  Player player;
  std::map<int, std::string>& reasons;
};

// A snapshot of a player's cards.
class Binder {
 public:
  static constexpr int SlotsOfAHalf = 9;

  explicit Binder(const Player& player);

  int Copies(const Card& card) const;
  std::string WhyNotBurnable(const Card& card) const;  // in his language; empty when he may burn a copy
  ValueDictionary Item(const Card& card) const;        // as messages describe a slot

  // How complete each collection is with these cards, as a player's details describe it.
  static ValueList Collections(const std::map<int, int>& copies);
  static ValueList Pages(const ValueList& items);

 private:
  std::map<int, int> copies;
  std::map<int, std::string> reasons;  // of the cards in use
  std::string notOwned;
};

}  // namespace Backend
