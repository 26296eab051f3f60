#pragma once

#include "engine/ui/ControlEvent.h"
#include "engine/ui/Selectable.h"

// Shows which part of something long is in view, and moves it. The value is 0 at the start and 1 at the end.
class ScrollBar : public Selectable, public IPointerDrag {
 public:
  enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

  ControlEvent<float> Changed;  // raised inside the call that changes the value, only for a different value

  Direction GetDirection() const { return direction; }
  void SetDirection(Direction value);
  float Value() const { return value; }
  void Set(float value);
  float Size() const { return size; }
  void SetSize(float share);  // length of the handle, as a share of the track
  void SetHandle(Ref<Object> handle);

  void Wake() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDragBegin(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 private:
  void PlaceHandle();

  Ref<Object> handle;
  Direction direction = Direction::LeftToRight;
  float value = 0;
  float size = 0.2f;
  float grip = 0;  // where on the handle the drag took hold
};
