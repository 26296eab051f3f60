/*
 * Finds cards by id, club or type and prices them by frame. The first lookup writes the generated
 * catalogue as JSON, parses it and keeps one index for all later calls. Searches by club or type
 * walk only cards with a collection, while an id also finds the packs, which have none.
 */
#include "backend/catalogue/Cards.h"

#include <algorithm>
#include <unordered_map>

#include "backend/catalogue/Catalogue.h"
#include "base/Json.h"
#include "core/services/tools/CardsParser.h"

namespace Backend {

namespace {

struct Index {
  Index() {
    Core::Services::Tools::CardsParser parser(Json::Write(Catalogue::Make()));
    for (const auto& card : parser.Cards()) {
      byId[card->id()] = card;
      if (!card->collection().empty()) collectable.push_back(card.get());
    }
  }
  // Keeps the cards alive once the parser is gone, for `collectable` holds bare pointers. Ids must
  // therefore be unique.
  std::unordered_map<int, std::shared_ptr<const Card>> byId;
  std::vector<const Card*> collectable;
};

const Index& TheIndex() {
  static const Index index;
  return index;
}

std::vector<const Card*> CardsWith(const std::string& (Card::*fact)() const, std::string_view value) {
  std::vector<const Card*> cards;
  for (const Card* card : AllCards())
    if ((card->*fact)() == value) cards.push_back(card);
  return cards;
}

}  // namespace

const std::vector<const Card*>& AllCards() { return TheIndex().collectable; }

const Card* FindCard(int id) {
  const auto found = TheIndex().byId.find(id);
  return found == TheIndex().byId.end() ? nullptr : found->second.get();
}

std::vector<const Card*> CardsOfClub(std::string_view club) { return CardsWith(&Card::team_uid, club); }

std::vector<const Card*> CardsOfType(std::string_view type) { return CardsWith(&Card::type, type); }

// The thousands of the number are the edition, the rest is the frame.
CardFrame FrameOf(const Card& card) {
  return static_cast<CardFrame>(std::max(0, card.composed_setup()) % 1000);
}

// Setup 1001 gives frame 1, so 500, and `at` throws for frames above 6.
int Price(const Card& card) {
  constexpr std::array Prices{150, 500, 1500, 5000, 200, 200, 200};
  return Prices.at(static_cast<std::size_t>(FrameOf(card)));
}

}  // namespace Backend
