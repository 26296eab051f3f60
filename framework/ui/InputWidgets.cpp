#include "framework/ui/InputWidgets.h"

#include "base/Maths.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/ViewHelper.h"

namespace Qel::UI {

void HitArea::Wake() {
  if (!ViewHelper::IsTablet()) return;
  GetTransform().SetOffsetMin(LargeDeviceOffsetMin);
  GetTransform().SetOffsetMax(LargeDeviceOffsetMax);
}

void ScaleBoxColliderByRectTransform::Wake() {
  const Vector2 size = GetTransform().Size();
  const Vector3 scale = ViewHelper::IsTablet() ? *LargeDeviceScale : *SmallDeviceScale;
  if (auto* box = Get<BoxCollider>()) box->SetSize({scale.x * size.x, scale.y * size.y, scale.z});
}

void EventSystemTabHandler::Update() {
  EventSystem& system = GetObject().GetScene().runtime.System<EventSystem>();
  if (!system.WentDown(Key::Tab)) return;
  const auto controlOn = [](const Object* object) { return object ? object->Get<Selectable>() : nullptr; };
  const bool up = system.IsShiftHeld();
  Selectable* next = controlOn(system.Selected());
  if (next) next = up ? next->Above() : next->Below();
  if (!next) next = controlOn(up ? system.LastSelected() : system.firstSelected.Get());
  if (!next) return;
  if (auto* field = next->Get<InputField>()) field->OnPointerClick({});
  next->Select();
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
