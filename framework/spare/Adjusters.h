#pragma once

#include "engine/render/Camera.h"
#include "engine/templates/Field.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/ViewHelper.h"

// Components that adjust another one on their object when they wake.
namespace Qel::UI {

// Makes the box collider on its object somewhat larger than the object's rectangle.
class ScaleBoxColliderByRectTransform : public Component {
 public:
  Field<Vector3> LargeDeviceScale{this, "LargeDeviceScale", Vector3{1.1f, 1.1f, 15}};
  Field<Vector3> SmallDeviceScale{this, "SmallDeviceScale", Vector3{1.2f, 1.2f, 15}};

  void Wake() override {
    const Vector2 size = GetTransform().Size();
    const Vector3 scale = ViewHelper::IsTablet() ? *LargeDeviceScale : *SmallDeviceScale;
    if (auto* box = Get<BoxCollider>()) box->SetSize({scale.x * size.x, scale.y * size.y, scale.z});
  }
};

class AdjustScrollSensitivity : public Component {
 public:
  static constexpr float Sensitivity = 50;
  void Wake() override {
    if (auto* scroll = Get<ScrollView>()) scroll->wheelSensitivity = Sensitivity;
  }
};

// Gives the canvas on its object the main camera. Without one the canvas stays as it is.
class CanvasToMainCamera : public Component {
 public:
  void Wake() override {
    auto* canvas = Get<Canvas>();
    Camera* const camera = Camera::Main();
    if (canvas && camera) canvas->SetWorldCamera(camera);
  }
};

}  // namespace Qel::UI
