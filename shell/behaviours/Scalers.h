#pragma once

#include "engine/templates/Field.h"
#include "engine/ui/Canvas.h"

// Draws everything on its canvas larger on phones.
class UIScaler : public Component {
 public:
  static constexpr float ScaleFactor = 1.2f;

  void Wake() override;
  void Start() override;

  void ScaleUp();
  bool IsScaledUp() const;
  void Reset();

 private:
  Ref<Canvas> canvas;
  Vector2 initialResolution;
};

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
