#pragma once

#include <optional>
#include <string>
#include <string_view>

// Red, green, blue and opacity, each 0 to 1. All calculations stay in `float`: with `double`, converting to
// eight bits and back would shift a channel by one.
struct Color {
  float r = 0, g = 0, b = 0, a = 1;

  bool operator==(const Color&) const = default;
  Color operator*(const Color& other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
  Color operator+(const Color& other) const { return {r + other.r, g + other.g, b + other.b, a + other.a}; }
  Color operator-(const Color& other) const { return {r - other.r, g - other.g, b - other.b, a - other.a}; }
  Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

  // "#RRGGBB" or "#RRGGBBAA"; none for everything else.
  static std::optional<Color> Parse(std::string_view text);
  std::string Hex() const;  // "#RRGGBB", or "#RRGGBBAA" when the colour isn't opaque

  static const Color White, Black, Clear;
};

inline const Color Color::White{1, 1, 1, 1};
inline const Color Color::Black{0, 0, 0, 1};
inline const Color Color::Clear{0, 0, 0, 0};
