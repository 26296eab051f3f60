/*
 * Builds the matrices that lead from the world to clip space, and converts points between world
 * and screen in both directions. Both conversions use the current screen size and the eye's
 * position and rotation, so the object's own scale has no effect.
 */
#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>

#include "base/Maths.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace {

constexpr float LeastHeight = 144, LeastWidth = 192;  // of the usual view, in world units
constexpr float UsualDepth = 1000;                    // visible in front of the canvas and behind it

}  // namespace

Camera* Camera::Main() {
  const Object* const object = Scene::Current().FindWithTag(MainTag);
  auto* const camera = object ? object->Get<Camera>() : nullptr;
  return camera && camera->IsActiveAndEnabled() ? camera : nullptr;
}

void Camera::Render() const { Runtime::Current().System<CanvasRenderer>().Render(*this); }

Matrix Camera::ViewProjection(Vector2 pictureSize) const {
  const float aspect = pictureSize.x / pictureSize.y;
  // `Reach` is the tangent of half the angle, so it is turned back into a full angle in degrees.
  const Matrix projection = orthographic ? Matrix::Orthographic(height * aspect, height, nearPlane, farPlane)
                                         : Matrix::Perspective(2 * std::atan(Reach(pictureSize)) / ToRadians,
                                                               aspect, nearPlane, farPlane);
  const Transform& eye = GetTransform();
  return projection * Matrix::Compose(eye.Position(), eye.Rotation(), {1, 1, 1}).Inverse();
}

Matrix Camera::DefaultViewProjection(Vector2 pictureSize) {
  const float height = UsualHeight(pictureSize);
  return Matrix::Orthographic(height * pictureSize.x / pictureSize.y, height, -UsualDepth, UsualDepth);
}

float Camera::UsualHeight(Vector2 pictureSize) {
  // A picture of 600 by 800 gets 192 * 800 / 600 = 256, which keeps it 192 wide; one of 1600 by
  // 900 would get 108 and is raised to 144.
  return std::max(LeastHeight, LeastWidth * pictureSize.y / pictureSize.x);
}

float Camera::Reach(Vector2 pictureSize) const {
  return std::tan(fieldOfView / 2 * ToRadians) * UsualHeight(pictureSize) / LeastHeight;
}

Vector3 Camera::WorldToScreen(Vector3 worldPoint) const {
  const Vector2 size = Runtime::Current().System<Screen>().Size();
  const Vector3 clip = ViewProjection(size).Point(worldPoint);
  const Transform& eye = GetTransform();
  // Measured along the eye's z axis, not taken from clip space, so that `ScreenToWorld` can use it
  // as it is.
  const float depth = (eye.Rotation().Inverse() * (worldPoint - eye.Position())).z;
  return {(clip.x + 1) / 2 * size.x, (clip.y + 1) / 2 * size.y, depth};
}

Vector3 Camera::ScreenToWorld(Vector3 screenPoint) const {
  const Vector2 size = Runtime::Current().System<Screen>().Size();
  const Transform& eye = GetTransform();
  // Half the visible height at this depth. In perspective it grows with the depth, so a depth of 0
  // gives the eye's own position for every screen point.
  const float reach = orthographic ? height / 2 : Reach(size) * screenPoint.z;
  const Vector2 share{screenPoint.x / size.x * 2 - 1, screenPoint.y / size.y * 2 - 1};
  const Vector3 seen{share.x * reach * size.x / size.y, share.y * reach, screenPoint.z};
  return eye.Position() + eye.Rotation() * seen;
}
