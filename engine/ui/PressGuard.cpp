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
    if (!latest.control || latest.wasCovered || SecondsSince(latest.time) >= reactionTime) return;
    const auto* box = latest.control->Get<BoxCollider>();
    const bool isLifted = box && !box->Enabled();  // a card takes no pointer meanwhile, but nothing covers it
    latest.wasCovered = !isLifted && !reach.CanBePointedAt(*latest.control);
  });
}

double PressGuard::SecondsSince(double time) const { return runtime.clock.UnscaledTime() - time; }

// Objects of the 3D scene never count as new, because their graphics may be marks that appear only under the pointer.
bool PressGuard::IsNew(const Object* object) const {
  if (!object || object->Get<BoxCollider>()) return false;
  const auto graphics = object->GetAllInChildren<Graphic>();
  return !graphics.empty() && std::ranges::all_of(graphics, [this](const Graphic* graphic) {
    return SecondsSince(graphic->SeenSince()) < reactionTime;
  });
}

// A quick second press is ignored if something has covered the control in between, such as the input blocker of a
// request, or if the first has uncovered it: the player hasn't seen yet what that has done. Whoever goes on pressing has
// to pause, twice as long before a price. Only pages may be turned as quickly as they come.
bool PressGuard::Accepts(Object& control, bool isSamePlace) {
  if (IsNew(&control)) return false;
  const double pause = control.Get<SpendsCoins>() ? 2 * reactionTime : reactionTime;
  // Cards of the pitch may be pressed quickly one after another, but a press that follows one on a dialog was meant for
  // the dialog.
  const bool isNextCard = control.Get<BoxCollider>() && latest.control && latest.control->Get<BoxCollider>();
  const bool hasChanged = latest.control == &control ? latest.wasCovered : isSamePlace && !isNextCard;
  const bool isHasty =
      hasChanged && SecondsSince(latest.time) < pause && (latest.isExpected || !TurnsPages(control));
  if (isHasty)
    latest.time = runtime.clock.UnscaledTime();
  else
    latest = {&control, runtime.clock.UnscaledTime()};
  return !isHasty;
}

bool PressGuard::AcceptsMiss(const Object* hit, bool isSamePlace) {
  const double now = runtime.clock.UnscaledTime();
  const bool goesOn = now - latest.time < reactionTime || (isSamePlace && now - latestMiss < reactionTime);
  if (goesOn) latest.time = now;
  latestMiss = now;
  return !IsNew(hit);
}

void PressGuard::RefuseNext(Object& control) {
  latest = {&control, runtime.clock.UnscaledTime(), true, true};
}
