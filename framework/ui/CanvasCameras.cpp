/*
 * On waking, each component hands a camera to the canvas on its own object, either the main one or
 * that of the tagged object; without a canvas or such a source nothing changes.
 */
#include "framework/ui/CanvasCameras.h"

#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Qel::UI {

void CanvasToMainCamera::Wake() {
  auto* canvas = Get<Canvas>();
  Camera* const camera = Camera::Main();
  if (canvas && camera) canvas->SetWorldCamera(camera);
}

void CanvasToEngineUICamera::Wake() {
  auto* canvas = Get<Canvas>();
  const Object* const object = GetObject().GetScene().FindWithTag(CameraTag);
  if (canvas && object) canvas->SetWorldCamera(object->Get<Camera>());
}

}  // namespace Qel::UI
