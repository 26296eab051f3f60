#pragma once

#include "base/Vector.h"

// A rotation. Angles are in degrees, positive counter-clockwise about z. A direction without length gives
// no rotation instead of a NaN.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static Quaternion About(const Vector3& axis, float degrees);
  static Quaternion FromEuler(const Vector3& degrees);  // about z first, then x, then y
  static Quaternion FromTo(const Vector3& from, const Vector3& to);

  Vector3 Euler() const;  // each angle from 0 to below 360
  constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion operator*(const Quaternion& first) const;  // `first`, then this
  Vector3 operator*(const Vector3& vector) const;
  constexpr bool operator==(const Quaternion&) const = default;
};

constexpr float Dot(const Quaternion& a, const Quaternion& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
float AngleBetween(const Quaternion& a, const Quaternion& b);  // in degrees, at most 180

// The spherical blend, the shortest way; the unclamped one goes on beyond both ends.
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share);
Quaternion SlerpUnclamped(const Quaternion& from, const Quaternion& to, float share);
