/*
 * Eases a bubble's scale towards shown or hidden tick by tick, and moves an element along with the
 * pointer.
 */
#include "framework/ui/tooltip/Ani.h"

#include <cmath>
#include <utility>

#include "base/Maths.h"
#include "engine/runtime/Runtime.h"
#include "framework/ui/AnimationHelper.h"
#include "framework/ui/PositionHelper.h"

namespace Qel::UI::Tooltip {

Ani::Ani(Object& target, std::function<void()> afterHide) : target(&target), afterHide(std::move(afterHide)) {
  target.SetActive(false);
}

void Ani::Show() {
  Showing = true;
  Hidden = false;
  to = 1;
  target->SetActive(true);
}

void Ani::Hide() {
  Showing = false;
  // The object stays active while it shrinks; `Tick` switches it off at the end.
  to = 0;
}

void Ani::Tick() {
  if (Hidden || !target) return;
  const auto scale = [this](float factor) { target->transform.SetLocalScale({factor, factor, factor}); };
  if (std::abs(current - to) > 0.01f) {
    const float speed = Showing ? SpeedIn : SpeedOut;
    // At 60 frames a second and a speed of 15, each tick covers a quarter of the remaining way, so
    // it is the threshold of 0.01 that ends the movement.
    current = Lerp(current, to, Runtime::Current().clock.UnscaledDelta() * speed);
    return scale(Showing ? AnimationHelper::PopInLogic(current) : AnimationHelper::EaseInLogic(current));
  }
  current = to;
  scale(to);
  if (Showing) return;
  // Set before `afterHide` runs, so that the callback may call `Show` again.
  Hidden = true;
  target->SetActive(false);
  if (afterHide) afterHide();
}

void Follower::Tick() {
  if (!container || !target) return;
  // Rounds before setting, so that an unchanged position causes no redraw.
  const Vector2 place = PositionHelper::MousePositionAsLocalPosition(*container);
  target->SetAnchoredPosition({std::nearbyint(place.x), std::nearbyint(place.y)});
}

}  // namespace Qel::UI::Tooltip
