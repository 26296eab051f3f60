/*
 * Builds album entries for tests that rewrite a server answer; fields left out take fixed default
 * values.
 */
#pragma once

#include "base/Value.h"

namespace VirtualBinder::Api::Factories::BinderItem {

// A test names only the leading fields it cares about: Generate(99999) changes the card and keeps
// one copy that can't be burned, with its reason.
struct Defaults {
  static constexpr int CardId = 2, OwnedAmount = 1, BurnValue = 200;
  static constexpr bool Burnable = false;
  static constexpr const char* UnburnableReason = "some reason";
};

// A slot's content as the server would send it.
inline ValueDictionary Generate(int cardId = Defaults::CardId, int ownedAmount = Defaults::OwnedAmount,
                                bool burnable = Defaults::Burnable, int burnValue = Defaults::BurnValue,
                                const std::string& unburnableReason = Defaults::UnburnableReason) {
  return {{"card_id", cardId},
          {"owned_amount", ownedAmount},
          {"burnable", burnable},
          {"burn_value", burnValue},
          {"unburnable_reason", unburnableReason}};
}

}  // namespace VirtualBinder::Api::Factories::BinderItem
