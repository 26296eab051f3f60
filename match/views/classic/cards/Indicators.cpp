/*
 * Fills what a pitch card carries: the details box, the combo icon and the highlight. The views
 * keep nothing of the card and set content and visibility anew with each Render. The animator
 * controller does keep state, so that a highlight that is still waiting can be aborted.
 */
#include "match/views/classic/cards/Indicators.h"

#include "engine/animation/Tweens.h"

namespace Match::Views::Classic::Cards {

void DetailsView::PostConstruct() {
  valuesView = ui->CardValuesWithBoosts->AddView<Shared::Views::CardValuesWithBoostsView>();
  realDataView = ui->RealData->AddView<Shared::Views::CardRealDataView>();
  goalMatrixView = ui->GoalMatrix->AddView<Shared::Views::GoalMatrix::GoalMatrixView>();
  slotBonusView = ui->SlotBonus->AddView<Shared::Views::SlotBonusView>();
  GetObject().SetActive(false);
}

void DetailsView::Render(const Stores::CardInfo& info, std::optional<int> slotForBonus) {
  // Without a card the values and the boost are null and both value boxes are hidden. With one,
  // exactly one of the two is shown.
  const Core::Models::Card* card = info.Card.get();
  const Core::Models::CardValues* values = card ? &card->card_values() : nullptr;
  const Core::Models::CardBoost* boost = card ? info.Boost.get() : nullptr;
  const bool isReal = GameConfigController->Config().reality()->enabled() && WorldResolver->InReality();
  valuesView->Set(values, false, boost);
  valuesView->GetObject().SetActive(card && !isReal);
  realDataView->Set(values, false, boost, card ? &card->reality().change : nullptr);
  realDataView->GetObject().SetActive(card && isReal);
  goalMatrixView->SetCard(info.Card);
  slotBonusView->Render(card, slotForBonus);
}

void ComboIndicatorView::PostConstruct() { Render({}); }

void ComboIndicatorView::Render(const Stores::CardInfo& card) {
  // An index outside the icons hides the indicator, and the old sprite stays unseen.
  const bool hasIcon = card.ComboIndicator >= 0 && card.ComboIndicator < ui->ComboIcons.Count();
  if (hasIcon) ui->Image->SetSprite(ui->ComboIcons[card.ComboIndicator]);
  GetObject().SetActive(hasIcon);
}

void CardAnimatorController::AnimateHighlight() {
  constexpr Vector2 PointZero{-0.8f, -1.4f}, SecondsPerUnit{0.11f, 0.4f};
  constexpr float Offset = 0.5f;
  if (!positionToTime) {
    // The delay grows with x and z, which makes the wave. At x 0.2 and z -0.4 it is 1 * 0.11 + 1 *
    // 0.4 = 0.51, plus the offset 1.01 seconds. It is measured once, so later calls keep the delay
    // of the first place.
    const Vector3 place = GetTransform().Position();
    positionToTime = (place.x - PointZero.x) * SecondsPerUnit.x + (place.z - PointZero.y) * SecondsPerUnit.y;
  }
  if (pending) pending->Abort();
  highlighted = true;
  pending =
      Timing->After(lifetime, *positionToTime + Offset, [this] { ThisAnimator->SetTrigger("highlight"); });
}

void CardAnimatorController::CancelAnimation() {
  if (pending) pending->Abort();
  if (std::exchange(highlighted, false)) ThisAnimator->SetTrigger("cancel");
}

}  // namespace Match::Views::Classic::Cards
