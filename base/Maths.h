#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

inline constexpr float Pi = 3.14159265f;
inline constexpr float ToRadians = Pi / 180;
inline constexpr float ToDegrees = 180 / Pi;

constexpr float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

// The blend of two numbers, vectors or colours; `LerpUnclamped` goes on beyond both ends.
template <class T>
constexpr T LerpUnclamped(const T& from, const T& to, float share) {
  return from + (to - from) * share;
}
template <class T>
constexpr T Lerp(const T& from, const T& to, float share) {
  return LerpUnclamped(from, to, Clamp01(share));
}

inline int RoundHalfEven(float value) { return static_cast<int>(std::nearbyint(value)); }

inline bool Approximately(float one, float two) {
  return std::abs(two - one) < std::max(1e-6f * std::max(std::abs(one), std::abs(two)),
                                        8 * std::numeric_limits<float>::denorm_min());
}

// The angle's value from 0 to below 360.
inline float WrapAngle(float degrees) {
  float wrapped = std::fmod(degrees, 360.0f);
  if (wrapped < 0) wrapped += 360;
  return wrapped >= 360 ? 0 : wrapped;  // a tiny negative angle rounds up to 360
}
