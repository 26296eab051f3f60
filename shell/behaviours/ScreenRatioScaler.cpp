/*
 * Compares the shape of its area with the full ratio on each update, but touches the wrappers only
 * when the scale has changed.
 */
#include "shell/behaviours/ScreenRatioScaler.h"

#include <algorithm>

#include "base/Maths.h"

void Behaviours::ScreenRatioScaler::Update() {
  const Vector2 area = GetTransform().Size();
  if (area.x <= 0 || area.y <= 0) return;  // not laid out yet
  // At 4:3 against 16:9 this gives 1.333 / 1.778 = 0.75. Wider areas stop at 1, so nothing is
  // enlarged.
  const float scale = std::min(area.x / area.y / FullScaleRatio, 1.0f);
  if (Approximately(scale, currentScale)) return;
  currentScale = scale;
  for (const Ref<Transform>& wrapper : ScreenScaleWrappers) {
    if (wrapper) wrapper->SetLocalScale({scale, scale, scale});
  }
}
