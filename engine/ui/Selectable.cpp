/*
 * Boils the pointer flags, the keyboard focus and the usability of a control down to one
 * `LookState` and hands it to the graphics that draw the control. The pointer handlers change a
 * flag and then call `UpdateState`, which passes a state on only if it differs from the last one.
 * Which control is selected is not stored here but asked of `KeyboardFocus`.
 */
#include "engine/ui/Selectable.h"

#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/KeyboardFocus.h"

namespace {

// Leaves out a child with its own `Selectable`, together with all below it, since that control
// shows its own state there.
void Show(const Object& object, LookState state) {
  for (IControlLook* look : object.GetAll<IControlLook>()) look->ShowState(state);
  for (const Object* child : object.Children()) {
    if (!child->Get<Selectable>()) Show(*child, state);
  }
}

KeyboardFocus& FocusOf(const Component& component) {
  return component.GetObject().GetScene().runtime.System<KeyboardFocus>();
}

}  // namespace

void Selectable::SetInteractable(bool value) {
  interactable = value;
  UpdateState();
}

bool Selectable::IsUsable() const {
  if (!interactable || !IsActiveAndEnabled()) return false;
  // One enabled group that isn't interactable, on the control itself or anywhere above it, is
  // enough to block it.
  for (const Object* object = &GetObject(); object; object = object->Parent()) {
    const auto* group = object->Get<CanvasGroup>();
    if (group && group->Enabled() && !group->Interactable()) return false;
  }
  return true;
}

LookState Selectable::UsableState() const {
  // A press shows only under the pointer: dragging off drops the pressed look, and coming back
  // before the release restores it.
  if (isPressed && isHovered) return LookState::Pressed;
  if (isHovered) return LookState::Highlighted;
  // With the pointer, no focus needs to be shown.
  if (IsSelected() && !FocusOf(*this).IsSelectedByPointer()) return LookState::Focus;
  return LookState::Rest;
}

void Selectable::UpdateState() {
  const LookState now = IsUsable() ? UsableState() : LookState::Disabled;
  if (now == state) return;
  state = now;
  Show(GetObject(), state);
}

void Selectable::OnEnable() { UpdateState(); }

void Selectable::OnDisable() {
  // Otherwise the control would still count as hovered or pressed when it is enabled again.
  isPressed = isHovered = false;
  if (IsSelected()) FocusOf(*this).Select(nullptr);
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

void Selectable::Select() { FocusOf(*this).Select(&GetObject()); }
bool Selectable::IsSelected() const { return FocusOf(*this).Selected() == &GetObject(); }
