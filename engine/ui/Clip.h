#pragma once

#include "engine/scene/Component.h"

// What lies below its object is drawn and hit only inside its rectangle. Clips nest.
class Clip : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
};
