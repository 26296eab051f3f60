/*
 * Moves the chosen anchors of each target to the edges of the screen's safe area when that area
 * changes.
 */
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
  const Vector2 size = screen.Size();
  // A screen of 1000 by 2000 whose safe area starts at (0, 100) and measures 1000 by 1800 gives
  // (0, 0.05) and (1, 0.95).
  const Vector2 lower = area.Corner() / size;
  const Vector2 upper = (area.Corner() + area.Size()) / size;
  for (const Adjustment& adjustment : Adjustments) {
    if (!adjustment.Target) continue;
    // Anchors that aren't chosen keep their present values.
    Vector2 min = adjustment.Target->AnchorMin(), max = adjustment.Target->AnchorMax();
    if (adjustment.AnchorMinX) min.x = lower.x;
    if (adjustment.AnchorMinY) min.y = lower.y;
    if (adjustment.AnchorMaxX) max.x = upper.x;
    if (adjustment.AnchorMaxY) max.y = upper.y;
    adjustment.Target->SetAnchors(min, max);
  }
}

}  // namespace Qel::UI::SafeArea
