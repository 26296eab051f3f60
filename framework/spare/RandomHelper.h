/*
 * Draws a float between two bounds from the shared random generator.
 */
#pragma once

#include "base/Random.h"

namespace Qel {

class RandomHelper {
 public:
  static float RandomFloat(float lower, float upper) { return Random::Shared().Between(lower, upper); }
};

}  // namespace Qel
