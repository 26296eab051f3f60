#pragma once

#include "base/Color.h"

// The fixed colours in which card values and the cells of a goal are drawn.
struct Colors {
  struct CardValueType {
    static constexpr Color Defense{255 / 255.0f, 0 / 255.0f, 27 / 255.0f};
    static constexpr Color Attack{20 / 255.0f, 193 / 255.0f, 86 / 255.0f};
    static constexpr Color GameControl{55 / 255.0f, 171 / 255.0f, 253 / 255.0f};
    static constexpr Color TotalSum{132 / 255.0f, 132 / 255.0f, 132 / 255.0f};
  };
  struct GoalMatrix {
    static constexpr Color EmptyColor{150 / 255.0f, 180 / 255.0f, 200 / 255.0f};
    static constexpr Color StrikeColor{0 / 255.0f, 160 / 255.0f, 80 / 255.0f};
    static constexpr Color SaveColor{240 / 255.0f, 30 / 255.0f, 40 / 255.0f};
  };
};
