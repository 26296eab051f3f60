#pragma once

#include "base/Vector.h"
#include "engine/scene/Component.h"

// Places the active children of its object in their order, once for each frame in which something about them
// has changed. They keep their own size, unless the group is told to stretch them.
class LayoutGroup : public Component {
 public:
  struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
  };

  const Padding& GetPadding() const { return padding; }
  void SetPadding(const Padding& value);
  // Where the children stand in the room that is left: (0, 0) lower left, (0.5, 0.5) centre, (1, 1) upper
  // right.
  Vector2 Alignment() const { return alignment; }
  void SetAlignment(Vector2 value);

  // The size that fits the children, with padding.
  virtual Vector2 ContentSize() const = 0;

  void MarkChanged();  // lays out again in this frame's layout pass
  void RebuildNow();

  void OnEnable() override;
  void OnResized() override;
  void OnChildrenChanged() override;
};

class LinearLayoutGroup : public LayoutGroup {
 public:
  float Spacing() const { return spacing; }
  void SetSpacing(float value);
  void SetReversed(bool value);   // the last child first
  void SetStretches(bool value);  // across: children get the group's whole width or height

 protected:
  float spacing = 0;
  bool reversed = false;
  bool stretches = false;
};

// From left to right.
class HorizontalLayoutGroup : public LinearLayoutGroup {
 public:
  Vector2 ContentSize() const override;
};

// From the top down.
class VerticalLayoutGroup : public LinearLayoutGroup {
 public:
  Vector2 ContentSize() const override;
};
