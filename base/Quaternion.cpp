/*
 * Builds rotations from an axis, three angles or two directions, then joins, blends and applies
 * them. The methods rest on unit length: `About` gets it from a unit axis, `Unit` restores it
 * after sums, and turning a vector relies on it. A quaternion and its negative are the same
 * rotation, so comparing and blending allow for the sign.
 */
#include "base/Quaternion.h"

#include "base/Maths.h"

namespace {

Quaternion Unit(const Quaternion& q) {
  const float length = std::sqrt(Dot(q, q));
  return length > 0 ? Quaternion{q.x / length, q.y / length, q.z / length, q.w / length} : Quaternion{};
}

// The result need not have length 1, as `About` normalizes it. A direction along y has no cross
// product with `Up`, hence the fallback.
Vector3 AnyPerpendicular(const Vector3& direction) {
  const Vector3 across = Cross(direction, Vector3::Up);
  return across.Length() > 1e-6f ? across : Vector3::Right;
}

}  // namespace

Quaternion Quaternion::About(const Vector3& axis, float degrees) {
  const Vector3 unit = Normalized(axis);
  if (unit == Vector3()) return {};
  const float half = degrees * ToRadians / 2;
  // 90 degrees about z gives the sine and cosine of 45: {0, 0, 0.707, 0.707}.
  const Vector3 scaled = unit * std::sin(half);
  return {scaled.x, scaled.y, scaled.z, std::cos(half)};
}

Quaternion Quaternion::FromEuler(const Vector3& degrees) {
  // The rightmost factor turns first. `Euler` takes the angles apart in this same order, so the
  // two must change together.
  return About({0, 1, 0}, degrees.y) * About({1, 0, 0}, degrees.x) * About({0, 0, 1}, degrees.z);
}

Quaternion Quaternion::FromTo(const Vector3& from, const Vector3& to) {
  const Vector3 a = Normalized(from);
  const Vector3 b = Normalized(to);
  if (a == Vector3() || b == Vector3()) return {};
  const float cosine = Dot(a, b);
  // For opposite directions the cross product and 1 + cosine both vanish, which leaves no axis to
  // normalize.
  if (cosine < -0.999999f) return About(AnyPerpendicular(a), 180);
  const Vector3 axis = Cross(a, b);
  // Normalizing halves the angle without trigonometry: from x to y, {0, 0, 1, 1} becomes {0, 0,
  // 0.707, 0.707}, a quarter turn.
  return Unit({axis.x, axis.y, axis.z, 1 + cosine});
}

Vector3 Quaternion::Euler() const {
  const Vector3 right = *this * Vector3::Right;
  const Vector3 up = *this * Vector3::Up;
  const Vector3 forward = *this * Vector3::Forward;
  const float level = std::hypot(forward.x, forward.z);
  Vector3 angles{std::atan2(-forward.y, level), 0, 0};
  if (level > 1e-5f) {
    angles.y = std::atan2(forward.x, forward.z);
    // Both hold the cosine of the x angle as a factor, which cancels out unless it is near 0.
    angles.z = std::atan2(right.y, up.y);
  } else {  // looking straight up or down, y and z turn about the same axis
    angles.y = std::atan2(-right.z, right.x);
  }
  return {WrapAngle(angles.x * ToDegrees), WrapAngle(angles.y * ToDegrees), WrapAngle(angles.z * ToDegrees)};
}

Quaternion Quaternion::operator*(const Quaternion& q) const {
  return {w * q.x + x * q.w + y * q.z - z * q.y, w * q.y + y * q.w + z * q.x - x * q.z,
          w * q.z + z * q.w + x * q.y - y * q.x, w * q.w - x * q.x - y * q.y - z * q.z};
}

Vector3 Quaternion::operator*(const Vector3& vector) const {
  const Vector3 axis{x, y, z};
  const Vector3 twice = Cross(axis, vector) * 2;
  return vector + twice * w + Cross(axis, twice);
}

float AngleBetween(const Quaternion& a, const Quaternion& b) {
  // The cutoff below turns angles under about 0.16 degrees into 0.
  const float likeness = std::abs(Dot(a, b));
  // So close to 1 it is the rounding that would be measured.
  return likeness > 0.999999f ? 0 : 2 * std::acos(likeness) * ToDegrees;
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share) {
  return SlerpUnclamped(from, to, Clamp01(share));
}

Quaternion SlerpUnclamped(const Quaternion& from, const Quaternion& to, float share) {
  const float cosine = Dot(from, to);
  // Negating one end when the cosine is negative keeps the blend on the shorter way.
  const float sign = cosine < 0 ? -1.0f : 1.0f;
  // Rounding can lift the cosine above 1, where `acos` gives NaN.
  const float angle = std::acos(std::min(std::abs(cosine), 1.0f));
  float a = 1 - share;
  float b = share;
  // For nearly equal ends the sine comes close to 0, so the plain linear weights stay.
  if (angle > 1e-3f) {
    a = std::sin(a * angle) / std::sin(angle);
    b = std::sin(b * angle) / std::sin(angle);
  }
  b *= sign;
  return Unit({from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b});
}
