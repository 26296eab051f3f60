/*
 * Raises `Clicked` for clicks and Return, while the button is usable.
 */
#include "engine/ui/Button.h"

void Button::Click() {
  if (IsUsable()) Clicked.Raise();
}

void Button::OnKey(const KeyEvent& event) {
  if (event.key == Key::Return) Click();
}
