#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Selectable.h"

// A share of the whole, from 0 to 1: set by a drag along its rectangle, a press on it or the arrow keys. One that can't
// be used is a progress bar.
class Slider : public Selectable, public IPointerDrag, public IKeyboard {
 public:
  ControlEvent<float> Changed;

  float Value() const { return value; }
  void Set(float wanted);  // raises `Changed` only for a different value
  void SetSilently(float wanted);
  void SetFill(Ref<Object> element);  // an element on the slider that reaches from its left edge to the value

  void Wake() override { PlaceFill(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override { Follow(event); }
  void OnKey(const KeyEvent& event) override;
  bool Keeps(Key key) const override { return key == Key::Left || key == Key::Right; }

 private:
  void Follow(const PointerEvent& event);
  void PlaceFill();

  Ref<Object> fill;
  float value = 0;
};
