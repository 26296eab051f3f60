#pragma once

#include <string_view>

#include "engine/scene/Component.h"

// Components that give the canvas on their object its camera when they wake.
namespace Qel::UI {

// The main camera; without one the canvas stays as it is.
class CanvasToMainCamera : public Component {
 public:
  void Wake() override;
};

// The camera that sees all screens.
class CanvasToEngineUICamera : public Component {
 public:
  static constexpr std::string_view CameraTag = "UICamera";
  void Wake() override;
};

}  // namespace Qel::UI
