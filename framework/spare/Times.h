#pragma once

#include <concepts>

namespace Qel::Types {

// Calls the action `count` times, with 0 to count - 1 if it takes a number.
template <std::integral Count, class Action>
void Times(Count count, Action&& action) {
  for (Count i = 0; i < count; ++i) {
    if constexpr (std::invocable<Action&, Count>) {
      action(i);
    } else {
      action();
    }
  }
}

}  // namespace Qel::Types
