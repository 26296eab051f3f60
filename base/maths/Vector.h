/*
 * Plain value types whose operators work channel by channel and return new vectors, with the
 * products and lengths as free functions below. `Length` builds on `Dot`, and `Distance` and
 * `Normalized` build on `Length`, so they share its rounding and range.
 */
#pragma once

#include <cmath>
#include <concepts>

// Vectors of floats. In the scene x points right, y up and z away from the viewer.

struct Vector2 {
  float x = 0, y = 0;

  constexpr Vector2 operator+(Vector2 v) const { return {x + v.x, y + v.y}; }
  constexpr Vector2 operator-(Vector2 v) const { return {x - v.x, y - v.y}; }
  // Multiplies x by x and y by y, which scales each axis on its own; `Dot` gives the scalar
  // product.
  constexpr Vector2 operator*(Vector2 v) const { return {x * v.x, y * v.y}; }
  constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
  constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
  constexpr Vector2 operator-() const { return {-x, -y}; }
  constexpr bool operator==(const Vector2&) const = default;
};

// Converts to and from `Vector2` implicitly: the way up sets z to 0 unless told otherwise, the way
// down drops z. As both ways are open, `Dot` of a `Vector2` and a `Vector3` is ambiguous and
// doesn't compile.
struct Vector3 {
  float x = 0, y = 0, z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  constexpr Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  constexpr operator Vector2() const { return {x, y}; }

  constexpr Vector3 operator+(const Vector3& v) const { return {x + v.x, y + v.y, z + v.z}; }
  constexpr Vector3 operator-(const Vector3& v) const { return {x - v.x, y - v.y, z - v.z}; }
  constexpr Vector3 operator*(const Vector3& v) const { return {x * v.x, y * v.y, z * v.z}; }
  constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
  constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
  constexpr Vector3 operator-() const { return {-x, -y, -z}; }
  constexpr bool operator==(const Vector3&) const = default;

  static const Vector3 Zero, One, Right, Up, Forward;
};
// Defined out here because the type is still incomplete inside its own body.
inline constexpr Vector3 Vector3::Zero{0, 0, 0}, Vector3::One{1, 1, 1}, Vector3::Right{1, 0, 0},
    Vector3::Up{0, 1, 0}, Vector3::Forward{0, 0, 1};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;

  constexpr Vector4 operator+(const Vector4& v) const { return {x + v.x, y + v.y, z + v.z, w + v.w}; }
  constexpr Vector4 operator-(const Vector4& v) const { return {x - v.x, y - v.y, z - v.z, w - v.w}; }
  constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
  constexpr bool operator==(const Vector4&) const = default;
};

constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(const Vector3& a, const Vector3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr float Dot(const Vector4& a, const Vector4& b) {
  return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}
// The order matters, as swapping a and b flips the sign: `Right` with `Up` gives 0, 0, 1, which is
// `Forward`.
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

// Matches the exact types without conversions, so both arguments of `Distance` must be of one
// type.
template <class V>
concept IsVector = std::same_as<V, Vector2> || std::same_as<V, Vector3> || std::same_as<V, Vector4>;
template <IsVector V>
float Length(const V& vector) {
  return std::sqrt(Dot(vector, vector));
}
template <IsVector V>
float Distance(const V& a, const V& b) {
  return Length(b - a);
}
// The vector with length 1; a vector without length stays as it is.
template <IsVector V>
V Normalized(const V& vector) {
  const float length = Length(vector);
  // The check avoids a division by zero. For 3, 4 the length is 5, and scaling by 1 / 5 gives
  // about 0.6, 0.8. A vector so short that its squares round to 0 also comes back unchanged.
  return length > 0 ? vector * (1 / length) : vector;
}
