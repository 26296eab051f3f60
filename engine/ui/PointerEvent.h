#pragma once

#include "base/Vector.h"
#include "engine/scene/Ref.h"

class Camera;
class Object;

// What `Pointer` tells. There is one pointer: the mouse, or the first touch.
struct PointerEvent {
  Vector2 position;         // in pixels from the lower left corner
  Vector2 movement;         // since the pointer event before
  Vector2 pressPosition;    // where the press began
  Vector2 wheel;            // notches, positive = up and right
  Ref<Object> hit;          // under the pointer, or none
  Ref<Object> pressed;      // that is being pressed, or none
  Ref<Camera> enterCamera;  // that sees the object under the pointer; none for a canvas without a camera
  Ref<Camera> pressCamera;  // that saw the object pressed last
};

// Components implement the handlers of the events that they want. An event goes to the nearest object, from the hit one
// upwards, that has a handler for its kind; all handlers on that object get it. Enter and exit go to the hit object and
// to everything above it.
//
// A handler may do anything, also deactivate or destroy its own object.
class IPointerEnter {
 public:
  virtual ~IPointerEnter() = default;
  virtual void OnPointerEnter(const PointerEvent& event) = 0;
};

class IPointerExit {
 public:
  virtual ~IPointerExit() = default;
  // Called at once when the pointer leaves, also during a press, and when what lies under a resting pointer changes.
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
  // Follows each press of the object, wherever the pointer is by then, unless it has become inactive. It comes
  // early when another object takes the drag, and when a full-screen element covers the pressed one.
  virtual void OnPointerUp(const PointerEvent& event) = 0;
};

class IPointerClick {
 public:
  virtual ~IPointerClick() = default;
  // Press and release over the same handler, unless the press has ended early.
  virtual void OnPointerClick(const PointerEvent& event) = 0;
};

// A drag goes to the pressed object, or to the nearest one above it with this handler, once the pointer has moved as
// far as the drag threshold.
class IPointerDrag {
 public:
  virtual ~IPointerDrag() = default;
  virtual void OnDragPossible(const PointerEvent& /*event*/) {}  // with the press
  virtual void OnDragBegin(const PointerEvent& /*event*/) {}
  virtual void OnDrag(const PointerEvent& event) = 0;  // once for each movement, wherever the pointer goes
  virtual void OnDragEnd(const PointerEvent& /*event*/) {}
};

class IPointerWheel {
 public:
  virtual ~IPointerWheel() = default;
  virtual void OnPointerWheel(const PointerEvent& event) = 0;
};
