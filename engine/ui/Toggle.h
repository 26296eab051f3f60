#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Selectable.h"

// A switch that is on or off.
class Toggle : public Selectable, public IPointerClick, public IKeyboard {
 public:
  ControlEvent<bool> Changed;

  bool IsOn() const { return on; }
  void Set(bool value);          // raises `Changed` when the value differs
  void SetSilently(bool value);  // raises nothing

  void OnPointerClick(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override;

 protected:
  LookState UsableState() const override;

 private:
  bool on = false;
};
