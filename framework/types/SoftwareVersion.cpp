/*
 * Parses dotted version texts and writes them back.
 */
#include "framework/types/SoftwareVersion.h"

#include <charconv>
#include <stdexcept>

#include "base/text/ToText.h"

namespace Qel::Types {

SoftwareVersion::SoftwareVersion(std::string_view text) {
  const char* at = text.data();
  const char* end = at + text.size();
  // "9.1" returns after its second number. "9", "9.1." and a fifth number end at the throw, as do
  // blanks, negative and overflowing numbers. The loop's own step skips the dot.
  for (std::size_t count = 0; count < numbers.size(); ++at) {
    const auto [stop, error] = std::from_chars(at, end, numbers[count]);
    if (error != std::errc() || numbers[count] < 0) break;
    at = stop;
    if (++count >= 2 && at == end) return;
    if (at == end || *at != '.') break;
  }
  throw std::invalid_argument("This is no version: " + std::string(text));
}

std::string SoftwareVersion::ToString() const {
  std::string text = ToText(numbers[0]);
  // Stops at the first number that wasn't given, so "9.1" comes back as "9.1".
  for (std::size_t i = 1; i < numbers.size() && numbers[i] >= 0; ++i) text += "." + ToText(numbers[i]);
  return text;
}

}  // namespace Qel::Types
