#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "base/Vector.h"
#include "base/signals/Signal.h"
#include "engine/scene/Ref.h"
#include "engine/ui/HitTest.h"
#include "engine/ui/PointerEvent.h"

class DrawOrder;
class KeyboardFocus;
class Object;
class PressGuard;
class Runtime;

// Brings the pointer's events to the objects of the scene. The window, the picture tool and tests all enter here, and
// each event is hit-tested against the scene as it is at that moment.
//
// A full-screen element that catches hits thus blocks all input below it from the moment when it is active. It also
// ends a press that began before.
class Pointer {
 public:
  static constexpr int UsualDragThreshold = 10;

  explicit Pointer(Runtime& runtime);

  // Points are in pixels from the lower left corner.
  void Move(Vector2 position);
  void Press(Vector2 position);
  void Release(Vector2 position);
  void CutShort();              // ends a press without a click or a drop
  void Leave();                 // it has left the window
  void Wheel(Vector2 notches);  // positive = up and right

  Signal<> Released;  // raised when a press has ended, after everyone concerned has got their events

  const PointerEvent& Now() const { return event; }  // where it is and what it meets, with or without a press
  std::optional<Vector2> Touch() const;              // its position while it is pressed
  // Whether a press is under way that explores what it comes across. One that was refused doesn't, nor one that may
  // become a drag.
  bool IsExploring() const { return isPressing && !dragging; }
  // During `OnPointerUp`: whether the press has ended because something has covered the pressed object or the window.
  bool IsCutShort() const { return isCutShort; }

  int dragThreshold = UsualDragThreshold;  // pixels that turn a press into a drag

 private:
  void Follow(Vector2 position);  // moves the pointer, and does whatever follows from what is under it now
  void Hover(const HitTest::Hit& hit);
  void EndPress();

  DrawOrder& order;
  HitTest& hits;
  PressGuard& guard;
  KeyboardFocus& focus;

  PointerEvent event;
  bool isInside = false;  // above the window
  std::uint64_t hitVersion = 0;
  std::vector<Ref<Object>> hovered;  // the hit object and all above it

  Vector2 controlPosition;  // of the last press that a control has taken; no other press uncovers anything
  bool isHeld = false;      // the button or finger is down
  bool isPressing = false;  // the press still counts
  bool isDragging = false;
  bool isCutShort = false;
  Ref<Object> clicking;  // gets the click if the release is over it, too
  Ref<Object> dragging;  // gets the drag once the pointer has moved far enough
};
