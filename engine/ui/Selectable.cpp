#include "engine/ui/Selectable.h"

#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"

namespace {

void Show(const Object& object, LookState state) {
  for (IControlLook* look : object.GetAll<IControlLook>()) look->ShowState(state);
  for (const Object* child : object.Children()) {
    if (!child->Get<Selectable>()) Show(*child, state);
  }
}

EventSystem& EventsOf(const Component& component) {
  return component.GetObject().GetScene().runtime.System<EventSystem>();
}

}  // namespace

void Selectable::SetInteractable(bool value) {
  interactable = value;
  UpdateState();
}

void Selectable::SetBusy(bool value) {
  busy = value;
  UpdateState();
}

bool Selectable::IsUsable() const {
  if (!interactable || busy || !IsActiveAndEnabled()) return false;
  for (const Object* place = &GetObject(); place; place = place->Parent()) {
    const auto* group = place->Get<CanvasGroup>();
    if (group && group->Enabled() && !group->Interactable()) return false;
  }
  return true;
}

LookState Selectable::UsableState() const {
  if (isPressed && isHovered) return LookState::Pressed;
  if (isHovered) return LookState::Highlighted;
  // Whoever uses the pointer knows where it is.
  if (IsSelected() && !EventsOf(*this).IsSelectedByPointer()) return LookState::Focus;
  return LookState::Rest;
}

void Selectable::UpdateState() {
  const LookState now = busy ? LookState::Busy : IsUsable() ? UsableState() : LookState::Disabled;
  if (now == state) return;
  state = now;
  Show(GetObject(), state);
}

void Selectable::OnEnable() { UpdateState(); }

void Selectable::OnDisable() {
  isPressed = isHovered = false;
  if (IsSelected()) EventsOf(*this).Select(nullptr);
}

void Selectable::OnPointerEnter(const PointerEvent&) {
  isHovered = true;
  UpdateState();
}

void Selectable::OnPointerExit(const PointerEvent&) {
  isHovered = false;
  UpdateState();
}

void Selectable::OnPointerDown(const PointerEvent&) {
  isPressed = true;
  if (IsUsable()) Select();
  UpdateState();
}

void Selectable::OnPointerUp(const PointerEvent&) {
  isPressed = false;
  UpdateState();
}

void Selectable::Select() { EventsOf(*this).Select(&GetObject()); }
bool Selectable::IsSelected() const { return EventsOf(*this).Selected() == &GetObject(); }

void Selectable::SetNeighbours(Ref<Selectable> newAbove, Ref<Selectable> newBelow) {
  above = std::move(newAbove);
  below = std::move(newBelow);
}

Selectable* Selectable::Above() const { return above ? above.Get() : Neighbour({0, 1}); }
Selectable* Selectable::Below() const { return below ? below.Get() : Neighbour({0, -1}); }

// Prefers what lies straight in that direction to what is only near.
Selectable* Selectable::Neighbour(Vector2 direction) const {
  const auto* canvas = GetInParents<Canvas>();
  if (!canvas) return nullptr;
  const auto centre = [canvas](const Selectable& control) {
    const Transform& transform = control.GetTransform();
    return Vector2(canvas->GetTransform().ToLocal(transform.ToWorld(transform.LocalRect().Centre())));
  };
  const Vector2 from = centre(*this);
  Selectable* nearest = nullptr;
  float best = 0;
  for (Selectable* other : canvas->GetObject().GetAllInChildren<Selectable>()) {
    if (other == this || !other->IsUsable() || other->GetInParents<Canvas>() != canvas) continue;
    const Vector2 way = centre(*other) - from;
    const float length = way.Length();
    const float value = length > 0 ? Dot(way, direction) / (length * length) : 0;
    if (value > best) {
      best = value;
      nearest = other;
    }
  }
  return nearest;
}
