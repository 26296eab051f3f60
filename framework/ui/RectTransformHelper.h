#pragma once

#include "base/Bounds.h"
#include "base/Vector.h"

class Transform;

namespace Qel::UI {

// Measures of rectangles as they stand in the world.
class RectTransformHelper {
 public:
  static float WidthInWorld(const Transform& rectangle) { return WidthAndHightInWorld(rectangle).x; }
  static float HeightInWorld(const Transform& rectangle) { return WidthAndHightInWorld(rectangle).y; }
  static Vector2 WidthAndHightInWorld(const Transform& rectangle);
  static void ZeroOffset(Transform& rectangle);  // makes the rectangle fill its anchors
  // The box around the source in the target's space; an empty one for no source.
  static Bounds TransformBoundsTo(const Transform* source, const Transform& target);
};

}  // namespace Qel::UI
