#pragma once

#include <concepts>
#include <type_traits>
#include <vector>

// `List::ForEach` and `List::ConvertAll` for arrays that come from a payload or have a fixed size.

template <class Array, class Action>
void ForEach(const Array& array, Action&& action) {  // action(element) or action(element, index)
  int index = 0;
  for (const auto& element : array) {
    if constexpr (std::invocable<Action&, decltype(element), int>) {
      action(element, index++);
    } else {
      action(element);
    }
  }
}

template <class Array, class Converter>
auto ConvertAll(const Array& array, Converter&& converter) {
  std::vector<std::decay_t<std::invoke_result_t<Converter&, decltype(*std::begin(array))>>> converted;
  converted.reserve(std::size(array));
  for (const auto& element : array) converted.push_back(converter(element));
  return converted;
}
