/*
 * Passes each call on to the wrapped animation and, after an `In`, starts a wait that ends in
 * `Out(false)`. `pending` owns that wait, so replacing or clearing it cancels the old one.
 */
#include "framework/ui/animation/AutoOutAnimation.h"

#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"

namespace Qel::UI::Animation {

void AutoOutAnimation::In(bool immediate) {
  pending = nullptr;
  realAnimation->In(immediate);
  Begin();
}

void AutoOutAnimation::In(float inDuration) {
  pending = nullptr;
  realAnimation->In(inDuration);
  // The wait counts from here, not from the end of the appearance: a `duration` of 2 includes a
  // fade-in of 0.3 s.
  Begin();
}

void AutoOutAnimation::Out(bool immediate) {
  pending = nullptr;
  realAnimation->Out(immediate);
}

void AutoOutAnimation::Out(float outDuration) {
  pending = nullptr;
  realAnimation->Out(outDuration);
}

void AutoOutAnimation::Begin() {
  pending = std::make_unique<Lifetime>();
  Runtime::Current().System<Routines>().Start(Wait(this), *pending);
}

Routine AutoOutAnimation::Wait(AutoOutAnimation* self) {
  co_await Seconds(self->duration);
  self->Out(false);
}

}  // namespace Qel::UI::Animation
