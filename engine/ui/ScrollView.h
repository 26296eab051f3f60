#pragma once

#include <optional>

#include "base/Vector.h"
#include "engine/templates/Values.h"
#include "engine/ui/ControlEvent.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollBar.h"

// A window onto a content that is larger than itself: dragged, thrown, moved by the wheel, by a scroll bar or by
// code. The content is an element on it.
//
// Positions are shares of the way that the content can move: horizontally 0 is the left end, vertically 1 the top.
class ScrollView : public Component, public IPointerDrag, public IPointerWheel {
 public:
  enum class Movement {
    Free,
    Elastic,  // springs back from beyond the ends
    Clamped,  // stops at the ends
  };

  // Raised with the position, once for each frame in which the content has moved for any reason. Movements after the
  // step `LateUpdate` are reported in the next frame. Listeners may move and fill the content.
  ControlEvent<Vector2> Moved;

  bool horizontal = true;
  bool vertical = true;
  Movement movement = Movement::Elastic;
  float elasticity = 0.1f;  // seconds that the way back from beyond an end takes, about; 0 = back at once
  bool inertia = true;
  float decelerationRate = 0.135f;  // share of the velocity that is left after one second
  float wheelSensitivity = 150;     // units for each notch
  Vector2 velocity;                 // of the content, in units per second

  Transform* Content() const;
  void SetContent(Ref<Object> element);

  Vector2 Position() const;  // goes beyond 0 and 1 while the content springs back
  void SetPosition(Vector2 shares);
  void MoveContent(Vector2 way);  // stops at the ends
  bool CanMove(Vector2 way) const;
  void Reveal(const Transform& element);                        // on the content, by the shortest way
  bool IsNear(const Transform& element, float distance) const;  // in view, or at most this far from it

  // An attached bar mirrors the position and moves the content; it is hidden while there is nothing to scroll. Null
  // detaches the bar.
  ScrollBar* HorizontalBar() const { return horizontalBar.Get(); }
  ScrollBar* VerticalBar() const { return verticalBar.Get(); }
  void SetHorizontalBar(Ref<ScrollBar> bar);
  void SetVerticalBar(Ref<ScrollBar> bar);

  void LateUpdate() override;
  void OnDisable() override;
  void OnDragPossible(const PointerEvent& event) override;
  void OnDragBegin(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnDragEnd(const PointerEvent& event) override;
  void OnPointerWheel(const PointerEvent& event) override;

 private:
  // What the position follows from, in the view's units.
  struct Extents {
    Rect view;
    Rect content;  // never smaller than the view
    bool operator==(const Extents&) const = default;
  };
  Extents CurrentExtents() const;
  Vector2 Possible(Vector2 way) const;  // without going beyond an end
  Rect RectOf(const Transform& element) const;
  void Move(Vector2 way);
  void MoveByItself(float seconds);
  void OnHorizontalBar(float value);
  void OnVerticalBar(float value);
  void ShowBars(const Extents& extents);
  std::optional<Vector2> PointOf(const PointerEvent& event) const;

  Ref<Object> content;
  Ref<ScrollBar> horizontalBar, verticalBar;
  Extents lastExtents;
  Vector2 dragPoint;   // where the pointer was
  Vector2 draggedWay;  // of the content in this frame
  bool isDragged = false;
  bool isShowingBars = false;
};

// Whether a scroll view would have to move to show the control.
bool IsScrolledAway(const Object& control);

constexpr auto NamesOf(ScrollView::Movement) {
  return NamedValues<ScrollView::Movement>({{"free", ScrollView::Movement::Free},
                                            {"elastic", ScrollView::Movement::Elastic},
                                            {"clamped", ScrollView::Movement::Clamped}});
}
