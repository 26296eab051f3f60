#pragma once

#include "engine/scene/Component.h"

// What an element asks of the layout group that places it.
class LayoutElement : public Component {
 public:
  // Its share of the room that the others leave, along the group's direction; 0 = it keeps its size.
  float Stretch() const { return stretch; }
  void SetStretch(float value);
  // The group passes over it.
  bool IsIgnored() const { return ignored; }
  void SetIgnored(bool value);

  void OnEnable() override;
  void OnDisable() override;

 private:
  float stretch = 0;
  bool ignored = false;
};
