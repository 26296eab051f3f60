#include "framework/camerahelper/CameraMan.h"

#include <algorithm>

#include "base/Maths.h"
#include "engine/animation/Tweens.h"
#include "engine/scene/Object.h"
#include "framework/queues/Q.h"

namespace Qel::CameraHelper {

CameraSettings::CameraSettings(const Camera& camera)
    : Position(camera.GetTransform().Position()),
      Rotation(camera.GetTransform().Rotation()),
      FieldOfView(camera.fieldOfView),
      FarClipPlane(camera.farPlane) {}

void CameraSettings::Apply(Camera& camera) const {
  camera.GetTransform().SetPosition(Position);
  camera.GetTransform().SetRotation(Rotation);
  camera.fieldOfView = FieldOfView;
  camera.farPlane = FarClipPlane;
}

CameraMan::CameraMan(const std::vector<Camera*>& cameras, Camera& mainCamera, const Camera* initialCamera)
    : mainCamera(&mainCamera) {
  for (const Camera* camera : cameras) cameraMap.Add(camera->GetObject().name, CameraSettings(*camera));
  if (initialCamera && std::ranges::find(cameras, initialCamera) != cameras.end())
    CameraSettings(*initialCamera).Apply(mainCamera);
}

Queues::Step CameraMan::SetTo(const std::string& name) {
  const CameraSettings& settings = cameraMap.At(name);
  Tweens::Stop(mainCamera);
  return Queues::Q::Delegation(mainCamera->lifetime,
                               [camera = mainCamera, settings] { settings.Apply(*camera); });
}

Queues::Step CameraMan::FadeTo(const std::string& name, float duration) {
  const CameraSettings& settings = cameraMap.At(name);
  Tweens::Stop(mainCamera);
  const CameraSettings now(*mainCamera);
  if (now.Position == settings.Position && now.Rotation == settings.Rotation &&
      Approximately(now.FieldOfView, settings.FieldOfView) &&
      Approximately(now.FarClipPlane, settings.FarClipPlane)) {
    return Queues::Q::Base(true);
  }
  Transform& transform = mainCamera->GetTransform();
  Sequence movement;
  movement.Insert(0, Tweens::MoveInWorld(transform, settings.Position, duration))
      .Insert(0, Tweens::RotateInWorld(transform, settings.Rotation, duration))
      .Insert(0, Tweens::To(*mainCamera, &Camera::fieldOfView, settings.FieldOfView, duration))
      .SetTarget(mainCamera);
  return Queues::Q::Tween(movement);
}

}  // namespace Qel::CameraHelper
