#include "engine/ui/PressGuard.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/KeyMarks.h"
#include "engine/ui/Reach.h"

PressGuard::PressGuard(Runtime& runtime) : runtime(runtime), reach(runtime.System<Reach>()) {
  runtime.On(FrameStep::Input, runtime.lifetime, [this] {
    if (latest.control && !latest.wasCovered && SecondsSince(latest.time) < reactionTime)
      latest.wasCovered = !reach.CanBePointedAt(*latest.control);
  });
}

double PressGuard::SecondsSince(double time) const { return runtime.clock.ExactUnscaledTime() - time; }

// Objects of the 3D scene never count as new, because their graphics may be marks that appear only under the pointer.
bool PressGuard::IsNew(const Object* object) const {
  if (!object || object->Get<BoxCollider>()) return false;
  const auto graphics = object->GetAllInChildren<Graphic>();
  return !graphics.empty() && std::ranges::all_of(graphics, [this](const Graphic* graphic) {
    return SecondsSince(graphic->SeenSince()) < reactionTime;
  });
}

// A quick second press on a control is ignored if something has covered the control in between, such as the input
// blocker of a request: the player hasn't seen yet what the first press has done. Whoever goes on pressing has to pause,
// twice as long before a price. Only pages may be turned as quickly as they come.
bool PressGuard::Accepts(Object* target) {
  const double pause = target && target->Get<SpendsCoins>() ? 2 * reactionTime : reactionTime;
  const bool isRepeated = target && latest.control == target && latest.wasCovered &&
                          SecondsSince(latest.time) < pause && (latest.isExpected || !TurnsPages(*target));
  if (isRepeated) latest.time = runtime.clock.ExactUnscaledTime();
  if (isRepeated || IsNew(target)) return false;
  latest = {target, runtime.clock.ExactUnscaledTime()};
  return true;
}

void PressGuard::RefuseNext(Object& control) {
  latest = {&control, runtime.clock.ExactUnscaledTime(), true, true};
}
