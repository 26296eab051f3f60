/*
 * Builds the camera man at the first request and returns the same one afterwards, so it does not
 * matter whether a context or Start asks first.
 */
#include "shell/behaviours/CameraManInitializer.h"

const std::shared_ptr<Qel::CameraHelper::CameraMan>& CameraManInitializer::GetCameraMan() {
  if (cameraMan) return cameraMan;
  Camera* const main = MainCamera ? MainCamera.Get() : Camera::Main();
  // Thrown before anything is stored or switched off, so a later call can try again.
  if (!main) throw InvalidOperationError("The scene has no main camera to move.");
  const auto places = GetObject().GetAllInChildren<Camera>(true);
  cameraMan = std::make_shared<Qel::CameraHelper::CameraMan>(places, *main, InitialCamera.Get());
  for (const Camera* place : places) place->GetObject().SetActive(false);
  return cameraMan;
}
