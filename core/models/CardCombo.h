#pragma once

#include <functional>
#include <string>

#include "core/models/CardValues.h"

namespace Core::Models {

// What a card gains when it is played together with another one.
struct CardCombo {
  int combo_player_id = 0;  // the partner's card id
  CardValues bonus;
  std::string type;  // a `CardComboType`

  bool operator==(const CardCombo&) const = default;
};

// What real matches have made of a player card's values.
struct CardRealData {
  CardValues change;
  CardValues dsa;

  bool operator==(const CardRealData&) const = default;
};

}  // namespace Core::Models

template <>
struct std::hash<Core::Models::CardCombo> {
  std::size_t operator()(const Core::Models::CardCombo& combo) const noexcept {
    return std::hash<Core::Models::CardValues>()(combo.bonus) * 31 +
           static_cast<std::size_t>(combo.combo_player_id);
  }
};
