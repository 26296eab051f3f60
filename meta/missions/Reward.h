#pragma once

#include <vector>

#include "cards/shared/views/FlatCards.h"
#include "core/schemas/SchemaObjects.h"
#include "core/services/ICardRepository.h"
#include "engine/mediation/Mapped.h"
#include "framework/models/Model.h"

// What the daily tasks and the weekly challenge have in common: they pay coins and cards.
namespace Missions {

class Reward : public Qel::Models::Model {
 public:
  static const std::shared_ptr<Reward>& Empty();

  int coins() const { return Val("coins", 0); }
  const std::vector<int>& cards() const { return Get<std::vector<int>>("cards"); }
  bool HasCoins() const { return coins() > 0; }
  bool HasCards() const { return !cards().empty(); }
};

namespace SchemaObjects {
using namespace Core::Schemas::SchemaObjects;
inline const BasicSchema Reward{{"coins", Integer}, {"cards", IntegerArray}};
}  // namespace SchemaObjects

struct CardRewardMapping : Qel::Mediation::ViewMapping {
  Field<Shared::Views::DialogCard::DialogCardMapping> Card{this, "Card"};
};

struct RewardMapping : Qel::Mediation::ViewMapping {
  Field<Object> CoinsHolder{this, "CoinsHolder"};
  Field<Object> CardsHolder{this, "CardsHolder"};
  Field<Template> CardPrefab{this, "CardPrefab"};
};

// Shows the coin if there are coins, and the cards in their order. Subclasses add the words.
class RewardView : public Qel::Mediation::Mapped<RewardMapping> {
 protected:
  void Show(const Reward& reward);

 private:
  std::vector<int> shownCards;
  Injected<Core::Services::ICardRepository> CardRepository{this};
};

}  // namespace Missions
