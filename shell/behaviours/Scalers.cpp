/*
 * Adapts sizes to the screen in two ways. UIScaler changes its canvas's design size once at start,
 * unless the device is a tablet, while ScreenRatioScaler keeps watching its area and rescales its
 * wrappers.
 */
#include "shell/behaviours/Scalers.h"

#include <algorithm>

#include "base/Maths.h"
#include "framework/ui/ViewHelper.h"

void UIScaler::Wake() {
  canvas = Get<Canvas>();
  initialResolution = canvas->DesignSize();
}

void UIScaler::Start() {
  if (!Qel::UI::ViewHelper::IsTablet()) ScaleUp();
}

// A smaller design size makes things larger: 1200 units become 1000 across the same screen, so
// each is drawn 1.2 times as big. Dividing the initial size, not the current one, keeps a second
// call from adding to the first.
void UIScaler::ScaleUp() { canvas->SetDesignSize(initialResolution / ScaleFactor); }
bool UIScaler::IsScaledUp() const { return canvas->DesignSize() != initialResolution; }
void UIScaler::Reset() { canvas->SetDesignSize(initialResolution); }

void Behaviours::ScreenRatioScaler::Update() {
  const Vector2 area = GetTransform().Size();
  if (area.x <= 0 || area.y <= 0) return;  // not laid out yet
  const float scale = std::min(area.x / area.y / FullScaleRatio, 1.0f);
  if (Approximately(scale, currentScale)) return;
  currentScale = scale;
  for (const Ref<Transform>& wrapper : ScreenScaleWrappers) {
    if (wrapper) wrapper->SetLocalScale({scale, scale, scale});
  }
}
