#pragma once

#include "engine/scene/Component.h"

struct Ray;

// What lies at and below its object is drawn and hit only inside its rectangle. Clips nest.
class Clip : public Component {
 public:
  Clip* Above() const { return above; }  // the next clip above, or none
  // Whether the ray meets the rectangles of this clip and of all clips above it.
  bool Contains(const Ray& ray) const;

  void OnMoved() override;
  void OnResized() override;

 private:
  friend class DrawOrder;
  Clip* above = nullptr;
};
