#pragma once

#include "match/stores/GameState.h"

// Questions about the card in the player's hand.
namespace Match::Views::Classic::Helpers::CardsState {

// The slot of the card in the hand, or none while it is snapped to a zone.
inline const Stores::SlotInfo* FocusedOrFollowingSlot(const Stores::GameState& state) {
  using enum Stores::CardState;
  return state.FindSlot([](const Stores::SlotInfo& slot) {
    return slot.Card && (slot.Card->State == Focused || slot.Card->State == Following);
  });
}

// The same, with a snapped card included.
inline const Stores::SlotInfo* HeldSlot(const Stores::GameState& state) {
  using enum Stores::CardState;
  return state.FindSlot([](const Stores::SlotInfo& slot) {
    return slot.Card &&
           (slot.Card->State == Focused || slot.Card->State == Following || slot.Card->State == Snapped);
  });
}

inline bool IsActiveSlot(const Stores::SlotInfo* slot) {  // not the bench
  using Core::Models::PositionType;
  return slot && PositionType::FromSlotNumber(slot->SlotNumber) != PositionType::SUBSITUTION;
}

inline bool IsPenaltyShooterSlot(const Stores::SlotInfo* slot) {  // nor the goal
  using Core::Models::PositionType;
  return IsActiveSlot(slot) && PositionType::FromSlotNumber(slot->SlotNumber) != PositionType::GOAL;
}

inline bool CardIsFocusedOrFollowing(const Stores::GameState& state) { return FocusedOrFollowingSlot(state); }
inline bool CardFromActiveSlotIsFocusedOrFollowing(const Stores::GameState& state) {
  return IsActiveSlot(FocusedOrFollowingSlot(state));
}
inline bool CardFromPenaltyShooterSlotIsFocusedOrFollowing(const Stores::GameState& state) {
  return IsPenaltyShooterSlot(FocusedOrFollowingSlot(state));
}

}  // namespace Match::Views::Classic::Helpers::CardsState
