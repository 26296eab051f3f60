#pragma once

#include "base/Vector.h"
#include "engine/scene/Component.h"

// What an element asks of the layout group that places it.
class LayoutElement : public Component {
 public:
  // It is made at least this large.
  Vector2 MinimumSize() const { return minimum; }
  void SetMinimumSize(Vector2 value);
  // Its share of the room that the others leave, along the group's direction; 0 = it keeps its size.
  float Stretch() const { return stretch; }
  void SetStretch(float value);
  // The group passes over it.
  bool IsIgnored() const { return ignored; }
  void SetIgnored(bool value);

  void OnEnable() override;
  void OnDisable() override;

 private:
  Vector2 minimum;
  float stretch = 0;
  bool ignored = false;
};
