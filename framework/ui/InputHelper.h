#pragma once

#include "base/Vector.h"

namespace Qel::UI {

// Touches only; a mouse counts while its button is held.
class InputHelper {
 public:
  static bool IsDragging();
  static Vector2 PointerScreenPoint();    // (0, 0) without a touch
  static Vector2 PointerViewportPoint();  // the same as a share of the screen
};

}  // namespace Qel::UI
