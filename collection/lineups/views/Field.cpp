/*
 * Draws the pitch with its slots and cards, and turns picks into new slot lists. Selecting a slot
 * raises SelectSignal, FieldView opens the picker, and AssignPick sends out a changed copy of the
 * slots. FieldView's own `slots` follow later, when the line-up reports the change and
 * FieldMediator calls UpdateEditLineup.
 */
#include "collection/lineups/views/Field.h"

#include <algorithm>

#include "framework/ui/UIHelper.h"

namespace Lineups::Views::Edit {

using Models::NoCard;

void SlotView::PostConstruct() {
  ui->PositionLabel->SetText(Localizer->PlayerPosition(Slot().PositionType));
  // A card that is held shows its details instead.
  UIHelper::DetectExplore(GetObject(), {}, {lifetime, [this] {
                                              if (CurrentCard()) SelectSignal.Dispatch();
                                            }});
}

// Index and position are read from the marker on the same object, so the view needs no copy of
// them.
Core::Models::Slot SlotView::Slot() const {
  const auto& marker = *Get<SlotBehaviour>();
  return {marker.Index(), marker.PositionType()};
}

void SlotView::SetCard(const CardPointer& card, Shared::Views::Combos combos) {
  auto& overlay = *ui->OverlayHolder;
  overlay.Reset();
  overlay.Card = card;
  overlay.CombosWithAvailability = std::move(combos);
  overlay.SlotForBonus = Slot().Index;
  ui->PlusIconHolder->GetObject().SetActive(!card);
  ShowChangeIcon(false);
  ui->AnimatedIcon->AnimationTarget = (card ? ui->ChangeIconHolder : ui->PlusIconHolder).Get();
}

void SlotView::OnPointerClick(const PointerEvent&) {
  // A filled slot is selected by the handler set in PostConstruct, so a click must not raise the
  // signal here too.
  if (CurrentCard()) return;
  Sound->Effect().Play(Utils::Sound::Effect::Click);
  SelectSignal.Dispatch();
}

void CardView::PostConstruct() { cardView = ui->Card->AddView<Shared::Views::Card3D::Card3DView>(); }

// The card is an object apart from the slot and copies its place, so a kept view moves along when
// its card changes slots.
void CardView::Show(const CardPointer& card, const SlotView& slot) {
  cardView->Render(card, CardBoostResolver->ResolveCardBoost("", card.get()).get());
  const Transform& place = slot.GetTransform();
  GetTransform().SetPosition(place.Position());
  GetTransform().SetRotation(place.Rotation());
  GetTransform().SetLocalScale(place.LocalScale());
}

void FieldView::UpdateEditLineupAndRefreshChoosableCards(const EditLineup& lineup) {
  // Cards in the slots join the available ones, so a card taken off the pitch can be picked again.
  // This must precede UpdateEditLineup, which works out the combos from the list.
  chooseableCards = Collection::KnownCards(*CardRepository, lineup.slots());
  chooseableCards.AddRange(Collection::KnownCards(*CardRepository, lineup.available_player_cards()));
  UpdateEditLineup(lineup);
}

void FieldView::UpdateEditLineup(const EditLineup& lineup) {
  if (slotViews.empty()) MakeSlotViews();
  slots = lineup.slots();
  // Pads a short list with NoCard, so that each marker finds an entry; a marker index outside
  // NumberOfSlots makes at() throw.
  slots.resize(AppConfig::Lineup::NumberOfSlots, NoCard);
  const auto isChooseable = [this](int id) {
    return std::ranges::any_of(chooseableCards, [id](const auto& card) { return card->id() == id; });
  };

  // A card that stays on the pitch keeps its view, and with it its picture.
  auto former = std::exchange(cardViews, {});
  // If cards 5 and 9 stood here and now 9 and 12 do, 9 is extracted and moved, 12 gets a copy of
  // the prefab, and 5 remains in former to be destroyed. Views are keyed by card id, which relies
  // on an id standing in one slot at most.
  for (const auto& [index, slot] : slotViews) {
    const CardPointer card = CardRepository->Get(slots.at(index));
    slot->SetCard(card, card ? Shared::Views::CombosOf(*card, isChooseable) : Shared::Views::Combos());
    if (!card) continue;
    const auto kept = former.extract(card->id());
    const Ref<CardView> view =
        kept ? kept.mapped() : Template::Copy(ui->CardPrefab, &*ui->CardHolder).Add<CardView>();
    view->Show(card, *slot);
    cardViews.emplace(card->id(), view);
  }
  for (const auto& [id, view] : former) view->GetObject().Destroy();
}

// Runs on the first update. The markers under the holder determine the slots, and each needs an
// Index of its own as its key.
void FieldView::MakeSlotViews() {
  ui->SlotHolder->SetActive(true);
  for (SlotBehaviour* marker : ui->SlotHolder->GetAllInChildren<SlotBehaviour>()) {
    SlotView* slot = marker->GetObject().Add<SlotView>();
    slot->SelectSignal.AddListener(lifetime, [this, slot] { OnSlotSelect(*slot); });
    slotViews[marker->Index()] = slot;
  }
}

void FieldView::OnSlotSelect(const SlotView& view) {
  const Core::Models::Slot slot = view.Slot();
  const auto answer =
      cardPicker.Answer([this, slot](const CardPointer& card) { AssignPick(slot.Index, card); });
  cardPicker.Show({slot, chooseableCards, List<int>(slots.begin(), slots.end()), answer, true, true,
                   Localizer->PlayerPosition(slot.PositionType)},
                  view.CurrentCard());
}

// A card from another slot moves here, and the one that stood here leaves the pitch.
void FieldView::AssignPick(int slot, const CardPointer& card) {
  // Clearing comes before placing, or the new entry would be wiped as well. With {5, 9, -1},
  // picking 9 for slot 0 gives {5, -1, -1}, then {9, -1, -1}. An answer without a card empties the
  // slot.
  Models::Slots changed = slots;
  if (card) std::ranges::replace(changed, card->id(), NoCard);
  changed[slot] = card ? card->id() : NoCard;
  Signals->SlotsChange.Dispatch(changed);
}

void FieldMediator::LineupReady() {
  lineupListeners.Register(*lineup, [this](const Qel::Models::ChangedAttributes& changed) {
    if (!changed.Has("slots")) return;
    // An autocomplete reply can bring slots and available cards together; a pick changes the slots
    // alone, and the list of choosable cards stays.
    if (changed.Has("available_player_cards")) return View->UpdateEditLineupAndRefreshChoosableCards(*lineup);
    View->UpdateEditLineup(*lineup);
  });
  // The listener waits for the next change, so the first drawing is done here.
  View->UpdateEditLineupAndRefreshChoosableCards(*lineup);
}

}  // namespace Lineups::Views::Edit
