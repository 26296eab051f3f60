/*
 * Adapts input to the device through components that don't depend on one another. Each does its
 * set-up on waking: one widens its own rectangle, one subscribes to the Tab key and one rescales a
 * threshold that the pointer system holds. Later work is left to two of them: the Tab handler
 * moves the focus on each press, and the hit area draws its outlines if they are switched on.
 */
#include "framework/ui/InputWidgets.h"

#include <algorithm>

#include "base/Maths.h"
#include "engine/render/Mesh.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Reach.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

void HitArea::Wake() {
  // With outlines on, the area keeps its template's size even on a tablet, because Build measures
  // the tablet's reach from the unchanged offsets.
  if (ShowsOutlines || !ViewHelper::IsTablet()) return;
  const auto [min, max] = LargeDeviceOffsets();
  GetTransform().SetOffsetMin(min);
  GetTransform().SetOffsetMax(max);
}

std::pair<Vector2, Vector2> HitArea::LargeDeviceOffsets() const {
  const Transform& area = GetTransform();
  // One with a size of its own would otherwise shrink to a speck around its anchor.
  const bool hasOwnSize = area.AnchorMin() == area.AnchorMax();
  // A stretched area takes the large-device offsets in place of its own. One 100 wide around its
  // anchor has them added: -50 and 50 become -60 and 60.
  return {*LargeDeviceOffsetMin + (hasOwnSize ? area.OffsetMin() : Vector2{}),
          *LargeDeviceOffsetMax + (hasOwnSize ? area.OffsetMax() : Vector2{})};
}

void HitArea::Build(Mesh& mesh, const Rect& rect) {
  if (!ShowsOutlines) return;
  const auto outline = [&mesh](const Rect& area, Color color) {
    constexpr float Thickness = 2, Half = Thickness / 2;
    for (const float x : {area.x, area.x + area.width})
      mesh.AddRect({x - Half, area.y - Half, Thickness, area.height + Thickness}, color);
    for (const float y : {area.y, area.Top()})
      mesh.AddRect({area.x - Half, y - Half, area.width + Thickness, Thickness}, color);
  };
  const auto [min, max] = LargeDeviceOffsets();
  // How far the two corners move from phone to tablet: with low at -10 and high at 10 a width of
  // 100 is drawn as 120.
  const Vector2 low = min - GetTransform().OffsetMin(), high = max - GetTransform().OffsetMax();
  outline(rect, {1, 0, 1, 0.5f});
  outline({rect.x + low.x, rect.y + low.y, rect.width + high.x - low.x, rect.height + high.y - low.y},
          {0, 0.47f, 1, 0.5f});
}

void EventSystemTabHandler::Wake() {
  Runtime::Current().System<Keyboard>().TabPressed.AddListener(lifetime, this,
                                                               &EventSystemTabHandler::SelectNext);
}

void EventSystemTabHandler::SelectNext() {
  Reach& reach = Runtime::Current().System<Reach>();
  Keyboard& keyboard = Runtime::Current().System<Keyboard>();
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  std::vector<Object*> round = reach.Controls();
  if (round.empty()) return;
  // Reversed, the round can be walked forwards for both directions.
  if (keyboard.IsShiftHeld()) std::reverse(round.begin(), round.end());
  const auto now = std::ranges::find(round, focus.Selected());
  // Of A, B and C, C leads to A; with Shift the round is C, B, A and C leads to B.
  Object& control = now == round.end()       ? focus.Entrance(round)
                    : now + 1 == round.end() ? *round.front()
                                             : *now[1];
  focus.GoTo(control);
}

void EventSystemAdjustDragThreshold::Wake() {
  Runtime& runtime = GetObject().GetScene().runtime;
  const float dpi = runtime.System<Screen>().DotsPerInch();
  // Bound by reference, so the scaling changes the pointer's own value: at 192 dots per inch 10
  // becomes 20.
  int& threshold = runtime.System<Pointer>().dragThreshold;
  // An unknown density would make the threshold 0, and every press a drag.
  if (dpi > 0) threshold = RoundHalfEven(dpi / ReferenceDpi * static_cast<float>(threshold));
}

}  // namespace Qel::UI
