/*
 * Small value types for points, directions and rectangles, with the arithmetic on them. The
 * operators work component by component and return new values; the compound ones are built on the
 * plain ones. `Dot`, `Cross` and `Normalized` are free functions that the rotation code builds on.
 * A `Vector2` turns into a `Vector3` by itself, while the way back must be spelled out.
 */
#pragma once

#include <cmath>
#include <concepts>

// Positions and directions. x points right, y up, z away from the viewer.
struct Vector2 {
  float x = 0, y = 0;

  constexpr bool operator==(const Vector2&) const = default;
  constexpr Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
  constexpr Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
  // Scales each axis on its own; the product that gives a single number is `Dot`.
  constexpr Vector2 operator*(Vector2 other) const { return {x * other.x, y * other.y}; }
  // A 0 in `other` gives infinity or NaN on that axis, as floats do, and no error.
  constexpr Vector2 operator/(Vector2 other) const { return {x / other.x, y / other.y}; }
  constexpr Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
  constexpr Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
  constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
  // `hypot` does not overflow on the squares of large components.
  float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
  // Explicit because it drops z.
  constexpr explicit operator Vector2() const { return {x, y}; }

  // Compares exactly, without a tolerance. Testing a normalized vector against `Vector3()` works
  // because a vector of length 0 comes back unchanged.
  constexpr bool operator==(const Vector3&) const = default;
  constexpr Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
  constexpr Vector3 operator-(Vector3 other) const { return {x - other.x, y - other.y, z - other.z}; }
  constexpr Vector3 operator*(Vector3 other) const { return {x * other.x, y * other.y, z * other.z}; }
  constexpr Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
  constexpr Vector3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
  constexpr Vector3& operator-=(Vector3 other) { return *this = *this - other; }
  float Length() const { return std::hypot(x, y, z); }

  static const Vector3 Right, Up, Forward;
};
// Defined out here because `Vector3` is still incomplete inside its own body. `constexpr` lets
// them serve in constant expressions.
inline constexpr Vector3 Vector3::Right{1, 0, 0}, Vector3::Up{0, 1, 0}, Vector3::Forward{0, 0, 1};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;

  constexpr bool operator==(const Vector4&) const = default;
  constexpr Vector4 operator+(Vector4 other) const {
    return {x + other.x, y + other.y, z + other.z, w + other.w};
  }
  constexpr Vector4 operator-(Vector4 other) const {
    return {x - other.x, y - other.y, z - other.z, w - other.w};
  }
  constexpr Vector4 operator*(float factor) const { return {x * factor, y * factor, z * factor, w * factor}; }
};

// For two vectors of length 1 this is the cosine of the angle between them: 1 for the same
// direction, 0 for a right angle, -1 for opposite ones.
constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Perpendicular to both, and 0 when they are parallel. The order matters: `Right` with `Up` gives
// `Forward`, and swapping them gives its negative.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// The vector with length 1. One without length stays as it is.
template <class V>
  requires std::same_as<V, Vector2> || std::same_as<V, Vector3>
V Normalized(V vector) {
  const float length = vector.Length();
  // {3, 4} has the length 5 and becomes {0.6, 0.8}. Without the test a zero vector would turn into
  // NaN.
  return length > 0 ? vector / length : vector;
}

// An upright rectangle by its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  constexpr bool operator==(const Rect&) const = default;
  constexpr float Right() const { return x + width; }
  constexpr float Top() const { return y + height; }
  constexpr Vector2 Corner() const { return {x, y}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
  // The left and lower edges belong to the rectangle, the right and upper ones do not, so a point
  // on the border of two neighbours is in just one. With x 0 and width 10, 0 is inside and 10 is
  // not; a width or height of 0 contains nothing.
  constexpr bool Contains(Vector2 point) const {
    return point.x >= x && point.y >= y && point.x < Right() && point.y < Top();
  }
};
