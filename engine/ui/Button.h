#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Selectable.h"

// Tells its listeners of each click, and of Return while it is selected.
class Button : public Selectable, public IPointerClick, public IKeyboard {
 public:
  ControlEvent<> Clicked;

  void Click() {
    if (IsUsable()) Clicked.Raise();
  }

  void OnPointerClick(const PointerEvent&) override { Click(); }
  void OnKey(const KeyEvent& event) override {
    if (event.key == Key::Return) Click();
  }
};
