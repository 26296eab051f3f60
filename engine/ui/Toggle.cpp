/*
 * Flips on a click or Return while usable, and raises `Changed` after the new state is stored.
 */
#include "engine/ui/Toggle.h"

#include "engine/render/Theme.h"

void Toggle::Set(bool value) {
  // A listener that sets the same value again stops here.
  if (on == value) return;
  SetSilently(value);
  Changed.Raise(value);
}

void Toggle::SetSilently(bool value) {
  on = value;
  UpdateState();
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (IsUsable()) Set(!on);
}

void Toggle::OnKey(const KeyEvent& event) {
  if (event.key == Key::Return && IsUsable()) Set(!on);
}

// Being on is the first thing that a toggle shows.
LookState Toggle::UsableState() const { return on ? LookState::On : Selectable::UsableState(); }
