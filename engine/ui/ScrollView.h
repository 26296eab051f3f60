#pragma once

#include "base/Vector.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollBar.h"

// A window onto a content that is larger than itself. Dragged, thrown, moved by the wheel, by a scroll bar or
// by code.
//
// Positions are normalised: horizontally 0 is the left end, vertically 1 the top.
class ScrollView : public Component, public IPointerDown, public IPointerDrag, public IPointerWheel {
 public:
  enum class Movement {
    Free,
    Elastic,  // springs back from beyond the ends
    Clamped,  // stops at the ends
  };

  // With the normalised position, once for each movement: dragged, thrown, or the content moved by code (then
  // in the next layout pass at the latest). Listeners may move and fill the content.
  ControlEvent<Vector2> Moved;

  bool horizontal = true;
  bool vertical = true;
  Movement movement = Movement::Elastic;
  float elasticity = 0.1f;  // seconds of the way back from beyond an end; 0 = back at once
  bool inertia = true;
  float decelerationRate = 0.135f;  // share of the velocity that is left after one second
  float wheelSensitivity = 50;      // units for each notch
  Vector2 velocity;                 // of the content, in units per second

  Transform& Viewport() const;  // its own rectangle unless set
  Transform* Content() const;
  void SetViewport(Ref<Object> value);
  void SetContent(Ref<Object> value);

  Vector2 Position() const;  // 0 to 1, and beyond while the content springs back
  void SetPosition(Vector2 value);
  void StopMovement() { velocity = {}; }

  // An attached bar shows the position and moves the content; none detaches it.
  ScrollBar* HorizontalBar() const;
  ScrollBar* VerticalBar() const;
  void SetHorizontalBar(Ref<ScrollBar> value);
  void SetVerticalBar(Ref<ScrollBar> value);

  void OnEnable() override;
  void OnDisable() override;
  void OnPointerDown(const PointerEvent& event) override;
  void OnDragBegin(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnDragEnd(const PointerEvent& event) override;
  void OnPointerWheel(const PointerEvent& event) override;
};
