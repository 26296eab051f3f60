#pragma once

#include <string>

#include "base/collections/List.h"

namespace Qel::Types {

// The whole numbers from `Minimum` to `Maximum`, both included. With the maximum below the minimum it holds none and
// isn't valid. `Range::Empty` holds none either and equals only itself.
class Range {
 public:
  static const Range Empty;

  int Minimum = -1;
  int Maximum = -1;

  constexpr Range(int minimum, int maximum) : Minimum(minimum), Maximum(maximum) {}

  constexpr bool IsEmpty() const { return empty; }
  constexpr bool IsValid() const { return !empty && Maximum >= Minimum; }
  constexpr int Size() const { return IsValid() ? Maximum - Minimum + 1 : 0; }
  constexpr bool ContainsValue(int value) const { return !empty && Minimum <= value && value <= Maximum; }
  constexpr bool ContainsRange(const Range& other) const {
    return IsValid() && other.IsValid() && Minimum <= other.Minimum && other.Maximum <= Maximum;
  }
  constexpr bool IsInsideRange(const Range& other) const { return other.ContainsRange(*this); }
  constexpr bool operator==(const Range&) const = default;

  template <class Action>
  void ForEach(Action&& action) const {
    for (int left = Size(), value = Minimum; left > 0; --left) action(value++);
  }
  List<int> AsList() const;
  std::string ToString() const;  // "[3 - 7]"

 private:
  constexpr Range() : empty(true) {}
  bool empty = false;
};

inline constexpr Range Range::Empty;

}  // namespace Qel::Types
