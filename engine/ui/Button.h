#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Selectable.h"

// Calls its listeners on each click, and on Return while it is selected.
class Button : public Selectable, public IPointerClick, public IKeyboard {
 public:
  ControlEvent<> Clicked;

  void Click();  // as the pointer does: nothing happens while the button can't be used

  void OnPointerClick(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override;
};
