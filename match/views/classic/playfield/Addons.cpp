/*
 * Draws the add-on picker from the store's state and turns clicks and card gestures into store
 * actions. A render goes through tabs, page and slots, which collect the cards to be shown
 * together with their targets, and RenderCards then matches this list with the pooled views by
 * add-on id. Handlers dispatch to the store of the last render and leave the drawing to the next
 * one.
 */
#include "match/views/classic/playfield/Addons.h"

#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"
#include "match/models/PickAoD.h"

namespace Match::Views::Classic::Playfield::Addons {

namespace Game = Actions::Game;
using Stores::AddonsInfo;
using Stores::CardState;

namespace {

// An index into this list is also the index into Tabs, AddonSlots and slotViews, so all of them
// must have the same order.
constexpr auto Types = Models::AdditionalType::All;

}  // namespace

void AddonSlotView::PostConstruct() { image.emplace(*ui->Image, 0.3f, 0.3f); }

void AddonSlotView::Render(const std::string& title, bool isBrowsed, bool isFilled, bool isMissing) {
  ui->Title->SetText(title);
  // A filled slot takes its image out even if its type is being browsed, since the chosen card
  // lies there.
  isFilled ? image->Out(true) : image->Set(isBrowsed);
  // The collider is on only for the empty slot of the browsed type. A filled one must be emptied
  // with its button first.
  ui->Collider->SetEnabled(isBrowsed && !isFilled);
  ui->RemoveButton->GetObject().SetActive(isFilled);
  ui->Missing->SetActive(isMissing);
}

CardView::CardView()
    : MovingCard({.FocusOnPhone = {0.35f, 0.35f, 0.2f, 0.7f, -3.5f},
                  .FocusOnTablet = {0.3f, 0.3f, 0.2f, 0.7f, -3.5f},
                  .FollowingHeight = 0.2f}) {}

void CardView::Render(Stores::GameStore& from, const Stores::AddonCardInfo& card, Transform& target) {
  store = &from;
  addonId = card.AddonId;
  // States without a case of their own end up as Selected.
  Move(card.State == CardState::Active      ? Motion::Available
       : card.State == CardState::Focused   ? Motion::Focusing
       : card.State == CardState::Following ? Motion::Following
       : card.State == CardState::Snapped   ? Motion::Snapped
                                            : Motion::Selected,
       target);
  cardView->Render(card.Card,
                   BoostResolver->ResolveCardBoost(UserController->Me()->uid(), card.Card.get()).get());
  cardView->ShowPitchFace(!IsInHand());
}

// Focus, Follow and Return need no zone. All other gestures count only over an add-on slot: the
// cast gives null for no zone as well as for another kind, and the card then causes no action.
// What remains after Snap is treated as a drop.
std::optional<Cards::MovingCard::Action> CardView::ActionFor(Gesture gesture, Cards::IDropZone* zone) const {
  if (gesture == Gesture::Focus) return Game::FocusAvailableAddon{addonId};
  if (gesture == Gesture::Follow) return Game::FollowAvailableAddon{addonId};
  if (gesture == Gesture::Return) return Game::ReturnAvailableAddon{addonId};
  if (!dynamic_cast<AddonSlotView*>(zone)) return {};
  if (gesture == Gesture::Snap) return Game::SnapAvailableAddon{addonId};
  return Game::DropAvailableAddon{addonId};
}

void AddonsView::PostConstruct() {
  pool.emplace([this] { return Template::Copy(ui->CardPrefab, &*ui->Cards).Add<CardView>(); },
               [](Ref<CardView> view) { view->GetObject().Destroy(); }, 0);
  required.emplace(*ui->RequiredIndicator);

  // The button is captured by reference and the action by value, because the action is a temporary
  // at the calls below.
  const auto turnPageOnClick = [this](Button& button, Game::GameAction action) {
    UIHelper::DetectClick(button, {lifetime, [this, &button, action] {
                                     // The test after the dispatch can only notice the last page
                                     // if the store's change has been rendered by then.
                                     store->Dispatch(action);
                                     // At the last page the button is disabled, and can't keep the focus.
                                     if (!button.Interactable()) LeadToPage();
                                   }});
  };
  turnPageOnClick(*ui->PrevButton, Game::SelectAvailableAddonsPrevPage{});
  turnPageOnClick(*ui->NextButton, Game::SelectAvailableAddonsNextPage{});
  for (int i = 0; i < std::ssize(Types); ++i) {
    // The click area is the indicator of a tab that is not current. RenderTabs hides it on the
    // current tab, which therefore can't be chosen again.
    UIHelper::DetectClick(*ui->Tabs[i]->DefaultIndicator,
                          {lifetime, [this, type = Types[i]] {
                             store->Dispatch(Game::SelectAvailableAddonsCurrentType{type});
                             LeadToPage();
                           }});
    slotViews.emplace_back(ui->AddonSlots[i]->AddView<AddonSlotView>());
    UIHelper::DetectClick(*ui->AddonSlots[i]->RemoveButton,
                          {lifetime, [this, type = Types[i]] {
                             // The card is looked up at the click, not captured, because the slot
                             // may have been refilled since. An empty slot dispatches nothing.
                             if (const auto card = store->State().PickAod.Addons.GetAddon(type))
                               store->Dispatch(Game::RemoveUsedAddon{type, card->AddonId});
                           }});
  }
  // The handlers use the store unchecked, so nothing may be clickable before the first render.
  GetObject().SetActive(false);
}

void AddonsView::Render(Stores::GameStore& from) {
  store = &from;
  const AddonsInfo& addons = from.State().PickAod.Addons;
  const bool isNeeded = from.State().PickAod.IsPicking && addons.IsRelevant();
  GetObject().SetActive(isNeeded);
  // Stays empty when the picker isn't needed, so that RenderCards releases every view that is
  // still out.
  std::vector<Placed> cards;
  if (isNeeded) {
    RenderTabs(addons);
    RenderPage(addons, cards);
    RenderSlots(addons, cards);
  }
  RenderCards(cards);
}

void AddonsView::LeadToPage() {
  const AddonsInfo& addons = store->State().PickAod.Addons;
  // The current type must be an available one, because the result is used unchecked here and in
  // RenderPage.
  const auto& cards = addons.GetAvailable(addons.Browse.CurrentType)->PossibleCards;
  const int index = addons.Browse.CurrentIndex;
  // CurrentIndex is the position of the page's first card. The count is tested before the access,
  // so an index of 4 with 3 cards finds nothing, and the focus stays where it is.
  const Ref<CardView> first = pool->AcquiredObjects().Find(
      [&](const auto& view) { return index < cards.Count() && view->AddonId() == cards[index]->AddonId; });
  if (first) Runtime::Current().System<KeyboardFocus>().Lead(first->GetObject());
}

void AddonsView::RenderTabs(const AddonsInfo& addons) {
  for (int i = 0; i < std::ssize(Types); ++i) {
    TabMapping& tab = *ui->Tabs[i];
    const Stores::AvailableInfo* available = addons.GetAvailable(Types[i]);
    // A type that isn't available for the picked card loses its tab, and the rest of the loop
    // would have nothing to read.
    tab.SetActiveSelf(available);
    if (!available) continue;
    const bool isCurrent = addons.Browse.CurrentType == Types[i];
    tab.Required->SetActive(available->Required);
    tab.ActiveIndicator->SetActive(isCurrent);
    tab.DefaultIndicator->GetObject().SetActive(!isCurrent);
    for (const Ref<Label>& label : tab.Label) label->SetText(Localizer->AdditionalTitle(Types[i]));
  }
}

void AddonsView::RenderPage(const AddonsInfo& addons, std::vector<Placed>& cards) {
  const Stores::AvailableInfo& shown = *addons.GetAvailable(addons.Browse.CurrentType);
  ui->InfoLabel->SetText(Localizer->AdditionalInfo(shown.Type));
  // Only the page of the type that is still missing shows the indicator, not the page of any other
  // type.
  required->Set(shown.Type == addons.NotFulfilledType());
  ui->PrevButton->SetInteractable(addons.Browse.HasPrev);
  ui->NextButton->SetInteractable(addons.Browse.HasNext);

  int index = addons.Browse.CurrentIndex;
  for (const Ref<AvailableSlotMapping>& place : ui->AvailableSlots) {
    // The index moves on only while there are cards. With a CurrentIndex of 4, six possible cards
    // and three places, the places get cards 4 and 5 and then none.
    const auto card = index < shown.PossibleCards.Count() ? shown.PossibleCards[index++] : nullptr;
    // The bubble is for several copies at rest: a single card has none, and it goes away while the
    // card is focused or dragged.
    place->AmountBubble->SetActive(card && card->Amount > 1 && card->State == CardState::Active);
    if (!card) continue;
    place->AmountText->SetText(std::to_string(card->Amount));
    cards.push_back({card, place->CardTarget.Get()});
  }
}

void AddonsView::RenderSlots(const AddonsInfo& addons, std::vector<Placed>& cards) {
  for (int i = 0; i < std::ssize(Types); ++i) {
    const auto chosen = addons.GetAddon(Types[i]);
    slotViews[i]->Render(Localizer->AdditionalTitle(Types[i]), addons.Browse.CurrentType == Types[i],
                         chosen != nullptr, Types[i] == addons.NotFulfilledType());
    // The chosen card joins the same list as the page's cards, with the slot as its target.
    if (chosen) cards.push_back({chosen, &slotViews[i]->Target()});
  }
}

// A card keeps its view when it moves to another slot, and therefore glides there.
void AddonsView::RenderCards(const std::vector<Placed>& cards) {
  // Releasing changes the set of acquired views, so the loop runs over a copy of it. It comes
  // before the second loop, so that released views are free for new cards.
  for (const Ref<CardView>& view : List(pool->AcquiredObjects())) {
    if (std::ranges::none_of(cards, [&](const Placed& one) { return one.card->AddonId == view->AddonId(); }))
      pool->Release(view);
  }
  for (const Placed& one : cards) {
    const Ref<CardView> view = pool->AcquiredObjects().Find(
        [&](const auto& shown) { return shown->AddonId() == one.card->AddonId; });
    (view ? view : pool->Acquire())->Render(*store, *one.card, *one.target);
  }
}

}  // namespace Match::Views::Classic::Playfield::Addons
