#include "base/Matrix.h"

#include <utility>

#include "base/Maths.h"

Matrix Matrix::Compose(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
  const Vector3 x = rotation * Vector3::Right * scale.x;
  const Vector3 y = rotation * Vector3::Up * scale.y;
  const Vector3 z = rotation * Vector3::Forward * scale.z;
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

Matrix Matrix::Perspective(float verticalDegrees, float aspect, float near, float far) {
  const float zoom = 1 / std::tan(verticalDegrees * ToRadians / 2);
  const float depth = far - near;
  return {{zoom / aspect, 0, 0, 0, 0, zoom, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0,
           -2 * far * near / depth, 0}};
}

Matrix Matrix::Orthographic(float width, float height, float near, float far) {
  const float depth = far - near;
  return {{2 / width, 0, 0, 0, 0, 2 / height, 0, 0, 0, 0, 2 / depth, 0, 0, 0, -(far + near) / depth, 1}};
}

Matrix Matrix::operator*(const Matrix& first) const {
  Matrix product;
  for (int column = 0; column < 4; ++column) {
    const float* f = first.m + column * 4;
    for (int row = 0; row < 4; ++row)
      product.m[column * 4 + row] =
          m[row] * f[0] + m[4 + row] * f[1] + m[8 + row] * f[2] + m[12 + row] * f[3];
  }
  return product;
}

Vector4 Matrix::operator*(const Vector4& v) const {
  return {m[0] * v.x + m[4] * v.y + m[8] * v.z + m[12] * v.w,
          m[1] * v.x + m[5] * v.y + m[9] * v.z + m[13] * v.w,
          m[2] * v.x + m[6] * v.y + m[10] * v.z + m[14] * v.w,
          m[3] * v.x + m[7] * v.y + m[11] * v.z + m[15] * v.w};
}

Vector3 Matrix::Point(const Vector3& point) const {
  const Vector4 moved = *this * Vector4{point.x, point.y, point.z, 1};
  const Vector3 plain{moved.x, moved.y, moved.z};
  return moved.w == 0 || moved.w == 1 ? plain : plain / moved.w;
}

Vector3 Matrix::Direction(const Vector3& d) const {
  const Vector4 turned = *this * Vector4{d.x, d.y, d.z, 0};
  return {turned.x, turned.y, turned.z};
}

// Gauss-Jordan: what turns this matrix into the unit matrix turns the unit matrix into the inverse.
Matrix Matrix::Inverse() const {
  Matrix left = *this;
  Matrix right;
  auto row = [](Matrix& matrix, int r, int c) -> float& { return matrix.m[c * 4 + r]; };
  for (int column = 0; column < 4; ++column) {
    int pivot = column;
    for (int r = column + 1; r < 4; ++r)
      if (std::abs(row(left, r, column)) > std::abs(row(left, pivot, column))) pivot = r;
    const float divisor = row(left, pivot, column);
    if (divisor == 0) return {{}};
    for (int c = 0; c < 4; ++c) {
      std::swap(row(left, pivot, c), row(left, column, c));
      std::swap(row(right, pivot, c), row(right, column, c));
      row(left, column, c) /= divisor;
      row(right, column, c) /= divisor;
    }
    for (int r = 0; r < 4; ++r) {
      const float factor = row(left, r, column);
      if (r == column || factor == 0) continue;
      for (int c = 0; c < 4; ++c) {
        row(left, r, c) -= factor * row(left, column, c);
        row(right, r, c) -= factor * row(right, column, c);
      }
    }
  }
  return right;
}
