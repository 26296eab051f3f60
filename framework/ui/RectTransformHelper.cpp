/*
 * Measures rectangles through their world corners, or resets their offsets.
 */
#include "framework/ui/RectTransformHelper.h"

#include "engine/scene/Transform.h"

namespace Qel::UI {

Vector2 RectTransformHelper::WidthAndHightInWorld(const Transform& rectangle) {
  const auto [bottomLeft, topLeft, topRight, bottomRight] = rectangle.WorldCorners();
  // These are the lengths of the sides only while the rectangle isn't turned: after a quarter turn
  // the top edge has no extent along x.
  return {topRight.x - topLeft.x, topLeft.y - bottomLeft.y};
}

void RectTransformHelper::ZeroOffset(Transform& rectangle) {
  rectangle.SetOffsetMax({});
  rectangle.SetOffsetMin({});
}

Bounds RectTransformHelper::TransformBoundsTo(const Transform* source, const Transform& target) {
  if (!source) return {};
  const Matrix toTarget = target.WorldToLocal();
  const auto corners = source->WorldCorners();
  const Vector3 first = toTarget.Point(corners[0]);
  // Starts at a corner, so that the box encloses nothing but the corners, wherever they lie.
  Bounds bounds{first, first};
  for (const Vector3& corner : corners) bounds.Include(toTarget.Point(corner));
  return bounds;
}

}  // namespace Qel::UI
