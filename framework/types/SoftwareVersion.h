#pragma once

#include <array>
#include <compare>
#include <string>
#include <string_view>

namespace Qel::Types {

// A comparable version of two to four numbers: "9.1.1". A number that the text doesn't give counts as -1, below every
// given one.
class SoftwareVersion {
 public:
  SoftwareVersion(std::string_view text);  // throws for anything else
  SoftwareVersion(const char* text) : SoftwareVersion(std::string_view(text)) {}

  int Major() const { return numbers[0]; }
  int Minor() const { return numbers[1]; }
  int Patch() const { return numbers[2]; }
  auto operator<=>(const SoftwareVersion&) const = default;
  std::string ToString() const;

 private:
  std::array<int, 4> numbers{-1, -1, -1, -1};
};

}  // namespace Qel::Types
