#pragma once

#include "core/models/Card.h"

namespace Core::Models {

// A team of the catalogue with its cards.
class CardTeam : public Qel::Models::Model {
 public:
  std::string uid() const { return Val("uid", ""); }
  std::string label() const { return Val("label", ""); }

  void AddCard(std::shared_ptr<Card> card) { Cards.Add(std::move(card)); }
  List<std::shared_ptr<Card>> Cards;
};

}  // namespace Core::Models
