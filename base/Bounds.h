#pragma once

#include <algorithm>

#include "base/Vector.h"

// A box along the axes.
struct Bounds {
  Vector3 min, max;

  constexpr Vector3 Center() const { return (min + max) * 0.5f; }
  constexpr Vector3 Size() const { return max - min; }
  constexpr void Include(const Vector3& p) {  // grows until it holds the point
    min = {std::min(min.x, p.x), std::min(min.y, p.y), std::min(min.z, p.z)};
    max = {std::max(max.x, p.x), std::max(max.y, p.y), std::max(max.z, p.z)};
  }
  constexpr bool operator==(const Bounds&) const = default;
};
