/*
 * Works out how a side's cards and slots are shown from the steps under way, and answers questions
 * about slots, substitutes and add-ons. The steps are plain fields that others set. The display
 * states follow them only when UpdateStates or one of its halves is called, so a changed step
 * needs such a call afterwards. Cards are held by shared pointers, so a state written here is seen
 * by all that hold the card.
 */
#include "match/stores/GameState.h"

namespace Match::Stores {

using Core::Models::PositionType;

// Goes by the order of Availables: with two required types still open, the earlier one is named.
std::string AddonsInfo::NotFulfilledType() const {
  for (const AvailableInfo& available : Availables)
    if (available.Required && !available.Chosen) return available.Type;
  return "";
}

const AvailableInfo* AddonsInfo::GetAvailable(std::string_view type) const {
  for (const AvailableInfo& available : Availables)
    if (available.Type == type) return &available;
  return nullptr;
}

AvailableInfo* AddonsInfo::GetAvailable(std::string_view type) {
  // The cast takes away only the const that as_const has just added, so the search is written
  // once.
  return const_cast<AvailableInfo*>(std::as_const(*this).GetAvailable(type));
}

AddonCardInfoPtr AddonsInfo::GetAddon(std::string_view type) const {
  const AvailableInfo* available = GetAvailable(type);
  return available ? available->Chosen : nullptr;
}

void AddonsInfo::BrowseTo(std::string type, int index) {
  const AvailableInfo* available = GetAvailable(type);
  if (!available) return;
  const int count = available->PossibleCards.Count();
  // Index 0 passes even when there are no cards, which gives an empty first page. With 9 cards and
  // 4 to a page, index 8 has a page before it and none after, as 8 + 4 is not below 9, and index 9
  // is refused.
  if (index < 0 || (index > 0 && index >= count)) return;
  Browse = {std::move(type), index, index > 0, index + BrowseInfo::PerPage < count};
}

GameState::GameState() {
  for (int number = 0; number < SlotCount; ++number) Slots[number].SlotNumber = number;
}

SlotInfo GameState::GetSlot(int number) const {
  // The slot is a copy, but its card is still the one in the state.
  return number >= 0 && number < SlotCount ? Slots[number] : SlotInfo{number};
}

CardInfoPtr GameState::SetSlot(int number, CardInfoPtr card) {
  if (number < 0 || number >= SlotCount) return nullptr;
  // The whole slot is replaced, so its display state falls back to Passive until the next update.
  return std::exchange(Slots[number], {number, std::move(card)}).Card;
}

void GameState::UpdateCardStates() {
  for (SlotInfo& slot : Slots)
    if (slot.Card) slot.Card->State = BuildCardState(slot);
}

void GameState::UpdateSlotStates() {
  for (SlotInfo& slot : Slots) slot.State = BuildSlotState(slot);
}

void GameState::UpdateStates() {
  UpdateCardStates();
  UpdateSlotStates();
}

CardState GameState::BuildCardState(const SlotInfo& slot) const {
  if (IsMe) {
    // This check comes before the one for PickAod: while one of these steps runs the cards stay
    // Active, even if PickAod.IsPicking is set as well.
    if (PickCard.IsPicking || PickPenaltyShooter.IsPicking || Substitute.IsRunning())
      return CardState::Active;
    return PickAod.IsPicking ? CardState::Hide : CardState::Passive;
  }
  // An open one needs no scout, unless the server asks for one although all are open.
  const auto isFaceDown = [](const SlotInfo& other) { return other.Card && !other.Card->CardId; };
  if (PickOpponentCard.IsPicking && (isFaceDown(slot) || !FindSlot(isFaceDown))) return CardState::Selectable;
  return Player.HoveredSlot == slot.SlotNumber ? CardState::Hovered : CardState::Passive;
}

SlotState GameState::BuildSlotState(const SlotInfo& slot) const {
  if (!IsMe || !PickCard.CanSubstitute || !Substitute.IsPickingTo()) return SlotState::Passive;
  return MayComeOn(Substitute.PickedInSlotNumber, slot) ? SlotState::Active : SlotState::Passive;
}

bool GameState::MayComeOn(int from, const SlotInfo& slot) const {
  // The slot of the player who goes off counts as free, although his card may still lie there.
  if (slot.Card && slot.SlotNumber != Substitute.PickedOutSlotNumber) return false;
  // A number that doesn't exist yields an empty slot here, so the answer becomes false.
  const SlotInfo in = GetSlot(from);
  return in.Card && PositionType::FromSlotNumber(from) == PositionType::SUBSITUTION &&
         in.Card->CanPosition(PositionType::FromSlotNumber(slot.SlotNumber));
}

bool GameState::MayComeOn(int from) const {
  return std::ranges::any_of(Slots, [&](const SlotInfo& slot) { return MayComeOn(from, slot); });
}

}  // namespace Match::Stores
