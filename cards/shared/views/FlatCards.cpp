/*
 * Connects card pictures with their overlays, boosts and taps. Card2DView is the basic picture,
 * and PickableCardView wraps it into a slot that reports clicks. DialogCardView instead switches
 * between a classic and an evolution view. Child views are created in PostConstruct, so showing or
 * setting a card has to wait for that.
 */
#include "cards/shared/views/FlatCards.h"

#include "framework/ui/UIHelper.h"

namespace Shared::Views {

void Card2D::Card2DView::PostConstruct() {
  trainedView = ui->IsTrained->AddView<TrainedCardView>();
  trainedView->UpdateTrainedView(nullptr);
}

void Card2D::Card2DView::UpdateView(const std::string& userUid, const CardPointer& card, Combos combos,
                                    BoostPointer boost, std::optional<int> slotForBonus) {
  ui->CardImage->SetCard(card);
  // Resolved before the holder is filled, so that the overlay and the trained mark work from the
  // same boost.
  if (!boost) boost = BoostResolver->ResolveCardBoost(userUid, card.get());
  Behaviours::CardOverlayHolder& holder = *ui->CardOverlay;
  // All five fields are rewritten on each update; skipping one would leave the overlay with data
  // of the previous card.
  holder.Card = card;
  holder.UserUid = userUid;
  holder.CardBoost = boost;
  holder.SlotForBonus = slotForBonus;
  holder.CombosWithAvailability = std::move(combos);
  trainedView->UpdateTrainedView(boost.get());
}

namespace DialogCard {

void Classic::ClassicCardView::Show(const CardPointer& card, Combos combos) {
  GetObject().SetActive(true);
  // Removes the previous picture before the new card is set.
  Clear();
  ui->CardImage->SetCard(card);
  ui->CardOverlay->Card = card;
  ui->CardOverlay->CombosWithAvailability = std::move(combos);
}

void EvolutionCardView::PostConstruct() {
  handCard = ui->EvoCard->AddView<Evolution::Views::Shared::EvoHandCardView>();
}

// Needs a card, as it is dereferenced below; DialogCardView calls this after checking for one.
void EvolutionCardView::Show(const CardPointer& card) {
  GetObject().SetActive(true);
  ui->CardOverlay->Card = card;
  ui->CardOverlay->CombosWithAvailability.Clear();
  handCard->Render(EvoCardController->Get(card->evolution_card_id()));
}

void DialogCardView::PostConstruct() {
  classicView = ui->ClassicCard->AddView<Classic::ClassicCardView>();
  evolutionView = ui->EvolutionCard->AddView<EvolutionCardView>();
  // Has to come last, because Hide goes through Render, which uses both views.
  Hide();
}

void DialogCardView::Render(const CardPointer& card) {
  const bool isEvolution = card && card->HasEvolutionCard();
  // The two conditions exclude each other, so at most one view is visible, and a null card hides
  // both.
  isEvolution ? evolutionView->Show(card) : evolutionView->Hide();
  card && !isEvolution ? classicView->Show(card) : classicView->Hide();
}

}  // namespace DialogCard

namespace PickableCard {

void PickableCardView::PostConstruct() {
  cardView = ui->Card->AddView<Card2D::Card2DView>();
  ui->PlusIconHolder->GetObject().SetActive(false);
  ui->ChangeIconHolder->GetObject().SetActive(false);
  UIHelper::DetectExplore(GetObject(),
                          {lifetime,
                           [this](bool isHeld) {
                             // An empty slot has nothing to change, so holding it doesn't bring up
                             // this icon.
                             ui->ChangeIconHolder->GetObject().SetActive(isHeld && Card());
                             ui->Card->CardOverlay->UpdateOverlay(isHeld);
                           }},
                          {lifetime, [this] {
                             if (Card()) ClickSignal.Dispatch();
                           }});
  // Holding a card shows its overlay. An empty slot has none, so there a long press counts as a click, too.
  UIHelper::DetectClick(GetObject(), {lifetime, [this] {
                                        // The opposite test to the one above, so a tap that both
                                        // detectors report is dispatched once.
                                        if (!Card()) ClickSignal.Dispatch();
                                      }});
}

void PickableCardView::SetCard(const CardPointer& card) {
  ui->PickCardHolder->GetObject().SetActive(!card);
  cardView->UpdateView("", card);
  // With the default alphas the picture is opaque for a card and invisible without one.
  ui->Card->CardImage->SetAlpha(card ? ui->CardSelectedAlpha : ui->NoCardSelectedAlpha);
  if (ui->CardLabel) ui->CardLabel->SetText(Localizer->Label(card.get()));
  ui->AnimatedButtonStates->AnimationTarget = (card ? ui->ChangeIconHolder : ui->PlusIconHolder).Get();
  ui->PlusIconHolder->GetObject().SetActive(!card);
  // Stays hidden even for a card, until the hold callback in PostConstruct shows it.
  ui->ChangeIconHolder->GetObject().SetActive(false);
}

}  // namespace PickableCard
}  // namespace Shared::Views
