#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Keys.h"
#include "engine/ui/Selectable.h"

// A value in a range, set by dragging a knob along the slider's rectangle or by a press on it.
class Slider : public Selectable, public IPointerDrag, public IKeyboard {
 public:
  ControlEvent<float> Changed;

  float Value() const { return value; }
  void Set(float wanted);  // clamped to the range; raises `Changed` only for a different value
  void SetSilently(float wanted);
  float Share() const;  // the value as a share of its range
  void SetShare(float share);

  float Minimum() const { return minimum; }
  float Maximum() const { return maximum; }
  void SetMinimum(float limit);
  void SetMaximum(float limit);
  void SetWholeNumbers(bool only);

  // Elements on the slider: the fill reaches from its left edge to the value, the knob stands there.
  void SetFill(Ref<Object> element);
  void SetKnob(Ref<Object> element);

  void Wake() override { PlaceParts(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override { Follow(event); }
  void OnKey(const KeyEvent& event) override;

 private:
  float Allowed(float wanted) const;
  void Follow(const PointerEvent& event);
  void PlaceParts();

  Ref<Object> fill, knob;
  float value = 0, minimum = 0, maximum = 1;
  bool wholeNumbers = false;
};
