/*
 * Converts colours to and from 24-bit numbers and hexadecimal text, and compares them with a
 * tolerance. Text goes through the number in both directions; alpha is lost on the way out and
 * comes back as opaque.
 */
#include "framework/ui/ColorHelper.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace Qel::UI {

Color ColorHelper::HexColor(std::uint32_t rgb) {
  const auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xFF); };
  return RgbColor(channel(16), channel(8), channel(0));
}

// All in float: a channel that came from eight bits gives exactly the same number again.
std::uint32_t ColorHelper::Hex(const Color& color) {
  // Rounds up, so 0.5 gives 127.5 and then 128. Channels should lie between 0 and 1, since the
  // mask wraps larger results instead of clamping them.
  const auto byte = [](float value) { return static_cast<std::uint32_t>(std::ceil(value * 255.0f)) & 0xFF; };
  return byte(color.r) << 16 | byte(color.g) << 8 | byte(color.b);
}

std::string ColorHelper::EncodeAsHex(const Color& color) {
  // Six digits and the terminator; `Hex` fills at most 24 bits, so the text always fits.
  char text[7];
  std::snprintf(text, sizeof text, "%06X", Hex(color));
  return text;
}

Color ColorHelper::DecodeFromHex(std::string_view text) {
  constexpr std::string_view Blanks = " \t\r\n";
  // For text of blanks only the search gives `npos`; the minimum turns that into removing
  // everything, and the parser then rejects the empty rest.
  text.remove_prefix(std::min(text.find_first_not_of(Blanks), text.size()));
  text = text.substr(0, text.find_last_not_of(Blanks) + 1);
  std::uint32_t number = 0;
  const char* const end = text.data() + text.size();
  const auto [read, error] = std::from_chars(text.data(), end, number, 16);
  // Refuses leftovers too, such as the "x" of "0xFF". Fewer than six digits are accepted: "FF" is
  // 0x0000FF.
  if (error != std::errc() || read != end)
    throw std::invalid_argument("\"" + std::string(text) + "\" is no hexadecimal colour.");
  return HexColor(number);
}

bool ColorHelper::Approximatly(const Color& a, const Color& b) {
  const auto squared = [](float difference) { return difference * difference; };
  // Compares the squared distance over all four channels: a single one off by 0.05 gives 0.0025
  // and passes, by 0.2 gives 0.04 and doesn't.
  return squared(a.r - b.r) + squared(a.g - b.g) + squared(a.b - b.b) + squared(a.a - b.a) < 0.01f;
}

}  // namespace Qel::UI
