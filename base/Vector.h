#pragma once

#include <cmath>

// Places and directions. x points right, y up, z away from the viewer.
struct Vector2 {
  float x = 0, y = 0;

  bool operator==(const Vector2&) const = default;
  Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
  Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
  Vector2 operator*(Vector2 other) const { return {x * other.x, y * other.y}; }
  Vector2 operator/(Vector2 other) const { return {x / other.x, y / other.y}; }
  Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
  Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 other) { return *this = *this + other; }
  Vector2& operator-=(Vector2 other) { return *this = *this - other; }
  float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  Vector3() = default;
  Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vector3(Vector2 flat) : x(flat.x), y(flat.y) {}
  explicit operator Vector2() const { return {x, y}; }

  bool operator==(const Vector3&) const = default;
  Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
  Vector3 operator-(Vector3 other) const { return {x - other.x, y - other.y, z - other.z}; }
  Vector3 operator*(Vector3 other) const { return {x * other.x, y * other.y, z * other.z}; }
  Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
  Vector3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(Vector3 other) { return *this = *this + other; }
  Vector3& operator-=(Vector3 other) { return *this = *this - other; }
  float Length() const { return std::hypot(x, y, z); }
};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  bool operator==(const Vector4&) const = default;
};

// An upright rectangle by its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  bool operator==(const Rect&) const = default;
  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vector2 Corner() const { return {x, y}; }
  Vector2 Size() const { return {width, height}; }
  Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 point) const {
    return point.x >= x && point.y >= y && point.x < Right() && point.y < Top();
  }
};
