#include "meta/missions/Reward.h"

#include "framework/ui/ViewHelper.h"

namespace Missions {

const std::shared_ptr<Reward>& Reward::Empty() {
  static const auto empty = Make<Reward>();
  return empty;
}

void RewardView::Show(const Reward& reward) {
  using Qel::UI::ViewHelper;
  const auto& ui = *Get<RewardMapping>();
  ui.CoinsHolder->SetActive(reward.HasCoins());
  ui.CardsHolder->SetActive(reward.HasCards());
  // A card that stays isn't drawn anew, and keeps the overlay that the player may have opened on it.
  if (std::exchange(shownCards, reward.cards()) == reward.cards()) return;
  ViewHelper::EmptyTransform(ui.CardsHolder->transform);
  for (const int id : reward.cards()) {
    const auto& card = *ViewHelper::AddChild(&ui.CardsHolder->transform, ui.CardPrefab).Get<CardRewardMapping>();
    card.Card->AddView<Shared::Views::DialogCard::DialogCardView>()->Render(CardRepository->Get(id));
  }
}

}  // namespace Missions
