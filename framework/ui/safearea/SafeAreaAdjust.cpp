#include "framework/ui/safearea/SafeAreaAdjust.h"

#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Qel::UI::SafeArea {

void SafeAreaAdjust::Adjust() {
  const Screen& screen = GetObject().GetScene().runtime.System<Screen>();
  const Rect area = screen.SafeArea();
  if (area == lastSafeArea) return;
  lastSafeArea = area;
  const Vector2 size{static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
  const Vector2 lower = area.Corner() / size;
  const Vector2 upper = (area.Corner() + area.Size()) / size;
  for (const Adjustment& adjustment : Adjustments) {
    if (!adjustment.Target) continue;
    Vector2 min = adjustment.Target->AnchorMin(), max = adjustment.Target->AnchorMax();
    if (adjustment.AnchorMinX) min.x = lower.x;
    if (adjustment.AnchorMinY) min.y = lower.y;
    if (adjustment.AnchorMaxX) max.x = upper.x;
    if (adjustment.AnchorMaxY) max.y = upper.y;
    adjustment.Target->SetAnchors(min, max);
  }
}

const Simulation Simulation::IphoneX{{0, 102.0f / 2436, 1, 2202.0f / 2436},
                                     {132.0f / 2436, 63.0f / 1125, 2172.0f / 2436, 1062.0f / 1125}};
const Simulation Simulation::IphoneXMax{{0, 102.0f / 2688, 1, 2454.0f / 2688},
                                        {132.0f / 2688, 63.0f / 1242, 2424.0f / 2688, 1179.0f / 1242}};

Rect Simulation::SafeArea() const {
  const Screen& screen = Runtime::Current().System<Screen>();
  const float width = static_cast<float>(screen.Width()), height = static_cast<float>(screen.Height());
  const Rect& share = width < height ? normalizedPortrait : normalizedLandscape;
  return {share.x * width, share.y * height, share.width * width, share.height * height};
}

}  // namespace Qel::UI::SafeArea
