/*
 * Turns screen points into points of a rectangle and snaps positions to whole units. The pointer's
 * conversion merely scales and ignores where the parent lies, while the general one sends a ray
 * through the canvas's camera to the parent itself.
 */
#include "framework/ui/PositionHelper.h"

#include <cmath>

#include "base/Maths.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointer.h"

namespace Qel::UI {

Vector2 PositionHelper::MousePositionAsLocalPosition(const Transform& parent) {
  const Screen& screen = Runtime::Current().System<Screen>();
  const Vector2 point = Runtime::Current().System<Pointer>().Now().position;
  // Beyond the screen's edge the pointer counts as on it. At x = 250 of 1000 the share is 0.25,
  // which is 100 in a parent 400 wide.
  const Vector2 share{Clamp01(point.x / static_cast<float>(screen.Width())),
                      Clamp01(point.y / static_cast<float>(screen.Height()))};
  return share * parent.Size();
}

Vector2 PositionHelper::ScreenPointToLocalPosition(Vector2 screenPoint, const Transform& parent,
                                                   const Canvas& canvas) {
  return Ray::Through(screenPoint, canvas.WorldCamera()).Meet(parent).value_or(parent.Size() / 2);
}

void PositionHelper::MakePixelPerfect(Transform& rectangle) {
  const Vector2 place = rectangle.AnchoredPosition();
  // Under the default rounding mode 2.5 becomes 2 and 3.5 becomes 4.
  rectangle.SetAnchoredPosition({std::nearbyint(place.x), std::nearbyint(place.y)});
}

void PositionHelper::MakeLocalPixelPerfect(Transform& transform) {
  const Vector3 place = transform.LocalPosition();
  transform.SetLocalPosition({std::nearbyint(place.x), std::nearbyint(place.y), std::nearbyint(place.z)});
}

}  // namespace Qel::UI
