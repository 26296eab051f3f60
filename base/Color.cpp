#include "base/Color.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdint>
#include <cstdio>

std::optional<Color> Color::Parse(std::string_view text) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
  std::uint32_t bits = 0;
  const char* end = text.data() + text.size();
  if (std::from_chars(text.data() + 1, end, bits, 16).ptr != end) return {};
  if (text.size() == 7) bits = bits << 8 | 0xFF;
  auto channel = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255.0f; };
  return Color{channel(24), channel(16), channel(8), channel(0)};
}

std::string Color::Hex() const {
  auto byte = [](float value) {
    return static_cast<unsigned>(std::nearbyint(std::clamp(value, 0.0f, 1.0f) * 255.0f));
  };
  char text[10];
  std::snprintf(text, sizeof text, a < 1 ? "#%02X%02X%02X%02X" : "#%02X%02X%02X", byte(r), byte(g), byte(b),
                byte(a));
  return text;
}
