#pragma once

#include "base/Vector.h"

class Canvas;
class Transform;

namespace Qel::UI {

class PositionHelper {
 public:
  // The pointer's share of the screen, as a point of the parent's size.
  static Vector2 MousePositionAsLocalPosition(const Transform& parent);
  // The point of the parent that is seen at the screen point, or half the parent's size when there is none.
  static Vector2 ScreenPointToLocalPosition(Vector2 screenPoint, const Transform& parent,
                                            const Canvas& canvas);
  // Rounds to whole units; halves go to the even one.
  static void MakePixelPerfect(Transform& rectangle);       // the anchored position
  static void MakeLocalPixelPerfect(Transform& transform);  // the local position
};

}  // namespace Qel::UI
