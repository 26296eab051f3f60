#pragma once

#include "engine/scene/Component.h"

struct Ray;

// What lies at and below its object is drawn and hit only inside its rectangle. Clips nest.
class Clip : public Component {
 public:
  Clip* Above() const { return above; }  // the next one, or none
  // Whether what is seen along the ray lies inside this one and all above.
  bool Contains(const Ray& ray) const;

  void OnMoved() override;
  void OnResized() override;

 private:
  friend class DrawOrder;
  Clip* above = nullptr;
};
