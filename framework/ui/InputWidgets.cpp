#include "framework/ui/InputWidgets.h"

#include <algorithm>

#include "base/Maths.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

void HitArea::Wake() {
  if (!ViewHelper::IsTablet()) return;
  // One with a size of its own would otherwise shrink to a speck around its anchor.
  Transform& area = GetTransform();
  const bool hasOwnSize = area.AnchorMin() == area.AnchorMax();
  const Vector2 min = hasOwnSize ? area.OffsetMin() : Vector2{},
                max = hasOwnSize ? area.OffsetMax() : Vector2{};
  area.SetOffsetMin(min + *LargeDeviceOffsetMin);
  area.SetOffsetMax(max + *LargeDeviceOffsetMax);
}

void ScaleBoxColliderByRectTransform::Wake() {
  const Vector2 size = GetTransform().Size();
  const Vector3 scale = ViewHelper::IsTablet() ? *LargeDeviceScale : *SmallDeviceScale;
  if (auto* box = Get<BoxCollider>()) box->SetSize({scale.x * size.x, scale.y * size.y, scale.z});
}

void EventSystemTabHandler::Wake() {
  Runtime::Current().System<EventSystem>().TabPressed.AddListener(lifetime, this,
                                                                  &EventSystemTabHandler::SelectNext);
}

void EventSystemTabHandler::SelectNext() {
  EventSystem& system = Runtime::Current().System<EventSystem>();
  std::vector<Object*> round = system.ControlsInReach();
  if (round.empty()) return;
  if (system.IsShiftHeld()) std::reverse(round.begin(), round.end());
  auto next = std::find(round.begin(), round.end(), system.Selected());
  next = next != round.end() ? next + 1 : std::find(round.begin(), round.end(), system.firstSelected.Get());
  Object& control = next != round.end() ? **next : *round.front();
  if (auto* scroll = control.GetInParents<ScrollView>()) scroll->Reveal(control.transform);
  system.Select(&control);
}

void EventSystemAdjustDragThreshold::Wake() {
  Runtime& runtime = GetObject().GetScene().runtime;
  const float dpi = runtime.System<Screen>().DotsPerInch();
  int& threshold = runtime.System<EventSystem>().dragThreshold;
  // With an unknown density every press would be a drag.
  if (dpi > 0) threshold = RoundHalfEven(dpi / ReferenceDpi * static_cast<float>(threshold));
}

void AdjustScrollSensitivity::Wake() {
  if (auto* scroll = Get<ScrollView>()) scroll->wheelSensitivity = Sensitivity;
}

}  // namespace Qel::UI
