/*
 * Changes the alpha of a graphic by writing back its own colour with that one part replaced.
 */
#pragma once

#include "engine/ui/Graphic.h"

namespace Qel::UI {

class EngineUIExtensions {
 public:
  static void SetAlpha(Graphic& graphic, float value) {
    graphic.SetColor(graphic.GetColor().WithAlpha(value));
  }
};

}  // namespace Qel::UI
