/*
 * Lists or prints a range; inverted bounds such as 5 to 3 give no values but still print as "[5 -
 * 3]".
 */
#include "framework/types/Range.h"

namespace Qel::Types {

List<int> Range::AsList() const {
  List<int> values;
  ForEach([&](int value) { values.Add(value); });
  return values;
}

std::string Range::ToString() const {
  return empty ? "[]" : "[" + ToText(Minimum) + " - " + ToText(Maximum) + "]";
}

}  // namespace Qel::Types
