/*
 * Fills the floating panel with the details of one card and puts it where the card is, moved as
 * far as needed to stay in its container. PostConstruct adds the partial views, which Show and
 * Hide then use again for one card after another. Show fills the parts, activates the panel and
 * places it last, since its width depends on which parts are empty. The info must hold a card,
 * because ShowValues dereferences it.
 */
#include "cards/shared/views/CardOverlay.h"

#include <limits>

#include "framework/ui/PositionHelper.h"

namespace Shared::Views {

using Services::Overlay::CardOverlayInfo;

void CardOverlayView::PostConstruct() {
  valuesView = ui->CardValues->AddView<CardValuesWithBoostsView>();
  realDataView = ui->RealData->AddView<CardRealDataView>();
  slotBonusView = ui->SlotBonus->AddView<SlotBonusView>();
  goalMatrixView = ui->GoalMatrix->AddView<GoalMatrix::GoalMatrixView>();
  comboCardsView = ui->ComboCards->AddView<ComboCardsView>();
  if (ui->Card) cardView = ui->Card->AddView<Card2D::Card2DView>();
  Hide();
}

void CardOverlayView::Show(const CardOverlayInfo& info) {
  // Comes first, as the place of the name depends on the result.
  const bool hasValues = ShowValues(info);
  ui->CardLabel->SetText(Localizer->Label(info.Card.get()));
  ui->NameHolder->GetObject().SetParent(
      &(hasValues ? ui->DefaultNamePosition : ui->NoCardValuesNamePosition)->GetObject());
  // The holder has a new parent, and zero puts it exactly on that parent's position.
  ui->NameHolder->SetLocalPosition({});
  if (cardView) cardView->UpdateView("", info.Card);
  comboCardsView->UpdateCards(info.CombosWithAvailability);
  ui->ComboCardBounds->GetObject().SetActive(info.HasCombos());
  slotBonusView->Render(info.Card.get(), info.SlotForBonus);
  // The lightbox has the same sorting order and may have been created later, which would put it in front.
  GetObject().SetSiblingIndex(std::numeric_limits<int>::max());
  GetObject().SetActive(true);
  Place(info);
}

void CardOverlayView::Hide() {
  GetObject().SetActive(false);
  comboCardsView->UpdateCards({});
  if (cardView) cardView->Clear();
  slotBonusView->Render(nullptr, {});
}

bool CardOverlayView::ShowValues(const CardOverlayInfo& info) {
  const Core::Models::Card& card = *info.Card;
  // These kinds show their values as a bonus. A player shows either the plain values or, in an
  // enabled reality world, the real data; other cards show neither.
  const bool isBonus = card.IsTrainer() || card.IsStadium() || card.IsTraining() ||
                       card.IsType(Core::Models::CardType::Puzzle);
  const bool isReal =
      card.IsPlayer() && GameConfigController->Config().reality()->enabled() && WorldResolver->InReality();
  const auto boost = CardBoostResolver->ResolveCardBoost(info.HolderUserUid, &card);
  ui->CardValues->SetActiveSelf(isBonus || (card.IsPlayer() && !isReal));
  valuesView->Set(&card.card_values(), isBonus, boost.get());
  ui->RealData->SetActiveSelf(isReal);
  realDataView->Set(&card.card_values(), false, boost.get(), &card.reality().change);
  // Place reads this switch later to learn whether the matrix takes up room.
  ui->GoalMatrix->SetActiveSelf(card.IsPlayer());
  goalMatrixView->SetCard(card.IsPlayer() ? info.Card : nullptr);
  return isBonus || card.IsPlayer();
}

void CardOverlayView::Place(const CardOverlayInfo& info) {
  const Rect room = ui->FullSizeContainer->LocalRect();
  Vector2 place = info.LocalPositionAdjust + Qel::UI::PositionHelper::ScreenPointToLocalPosition(
                                                 info.ScreenPoint, *ui->FullSizeContainer, *ui->Canvas);
  // The wider of the missing parts counts, not their sum. With bounds of 120 for combos and 80 for
  // the matrix it is 120 if both are missing, 80 if just the matrix is, and 0 if both are shown.
  const float empty = std::max(info.HasCombos() ? 0 : ui->ComboCardBounds->Width(),
                               ui->GoalMatrix->ActiveSelf() ? 0 : ui->GoalMatrixBounds->Width());
  const Vector2 half = (ui->Overlay->Size() - Vector2{empty, 0}) / 2;
  // Keeps the panel's edges in the room: with a right edge at 960 and a half width of 200, a place
  // at 900 becomes 760. The outer max wins if the panel is larger than the room, so its left and
  // bottom edges stay visible.
  place.x = std::max(std::min(place.x, room.Right() - half.x), room.x + half.x);
  place.y = std::max(std::min(place.y, room.Top() - half.y), room.y + half.y);
  ui->Overlay->SetLocalPosition({place.x, place.y, 0});
}

}  // namespace Shared::Views
