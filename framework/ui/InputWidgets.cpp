#include "framework/ui/InputWidgets.h"

#include <algorithm>

#include "base/Maths.h"
#include "engine/render/Mesh.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

void HitArea::Wake() {
  if (ShowsOutlines || !ViewHelper::IsTablet()) return;
  const auto [min, max] = LargeDeviceOffsets();
  GetTransform().SetOffsetMin(min);
  GetTransform().SetOffsetMax(max);
}

std::pair<Vector2, Vector2> HitArea::LargeDeviceOffsets() const {
  const Transform& area = GetTransform();
  // One with a size of its own would otherwise shrink to a speck around its anchor.
  const bool hasOwnSize = area.AnchorMin() == area.AnchorMax();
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
  const Vector2 low = min - GetTransform().OffsetMin(), high = max - GetTransform().OffsetMax();
  outline(rect, {1, 0, 1, 0.5f});
  outline({rect.x + low.x, rect.y + low.y, rect.width + high.x - low.x, rect.height + high.y - low.y},
          {0, 0.47f, 1, 0.5f});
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
  const auto now = std::ranges::find(round, system.Selected());
  Object& control = now == round.end() ? Enter(round) : now + 1 == round.end() ? *round.front() : *now[1];
  system.Focus(control);
}

Object& EventSystemTabHandler::Enter(const std::vector<Object*>& round) {
  const EventSystem& system = Runtime::Current().System<EventSystem>();
  // A control that disables itself when used, such as the mark of the open page, passes the focus to its neighbour.
  if (const Object* const own = system.Selected(); own && own->ActiveInHierarchy()) {
    const auto next = std::ranges::find_if(round, [&](const Object* other) {
      return other->Parent() == own->Parent() &&
             (other->SiblingIndex() < own->SiblingIndex()) == system.IsShiftHeld();
    });
    const auto* selectable = own->Get<Selectable>();
    if (selectable && !selectable->Interactable() && next != round.end()) return **next;
  }
  const auto isInRound = [&](const Ref<Object>& control) { return std::ranges::count(round, control.Get()); };
  if (const auto back = std::ranges::find_if(leftBehind, isInRound); back != leftBehind.end()) {
    Object& control = **back;
    leftBehind.erase(back, leftBehind.end());
    return control;
  }
  std::erase_if(leftBehind,
                [&](const Ref<Object>& control) { return !control || control == system.Selected(); });
  // Only what lies under a popup: the header's buttons come and go with the screens, and mustn't draw the focus back.
  if (Object* const own = system.Selected()) {
    const auto* selectable = own->Get<Selectable>();
    if (own->Get<BoxCollider>() || (own->ActiveInHierarchy() && (!selectable || selectable->Interactable())))
      leftBehind.emplace_back(own);
  }
  return isInRound(system.firstSelected) ? *system.firstSelected : *round.front();
}

void EventSystemAdjustDragThreshold::Wake() {
  Runtime& runtime = GetObject().GetScene().runtime;
  const float dpi = runtime.System<Screen>().DotsPerInch();
  int& threshold = runtime.System<EventSystem>().dragThreshold;
  // An unknown density would make the threshold 0, and every press a drag.
  if (dpi > 0) threshold = RoundHalfEven(dpi / ReferenceDpi * static_cast<float>(threshold));
}

void AdjustScrollSensitivity::Wake() {
  if (auto* scroll = Get<ScrollView>()) scroll->wheelSensitivity = Sensitivity;
}

}  // namespace Qel::UI
