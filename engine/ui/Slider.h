#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Selectable.h"

// A value in a range, set by dragging a handle along a track. The value is 0 to 1 unless the range is set.
class Slider : public Selectable, public IPointerDrag, public IKeyboard {
 public:
  ControlEvent<float> Changed;

  float Value() const { return value; }
  void Set(float value);  // clamped; raises `Changed` only for a different value
  void SetSilently(float value);
  float Share() const;  // the value as a share of the range
  void SetShare(float share);

  float Minimum() const { return minimum; }
  float Maximum() const { return maximum; }
  void SetRange(float minimum, float maximum);
  void SetWholeNumbers(bool value);

  // Both are placed by their anchors: the fill from the left end to the value, the handle at the value.
  void SetParts(Ref<Object> fill, Ref<Object> handle);

  void Wake() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnKey(const KeyEvent& event) override;

 private:
  void Follow(const PointerEvent& event);
  void PlaceParts();

  Ref<Object> fill, handle;
  float value = 0, minimum = 0, maximum = 1;
  bool wholeNumbers = false;
};
