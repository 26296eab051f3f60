/*
 * Tests and cuts rectangles by comparing their edges, on the premise that width and height aren't
 * negative.
 */
#pragma once

#include <algorithm>

#include "base/maths/Vector.h"

// A rectangle: its lower left corner and its size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  static constexpr Rect FromCorners(Vector2 min, Vector2 max) {
    return {min.x, min.y, max.x - min.x, max.y - min.y};
  }

  constexpr Vector2 Min() const { return {x, y}; }
  constexpr Vector2 Max() const { return {x + width, y + height}; }
  constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr Vector2 Size() const { return {width, height}; }
  constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
  // The left and lower edges belong to the rectangle, the right and upper ones don't, so a point
  // on the border of two neighbours is in one of them.
  constexpr bool Contains(Vector2 p) const {
    return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height;
  }
  constexpr bool Overlaps(const Rect& r) const {
    return r.x < x + width && x < r.x + r.width && r.y < y + height && y < r.y + r.height;
  }
  // Raising the upper corner to at least `min` prevents negative sizes: 0 to 2 and 5 to 6 give x 5
  // and width 0.
  constexpr Rect Intersection(const Rect& r) const {  // of size 0 when they don't overlap
    const Vector2 min{std::max(x, r.x), std::max(y, r.y)};
    const Vector2 max{std::min(x + width, r.x + r.width), std::min(y + height, r.y + r.height)};
    return FromCorners(min, {std::max(min.x, max.x), std::max(min.y, max.y)});
  }
  constexpr bool operator==(const Rect&) const = default;
};
