#include "framework/ui/detectors/Detectors.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Pointer.h"

namespace Qel::UI::Detectors {

namespace {

constexpr float ReleaseLimit = 0.2f;  // a tap that is over within this time acts
constexpr double DoubleClickTime = 0.4;

const Clock& ClockOf(const Component& component) { return component.GetObject().GetScene().runtime.clock; }

}  // namespace

void ExploreDetector::OnPointerDown(const PointerEvent&) {
  lastPress = ClockOf(*this).UnscaledTime();
  Begin();
}

void ExploreDetector::OnPointerEnter(const PointerEvent&) {
  if (!isExploring && GetObject().GetScene().runtime.System<Pointer>().IsExploring()) Begin();
}

void ExploreDetector::OnPointerClick(const PointerEvent&) {
  Stop();
  // The release came at some time within the last frame, which may have taken longer than a tap.
  const Clock& clock = ClockOf(*this);
  if (clock.UnscaledTime() - clock.UnscaledDelta() - lastPress < ReleaseLimit) ActionSignal.Dispatch();
}

void ExploreDetector::OnPointerExit(const PointerEvent&) { Stop(); }
void ExploreDetector::OnDisable() { Stop(); }

// A mouse stays where it was released, so the end of the press has to be noticed here: it may have begun elsewhere,
// or have turned into somebody's drag.
void ExploreDetector::Begin() {
  isExploring = true;
  GetObject().GetScene().runtime.System<Pointer>().Released.AddOnce(lifetime, this, &ExploreDetector::Stop);
  ExploreSignal.Dispatch(true);
}

void ExploreDetector::Stop() {
  if (!isExploring) return;
  isExploring = false;
  ExploreSignal.Dispatch(false);
}

void DoubleClickDetector::Click() {
  const double now = ClockOf(*this).RealTime();
  if (now - firstClickTime > DoubleClickTime) clicks = 0;
  if (clicks++ == 0) {
    firstClickTime = now;
    return;
  }
  clicks = 0;
  const auto* button = Get<Button>();
  if (button && button->IsUsable()) DoubleClicked.Raise();
}

}  // namespace Qel::UI::Detectors
