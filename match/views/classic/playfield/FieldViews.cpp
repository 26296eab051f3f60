/*
 * Lays the cards of each half on their places and, on the own half, runs the choice of the letter
 * and the zones around it. PostConstruct collects the places once; each Render asks the state
 * which card belongs to which place, and a place only remembers the view that lies on it. The own
 * half draws its cards first, because the hint then looks for a view in the same pool. Clicks go
 * to the store as actions and come back as a new state.
 */
#include "match/views/classic/playfield/FieldViews.h"

#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"
#include "match/models/PickAoD.h"

namespace Match::Views::Classic::Playfield {

namespace Game = Actions::Game;

// The row decides where the index points: to a slot of the line-up, or into the picked or dropped
// cards. These two lists may be shorter than their rows, and the places beyond their end are
// empty.
Stores::CardInfoPtr FieldView::Place::CardIn(const Stores::GameState& state) const {
  if (row == Slots) return state.GetSlot(index).Card;
  const auto& cards = row == Picks ? state.Pick.PickedCards : state.Drop.DropCards;
  return index < std::ssize(cards) ? cards[index] : nullptr;
}

void FieldView::PostConstruct() {
  // Slots bring their own index, which is the one the state knows them by. Picks and drops are
  // simply counted from 0.
  for (const Ref<SlotMapping>& slot : ui->Slots)
    places.push_back({Place::Slots, slot->Index(), &slot->GetTransform()});
  for (int i = 0; i < ui->Picks.Count(); ++i) places.push_back({Place::Picks, i, ui->Picks[i]});
  for (int i = 0; i < ui->Drops.Count(); ++i) places.push_back({Place::Drops, i, ui->Drops[i]});
  ShowLetter({});
}

// Empty slots return their views to the pool first, so that a card which has moved gets its former view back.
void FieldView::Render(Stores::GameStore& store, Cards::CardViewPool& pool) {
  const Stores::GameState& state = store.State();
  for (Place& place : places) {
    // The place forgets the view in the same step, because the pool may hand it to another place
    // right away.
    if (place.occupier && !place.CardIn(state)) pool.Release(std::exchange(place.occupier, nullptr));
  }
  bool isLaid = false;
  for (Place& place : places) {
    const Stores::CardInfoPtr card = place.CardIn(state);
    if (!card) continue;
    // A place whose card is replaced by another keeps its view and renders the new card in it.
    if (!place.occupier) {
      place.occupier = pool.GetFor(state.Player, *card);
      // Only a newly filled pick counts, and the flag makes it one sound per render, however many
      // cards arrive.
      isLaid |= place.row == Place::Picks;
    }
    // Only cards in the line-up have a slot index to pass on.
    place.occupier->Render(store, card, *place.target,
                           place.row == Place::Slots ? std::optional(place.index) : std::nullopt);
  }
  // The player's own cards sound when he lets go of them.
  if (isLaid && !state.IsMe) Sound->Effect().Play(Utils::Sound::Effect::CardPlaceOnHand);
  ShowLetter(state.Pick);
}

void FieldView::ShowLetter(const Stores::PickInfo& pick) {
  const std::string& letter = pick.CardValueType;
  ui->CardValueType->TypeAttack->SetActive(letter == "A");
  ui->CardValueType->TypeGameControl->SetActive(letter == "G");
  ui->CardValueType->TypeDefense->SetActive(letter == "D");
  ui->CardValueType->UsedCombo->SetActive(pick.PickedCards.size() > 1);
  ui->CardValueType->UsedModification->SetActive(pick.UsedModification);
}

// The order also settles ties in Render, where a later letter must be strictly higher. With A 50,
// G 70 and D 70 the focus goes to G.
std::array<std::pair<const char*, ChooseMapping*>, 3> PickAoDView::Choices() const {
  return {{{"A", &*ui->ChooseAttack}, {"G", &*ui->ChooseGameControl}, {"D", &*ui->ChooseDefense}}};
}

void PickAoDView::PostConstruct() {
  addonsView = ui->Addons->AddView<Addons::AddonsView>();
  UIHelper::DetectClick(*ui->Abort, {lifetime, [this] {
                                       store->Dispatch(Game::AbortPickCardValueType{});
                                       // The card is unset if nothing had the focus when the
                                       // choice opened.
                                       if (played) Runtime::Current().System<KeyboardFocus>().Lead(*played);
                                     }});
  for (const auto& choice : Choices()) {
    UIHelper::DetectClick(*choice.second->Button,
                          {lifetime, [this, letter = choice.first] { Pick(letter); }});
  }
  GetObject().SetActive(false);
}

// If a required add-on is missing, the store opens its page instead.
void PickAoDView::Pick(const char* letter) {
  store->Dispatch(Game::PickCardValueType{letter});
  // Read after the dispatch, because the store's answer tells whether the pick went through or an
  // add-on is still missing.
  const Stores::PickAodInfo& pick = store->State().PickAod;
  if (pick.IsPicking && !pick.Addons.NotFulfilledType().empty()) addonsView->LeadToPage();
}

void PickAoDView::Render(Stores::GameStore& from) {
  store = &from;
  const Stores::PickAodInfo& pick = from.State().PickAod;
  // Must be read before the next line, which makes the view active.
  const bool opens = pick.IsPicking && !GetObject().ActiveSelf();
  GetObject().SetActive(pick.IsPicking);
  // Comes before the early return, because the add-ons release their cards only when they are
  // rendered in the closed state too.
  addonsView->Render(from);
  if (!pick.IsPicking) return;
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  // Taken before the focus is led to a letter below, since afterwards the picked card could no
  // longer be told.
  if (opens) played = focus.Selected();
  // Below zero, so that a letter worth 0 can still be the best one. If no letter is available,
  // best stays null and the focus isn't moved.
  int highestValue = -1;
  Object* best = nullptr;
  for (const auto& [letter, key] : Choices()) {
    const int value = pick.EstimatedEffect.ForType(letter);
    const bool isAvailable = pick.RestrictedCardValueType.empty() || pick.RestrictedCardValueType == letter;
    key->ValueLabel->SetText(std::to_string(value));
    key->Button->SetInteractable(isAvailable);
    key->NotAvailableIndicator->SetActive(!isAvailable);
    if (!isAvailable || value <= highestValue) continue;
    highestValue = value;
    best = &key->Button->GetObject();
  }
  // The focus begins at the highest value, and returns there after each add-on, because the player's time is short. The
  // server's estimate may raise another one above it. Whoever comes from elsewhere, such as an emoji, leads it there
  // himself, because the next Return plays the card.
  const auto used = std::ranges::count_if(Models::AdditionalType::All, [&](std::string_view type) {
    return pick.Addons.GetAddon(type) != nullptr;
  });
  const bool hasChanged = std::exchange(usedAddons, used) != used;
  // The focus follows a new best letter only if it still rests on the former one. Therefore this
  // compares with the old value before the next line replaces it.
  const bool isOutdated = best != highest && focus.Selected() == highest;
  highest = best;
  if (best && (opens || hasChanged || isOutdated)) focus.Lead(*best);
}

void MyFieldView::PostConstruct() {
  // The base class fills the places, which the rest of this view relies on.
  FieldView::PostConstruct();
  pickAoDView = ui->PickAoD->AddView<PickAoDView>();
  pickCardZoneView = ui->PickCardZone->AddView<PickCardZoneView>();
  dropCardZoneView = ui->DropCardZone->AddView<DropCardZoneView>();
  // The store is read when the signal comes, so it is the one of the last render.
  dropCardZoneView->AbortSignal.AddListener(lifetime,
                                            [this] { store->Dispatch(Game::AbortPickSubstitute{}); });
  placeMovingCardHintView = ui->PlaceMovingCardHint->AddView<PlaceMovingCardHintView>();
  highlightFieldsView = ui->HighlightFields->AddView<HighlightFieldsView>();
  // Slots without a collider can't be a target for a card and get no such view.
  for (const Ref<SlotMapping>& slot : ui->Slots)
    if (slot->Collider) pickableSlotViews.emplace_back(slot->AddView<PickableSlotView>());
}

void MyFieldView::Render(Stores::GameStore& from, Cards::CardViewPool& pool) {
  store = &from;
  FieldView::Render(from, pool);
  const Stores::GameState& state = from.State();
  for (const auto& slot : pickableSlotViews) slot->Render(state);
  placeMovingCardHintView->Render(state, pool);
  pickCardZoneView->Render(state);
  dropCardZoneView->Render(state);
  pickAoDView->Render(from);
  highlightFieldsView->Render(state);
  if (std::exchange(isPickingIn, state.Substitute.IsPickingIn()) != isPickingIn && isPickingIn)
    LeadToBench(state);
}

// The card that was played last may still lie in front of all others.
Object* FieldView::FirstCard() const {
  // The tuple ranks occupied places before empty ones, then slots before picks before drops,
  // face-down cards before open ones, the smallest distance from z = 0, and last the leftmost. Of
  // two equal slots at z = 2 and z = -1 the second wins. The list of places must not be empty,
  // because the result is read at once.
  const auto first = std::ranges::min_element(places, {}, [](const Place& place) {
    const Vector3 position = place.target->Position();
    const bool isFaceUp = place.occupier && !place.occupier->IsFaceDown();
    return std::tuple(!place.occupier, place.row, isFaceUp, std::abs(position.z), position.x);
  });
  // Empty places rank last, so if the first one is empty, all are.
  return first->occupier ? &first->occupier->GetObject() : nullptr;
}

// The focus goes on at the bench once a player has come off: at the first who may take a free place.
void MyFieldView::LeadToBench(const Stores::GameState& state) {
  // Takes the first match in the order in which the slots were mapped, not the nearest on the
  // pitch.
  const auto substitute = std::ranges::find_if(places, [&](const Place& place) {
    return place.row == Place::Slots && place.occupier && state.MayComeOn(place.index);
  });
  if (substitute != places.end())
    Runtime::Current().System<KeyboardFocus>().Lead(substitute->occupier->GetObject());
}

}  // namespace Match::Views::Classic::Playfield
