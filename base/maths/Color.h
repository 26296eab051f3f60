#pragma once

#include <cstdint>

// A colour in float, 0 to 1 for each channel. Keep every step in float: in double a colour drifts by one on
// each way to 8 bits and back.
struct Color {
  float r = 0, g = 0, b = 0, a = 1;

  static constexpr Color FromBytes(int r, int g, int b, int a = 255) {
    return {static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255,
            static_cast<float>(a) / 255};
  }
  static constexpr Color FromRgb(std::uint32_t rgb) {  // 0xRRGGBB
    return FromBytes((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255);
  }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

  constexpr Color operator+(const Color& c) const { return {r + c.r, g + c.g, b + c.b, a + c.a}; }
  constexpr Color operator-(const Color& c) const { return {r - c.r, g - c.g, b - c.b, a - c.a}; }
  constexpr Color operator*(const Color& c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
  constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
  constexpr bool operator==(const Color&) const = default;

  static const Color White, Black, Clear;
};
inline constexpr Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Clear{0, 0, 0, 0};
