#pragma once

#include "base/Vector.h"
#include "engine/scene/Ref.h"

class Camera;
class Object;

// What the event system tells about the pointer. There is one pointer: the mouse, or the first touch.
struct PointerEvent {
  Vector2 position;         // in pixels from the lower left corner
  Vector2 movement;         // since the pointer event before
  Vector2 pressPosition;    // where the press began
  Vector2 wheel;            // notches, positive = up and right
  Ref<Camera> enterCamera;  // that saw the object under the pointer; none for a canvas without one
  Ref<Camera> pressCamera;  // that saw the object pressed last
  Ref<Object> hit;          // under the pointer now
  Ref<Object> pressed;      // that got the press, or none
  bool dragging = false;    // a drag is going on
};

// Components implement what they want to hear of. An event goes to the nearest object, from the hit one
// upwards, that has a handler for its kind; all handlers on that object get it. Enter and exit go to the hit
// object and everything above it.
//
// Handlers may do anything, also deactivate or destroy their own object.
class IPointerEnter {
 public:
  virtual ~IPointerEnter() = default;
  virtual void OnPointerEnter(const PointerEvent& event) = 0;
};
class IPointerExit {
 public:
  virtual ~IPointerExit() = default;
  // At once when the pointer leaves, also during a press, and when what lies under a resting pointer changes.
  virtual void OnPointerExit(const PointerEvent& event) = 0;
};
class IPointerDown {
 public:
  virtual ~IPointerDown() = default;
  virtual void OnPointerDown(const PointerEvent& event) = 0;
};
class IPointerUp {
 public:
  virtual ~IPointerUp() = default;
  // Follows each `OnPointerDown`, wherever the pointer is by then.
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};
class IPointerClick {
 public:
  virtual ~IPointerClick() = default;
  // Press and release over the same handler, unless another object took the drag.
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};
// From the pressed object upwards, once the pointer has moved further than the drag threshold.
class IPointerDrag {
 public:
  virtual ~IPointerDrag() = default;
  virtual void OnDragBegin(const PointerEvent& /*event*/) {}
  virtual void OnDrag(const PointerEvent& event) = 0;  // once for each movement, wherever the pointer goes
  virtual void OnDragEnd(const PointerEvent& /*event*/) {}
};
class IPointerWheel {
 public:
  virtual ~IPointerWheel() = default;
  virtual void OnPointerWheel(const PointerEvent& event) = 0;
};
