#pragma once

#include <string>
#include <vector>

#include "base/Quaternion.h"
#include "base/Vector.h"
#include "base/collections/Dictionary.h"
#include "engine/render/Camera.h"
#include "framework/queues/IQueueable.h"

namespace Qel::CameraHelper {

// Where a camera stood and what it saw when it was recorded.
struct CameraSettings {
  CameraSettings() = default;
  explicit CameraSettings(const Camera& camera);
  void Apply(Camera& camera) const;

  Vector3 Position;
  Quaternion Rotation;
  float FieldOfView = 0;
  float FarClipPlane = 0;
};

// Moves the main camera between places that other cameras of the scene mark. They are known by their objects' names and
// recorded once; an unknown name is an error.
class CameraMan {
 public:
  // The main camera begins at the initial camera's place, if that camera is among `cameras`.
  CameraMan(const std::vector<Camera*>& cameras, Camera& mainCamera, const Camera* initialCamera = nullptr);

  // `SetTo` and `FadeTo` stop a movement that is under way at once, not only when their step is played.
  Queues::Step SetTo(const std::string& name);
  Queues::Step FadeTo(const std::string& name, float duration);  // keeps the far clip plane

 private:
  Dictionary<std::string, CameraSettings> cameraMap;
  Ref<Camera> mainCamera;
};

}  // namespace Qel::CameraHelper
