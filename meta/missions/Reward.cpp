#include "meta/missions/Reward.h"

#include "cards/shared/views/RewardCards.h"

namespace Missions {

const std::shared_ptr<Reward>& Reward::Empty() {
  static const auto empty = Make<Reward>();
  return empty;
}

void RewardView::Show(const Reward& reward) {
  ui->CoinsHolder->SetActive(reward.HasCoins());
  ui->CardsHolder->SetActive(reward.HasCards());
  // An unchanged card isn't rendered again, which would close the overlay that the player may have opened on it.
  if (std::exchange(shownCards, reward.cards()) == reward.cards()) return;
  Shared::Views::ShowRewardCards<CardRewardMapping>(*ui->CardsHolder, ui->CardPrefab, reward.cards(),
                                                    *CardRepository);
}

}  // namespace Missions
