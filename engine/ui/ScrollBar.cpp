/*
 * Keeps a value and a handle size, both from 0 to 1, and shows them by anchoring the handle on the
 * track. A press or drag goes the other way: `PlaceOf` turns the pointer into a place on the
 * track, and without the grip that gives the value.
 */
#include "engine/ui/ScrollBar.h"

#include "base/Maths.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

void ScrollBar::SetDirection(Direction wanted) {
  direction = wanted;
  PlaceHandle();
}

void ScrollBar::Set(float wanted) {
  wanted = Clamp01(wanted);
  // NaN equals nothing, itself included, so it needs a test of its own.
  if (value == wanted || std::isnan(wanted)) return;
  value = wanted;
  PlaceHandle();
  Changed.Raise(value);
}

void ScrollBar::SetSize(float share) {
  size = Clamp01(share);
  PlaceHandle();
}

void ScrollBar::SetHandle(Ref<Object> element) {
  handle = std::move(element);
  PlaceHandle();
}

void ScrollBar::PlaceHandle() {
  if (!handle) return;
  // The handle's start can only move over what the handle leaves free. With value 0.25 and size
  // 0.2 it is 0.2, or 0.6 in a reversed direction.
  float start = value * (1 - size);
  if (direction == Direction::RightToLeft || direction == Direction::TopToBottom) start = 1 - size - start;
  const bool isLevel = direction == Direction::LeftToRight || direction == Direction::RightToLeft;
  if (isLevel) {
    handle->transform.SetAnchors({start, 0}, {start + size, 1});
  } else {
    handle->transform.SetAnchors({0, start}, {1, start + size});
  }
}

// Along the track, as a share of it from the start.
float ScrollBar::PlaceOf(const PointerEvent& event) const {
  const Rect rect = GetTransform().LocalRect();
  const auto point = Ray::Through(event.position, event.pressCamera.Get()).Meet(GetTransform());
  // This place leads `OnDrag` back to the present value, so nothing moves.
  if (!point || rect.width <= 0 || rect.height <= 0) return value * (1 - size) + grip;
  const Vector2 share = (*point - rect.Corner()) / rect.Size();
  switch (direction) {
    case Direction::LeftToRight:
      return share.x;
    case Direction::RightToLeft:
      return 1 - share.x;
    case Direction::BottomToTop:
      return share.y;
    case Direction::TopToBottom:
      return 1 - share.y;
  }
  return 0;
}

// A press beside the handle brings its middle there, one on it holds it where it is.
void ScrollBar::OnPointerDown(const PointerEvent& event) {
  Selectable::OnPointerDown(event);
  grip = PlaceOf(event) - value * (1 - size);
  if (grip >= 0 && grip <= size) return;
  // With value 0 and size 0.2, a press at 0.7 gets grip 0.1 and so the value 0.6 / 0.8 = 0.75.
  grip = size / 2;
  OnDrag(event);
}

void ScrollBar::OnDrag(const PointerEvent& event) {
  // A handle as long as the track has no room to move, and the division would be by zero.
  if (IsUsable() && size < 1) Set((PlaceOf(event) - grip) / (1 - size));
}
