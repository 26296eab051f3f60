#pragma once

#include "base/Vector.h"
#include "engine/scene/Component.h"

// What lies at and below its object is drawn and hit only inside its rectangle. Clips nest.
class Clip : public Component {
 public:
  Clip* Above() const { return above; }  // the next one, or none
  // Whether a point of the canvas's plane lies inside this one and all above.
  bool Contains(Vector3 worldPoint) const;

  void OnMoved() override;
  void OnResized() override;

 private:
  friend class DrawOrder;
  Clip* above = nullptr;
};
