/*
 * Stateless conversions between colours, 0xRRGGBB numbers and their text, along with a tolerant
 * comparison.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/Color.h"

namespace Qel::UI {

class ColorHelper {
 public:
  // Channels from 0 to 255.
  static Color RgbColor(float r, float g, float b, float a = 255) {
    // Alpha is scaled like the other channels, so half transparent is about 128 here, whereas
    // `SetAlpha` passes its value on unscaled.
    return {r / 255, g / 255, b / 255, a / 255};
  }
  static Color HexColor(std::uint32_t rgb);  // 0xRRGGBB
  // Leaves alpha out.
  static std::uint32_t Hex(const Color& color);
  static std::string EncodeAsHex(const Color& color);  // "RRGGBB"
  static Color DecodeFromHex(std::string_view text);   // throws `std::invalid_argument`
  static bool Approximatly(const Color& a, const Color& b);
  static Color SetAlpha(const Color& color, float alpha) { return color.WithAlpha(alpha); }
};

}  // namespace Qel::UI
