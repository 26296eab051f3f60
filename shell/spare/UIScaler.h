#pragma once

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
