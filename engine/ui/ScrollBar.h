#pragma once

#include "engine/templates/Values.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/Selectable.h"

// Shows which part of something long is in view, and moves it. The value is 0 at the start and 1 at the end.
class ScrollBar : public Selectable, public IPointerDrag {
 public:
  enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };

  ControlEvent<float> Changed;  // raised inside the call that changes the value, only for a different one

  Direction GetDirection() const { return direction; }
  void SetDirection(Direction wanted);
  float Value() const { return value; }
  void Set(float wanted);  // clamped
  float Size() const { return size; }
  void SetSize(float share);  // of the handle on the track
  void SetHandle(Ref<Object> element);

  void Wake() override { PlaceHandle(); }
  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

 private:
  float PlaceOf(const PointerEvent& event) const;
  void PlaceHandle();

  Ref<Object> handle;
  Direction direction = Direction::LeftToRight;
  float value = 0;
  float size = 0.2f;
  float grip = 0;  // from the handle's start to where it was taken
};

constexpr auto NamesOf(ScrollBar::Direction) {
  return NamedValues<ScrollBar::Direction>({{"left-to-right", ScrollBar::Direction::LeftToRight},
                                            {"right-to-left", ScrollBar::Direction::RightToLeft},
                                            {"bottom-to-top", ScrollBar::Direction::BottomToTop},
                                            {"top-to-bottom", ScrollBar::Direction::TopToBottom}});
}
