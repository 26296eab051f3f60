/*
 * Takes two rotations as equal when the angle between them is below 0.01.
 */
#pragma once

#include "base/Quaternion.h"

namespace Qel::UI {

class QuaternionHelper {
 public:
  static bool Approximatly(const Quaternion& a, const Quaternion& b) { return AngleBetween(a, b) < 0.01f; }
};

}  // namespace Qel::UI
