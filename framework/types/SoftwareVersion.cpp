#include "framework/types/SoftwareVersion.h"

#include <charconv>
#include <stdexcept>

#include "base/text/ToText.h"

namespace Qel::Types {

SoftwareVersion::SoftwareVersion(std::string_view text) {
  const char* at = text.data();
  const char* end = at + text.size();
  std::size_t count = 0;
  while (count < numbers.size()) {
    const auto [stop, error] = std::from_chars(at, end, numbers[count]);
    if (error != std::errc() || numbers[count] < 0) break;
    ++count;
    at = stop;
    if (at == end || *at != '.') break;
    if (count < numbers.size()) ++at;
  }
  if (at != end || count < 2) throw std::invalid_argument("This is no version: " + std::string(text));
}

std::string SoftwareVersion::ToString() const {
  std::string text = ToText(numbers[0]);
  for (std::size_t i = 1; i < numbers.size() && numbers[i] >= 0; ++i) text += "." + ToText(numbers[i]);
  return text;
}

}  // namespace Qel::Types
