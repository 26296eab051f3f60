#pragma once

#include "base/Quaternion.h"
#include "base/Vector.h"

// A transformation in space: 4 × 4 floats, column by column, as the graphics library takes them.
struct Matrix {
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  static Matrix Compose(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
  // What a camera sees that looks along z. Depth goes from -1 (near) to 1 (far).
  static Matrix Perspective(float verticalDegrees, float aspect, float near, float far);
  static Matrix Orthographic(float width, float height, float near, float far);

  float At(int row, int column) const { return m[column * 4 + row]; }
  Matrix operator*(const Matrix& first) const;  // `first`, then this
  Vector4 operator*(const Vector4& vector) const;
  Vector3 Point(const Vector3& point) const;          // with the division that perspective needs
  Vector3 Direction(const Vector3& direction) const;  // without the translation
  Matrix Inverse() const;                             // all zeros if there is none
  bool operator==(const Matrix&) const = default;
};
