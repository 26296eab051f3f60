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
constexpr float UsualDepth = 1000;                    // seen before and behind the canvas

Vector2 ScreenSize() {
  const Screen& screen = Runtime::Current().System<Screen>();
  return {static_cast<float>(screen.Width()), static_cast<float>(screen.Height())};
}

}  // namespace

Camera* Camera::Main() {
  const Object* const object = Scene::Current().FindWithTag(MainTag);
  auto* const camera = object ? object->Get<Camera>() : nullptr;
  return camera && camera->IsActiveAndEnabled() ? camera : nullptr;
}

void Camera::Render() const { Runtime::Current().System<CanvasRenderer>().Render(*this); }

Matrix Camera::View(Vector2 pictureSize) const {
  const float aspect = pictureSize.x / pictureSize.y;
  const Matrix lens = orthographic ? Matrix::Orthographic(height * aspect, height, nearPlane, farPlane)
                                   : Matrix::Perspective(2 * std::atan(Reach(pictureSize)) / ToRadians,
                                                         aspect, nearPlane, farPlane);
  const Transform& place = GetTransform();
  return lens * Matrix::Place(place.Position(), place.Rotation(), {1, 1, 1}).Inverse();
}

Matrix Camera::UsualView(Vector2 pictureSize) {
  const float height = UsualHeight(pictureSize);
  return Matrix::Orthographic(height * pictureSize.x / pictureSize.y, height, -UsualDepth, UsualDepth);
}

float Camera::UsualHeight(Vector2 pictureSize) {
  return std::max(LeastHeight, LeastWidth * pictureSize.y / pictureSize.x);
}

float Camera::Reach(Vector2 pictureSize) const {
  return std::tan(fieldOfView / 2 * ToRadians) * UsualHeight(pictureSize) / LeastHeight;
}

Vector3 Camera::WorldToScreen(Vector3 worldPoint) const {
  const Vector2 size = ScreenSize();
  const Vector3 seen = View(size).Point(worldPoint);
  const Transform& place = GetTransform();
  const float depth = (place.Rotation().Inverse() * (worldPoint - place.Position())).z;
  return {(seen.x + 1) / 2 * size.x, (seen.y + 1) / 2 * size.y, depth};
}

Vector3 Camera::ScreenToWorld(Vector3 screenPoint) const {
  const Vector2 size = ScreenSize();
  const Transform& place = GetTransform();
  const float reach = orthographic ? height / 2 : Reach(size) * screenPoint.z;
  const Vector2 share{screenPoint.x / size.x * 2 - 1, screenPoint.y / size.y * 2 - 1};
  const Vector3 seen{share.x * reach * size.x / size.y, share.y * reach, screenPoint.z};
  return place.Position() + place.Rotation() * seen;
}
