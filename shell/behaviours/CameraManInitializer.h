#pragma once

#include <memory>

#include "engine/render/Camera.h"
#include "engine/templates/Field.h"
#include "framework/camerahelper/CameraMan.h"

// Gives a 3D scene its camera man. The cameras below its object only mark places for the main one, so they are switched
// off once the places are recorded.
class CameraManInitializer : public Component {
 public:
  Field<Camera> MainCamera{this, "MainCamera", Optional};  // otherwise the scene's
  Field<Camera> InitialCamera{this, "InitialCamera", Optional};

  // Made at the first call, so contexts may ask before the scene has started.
  const std::shared_ptr<Qel::CameraHelper::CameraMan>& GetCameraMan();
  void Start() override { GetCameraMan(); }

 private:
  std::shared_ptr<Qel::CameraHelper::CameraMan> cameraMan;
};
