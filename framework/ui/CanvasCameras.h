#pragma once

#include <string_view>

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Qel::UI {

// Gives the canvas on its object the camera that sees all screens.
class CanvasToEngineUICamera : public Component {
 public:
  static constexpr std::string_view CameraTag = "UICamera";
  void Wake() override {
    auto* canvas = Get<Canvas>();
    const Object* const object = GetObject().GetScene().FindWithTag(CameraTag);
    if (canvas && object) canvas->SetWorldCamera(object->Get<Camera>());
  }
};

}  // namespace Qel::UI
