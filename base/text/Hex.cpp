/*
 * Writes each byte as two digits, high half first, from a table that sets the letter case.
 */
#include "base/text/Hex.h"

namespace {

std::string Write(std::string_view bytes, const char* digits) {
  std::string text;
  text.reserve(2 * bytes.size());
  for (const char c : bytes) {
    // A plain char may be negative and would then index outside the table.
    const auto byte = static_cast<unsigned char>(c);
    text += {digits[byte >> 4], digits[byte & 15]};
  }
  return text;
}

}  // namespace

std::string Hex(std::string_view bytes) { return Write(bytes, "0123456789abcdef"); }
std::string UpperHex(std::string_view bytes) { return Write(bytes, "0123456789ABCDEF"); }
