#pragma once

#include <string_view>

#include "core/Colors.h"

namespace Core::Services::UI {

struct ColorHelper {
  // The colour of the values "D", "A" and "G"; any other letter has the colour of the total.
  static constexpr Color ColorForCardValueType(std::string_view letter) {
    using Type = Colors::CardValueType;
    return letter == "D"   ? Type::Defense
           : letter == "A" ? Type::Attack
           : letter == "G" ? Type::GameControl
                           : Type::TotalSum;
  }
};

}  // namespace Core::Services::UI
