#pragma once

#include "engine/templates/Field.h"

namespace Behaviours {

// Shrinks what was made for wide screens until it fits between the sides of a narrower one.
class ScreenRatioScaler : public Component {
 public:
  Field<float> FullScaleRatio{this, "FullScaleRatio", 16.0f / 9};
  Fields<Transform> ScreenScaleWrappers{this, "ScreenScaleWrappers"};

  void Update() override;

 private:
  float currentScale = 1.001f;  // an impossible value, so that the first frame sets the scale
};

}  // namespace Behaviours
