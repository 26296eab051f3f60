#pragma once

#include <optional>
#include <string>
#include <variant>

#include "core/models/CardValues.h"

// Everything that can happen to a store: `store->Dispatch(Actions::Game::FocusCard{7});`
namespace Match::Actions::Game {

// clang-format off
struct Noop {};

// From the match's runtime.
struct GameControllerStateChange {};
struct PlayerChange { std::string Uid; std::optional<int> HoveredSlot; };
struct PreviewPickEffect { Core::Models::CardValues EstimatedEffect; };

// A card on the pitch is pressed, dragged, held over a zone, and let go: nowhere, on the pick zone, the drop zone, a
// slot.
struct FocusCard { int SlotNumber; };
struct FollowCard { int SlotNumber; };
struct SnapCard { int OwnerSlotNumber; int SnapSlotNumber = -1; };
struct ReturnCard { int SlotNumber; };
struct PickCard { int SlotNumber; };
struct DropCard { int SlotNumber; };
struct PlaceCard { int FromSlotNumber; int ToSlotNumber; };
struct AbortPickSubstitute {};
struct SelectCard { int SlotNumber; };  // of the opponent

// The letter and its add-ons.
struct PickCardValueType { std::string CardValueType; };
struct AbortPickCardValueType {};
struct SelectAvailableAddonsCurrentType { std::string Type; };
struct SelectAvailableAddonsNextPage {};
struct SelectAvailableAddonsPrevPage {};
struct FocusAvailableAddon { int AddonId; };
struct FollowAvailableAddon { int AddonId; };
struct SnapAvailableAddon { int AddonId; };
struct ReturnAvailableAddon { int AddonId; };
struct DropAvailableAddon { int AddonId; };
struct RemoveUsedAddon { std::string Type; int AddonId; };
// clang-format on

using GameAction =
    std::variant<Noop, GameControllerStateChange, PlayerChange, PreviewPickEffect, FocusCard, FollowCard,
                 SnapCard, ReturnCard, PickCard, DropCard, PlaceCard, AbortPickSubstitute, SelectCard,
                 PickCardValueType, AbortPickCardValueType, SelectAvailableAddonsCurrentType,
                 SelectAvailableAddonsNextPage, SelectAvailableAddonsPrevPage, FocusAvailableAddon,
                 FollowAvailableAddon, SnapAvailableAddon, ReturnAvailableAddon, DropAvailableAddon,
                 RemoveUsedAddon>;

}  // namespace Match::Actions::Game
