/*
 * Sizes and places canvases so that they fill the view of their camera or the window, and converts
 * between screen points and the world. Only an outermost canvas is fitted; those nested in it
 * follow through their parent, and one in the world merely cancels its parent's transform.
 * `Canvases` repeats the fitting when the window is resized and, in the layout step, when a camera
 * has changed. `Ray` and `WorldToScreen` use the same scale as the fitting when there is no
 * camera.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <utility>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/DrawOrder.h"

namespace {

// The distance of a canvas from an orthographic camera. Any value between the clip planes does.
constexpr float Distance = 100;

}  // namespace

// The nearest canvas with an order of its own decides, beginning with this one; without any it is
// 0.
int Canvas::SortingOrder() const {
  for (const Object* above = &GetObject(); above; above = above->Parent()) {
    const auto* canvas = above->Get<Canvas>();
    if (canvas && canvas->order) return *canvas->order;
  }
  return 0;
}

void Canvas::SetSortingOrder(int value) {
  order = value;
  GetObject().GetScene().runtime.System<DrawOrder>().NoteOrder();
}

const Canvas& Canvas::Outermost() const {
  const Canvas* outermost = this;
  // The search stops at a canvas in the world, which is the outermost for all that is nested in
  // it.
  for (const Object* above = GetObject().Parent(); above && !outermost->isInWorld; above = above->Parent()) {
    if (const auto* canvas = above->Get<Canvas>()) outermost = canvas;
  }
  return *outermost;
}

Canvas& Canvas::Outermost() { return const_cast<Canvas&>(std::as_const(*this).Outermost()); }

void Canvas::SetDesignSize(Vector2 value) {
  designSize = value;
  Fit();
}

// A camera set on a nested canvas has no effect here; the outermost one decides.
Camera* Canvas::WorldCamera() const { return Outermost().camera.Get(); }

void Canvas::SetWorldCamera(Ref<Camera> value) {
  camera = std::move(value);
  Fit();
}

void Canvas::Wake() {
  if (isInWorld) camera = Camera::Main();
  // The canvas must have its size before its children wake, because lists measure their space only once.
  Fit();
  GetObject().GetScene().runtime.System<Canvases>().all.emplace_back(this);
}

Canvas::View Canvas::Seen() const {
  const Camera* const eye = camera.Get();
  const Vector2 screen = Runtime::Current().System<Screen>().Size();
  const float usual = Camera::UsualHeight(screen);
  if (!eye) return {{}, usual, 0};
  const Matrix& eyeToWorld = eye->GetTransform().LocalToWorld();
  // A perspective camera gets the canvas at the distance where it sees the usual height: with a
  // height of 10 and a reach of 0.5 that is 10 / 2 / 0.5 = 10 units.
  return eye->orthographic ? View{eyeToWorld, eye->height, Distance}
                           : View{eyeToWorld, usual, usual / 2 / eye->Reach(screen)};
}

// Cancels the parent's transform, which changes with the window and during screen transitions.
void Canvas::CancelParentTransform() {
  Transform& transform = GetTransform();
  const Matrix above = transform.Parent() ? transform.Parent()->LocalToWorld() : Matrix();
  // This runs in each layout step, so it ends early while the parent stays the same. A height of 0
  // means that it has not run yet; the 1 set below serves only as that mark.
  if (fitted.height != 0 && above == fitted.toWorld) return;
  fitted = {above, 1};
  transform.SetRotation({});
  transform.SetScale({1, 1, 1});
  transform.SetPosition({});
}

void Canvas::Fit() {
  if (isInWorld) return CancelParentTransform();
  if (&Outermost() != this) return;
  fitted = Seen();
  const Vector2 pixels = Runtime::Current().System<Screen>().Size();
  // The smaller ratio makes the whole design fit, and the other side gets the spare room: a design
  // of 1000 x 500 in a window of 2000 x 2000 has ratios of 2 and 4, so the canvas becomes 1000 x
  // 1000. At a visible height of 10 its scale is then 0.01.
  const Vector2 size = pixels / std::min(pixels.x / designSize.x, pixels.y / designSize.y);
  const float scale = fitted.height / size.y;

  Transform& transform = GetTransform();
  transform.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  transform.SetSizeDelta(size);
  transform.SetScale({scale, scale, scale});
  if (const Camera* const eye = camera.Get()) {
    const Transform& eyeTransform = eye->GetTransform();
    transform.SetRotation(eyeTransform.Rotation());
    transform.SetPosition(eyeTransform.Position() + eyeTransform.Rotation() * Vector3{0, 0, fitted.distance});
  }
}

Canvases::Canvases(Runtime& runtime) {
  runtime.System<Screen>().OnResize(runtime.lifetime, [this] {
    // Canvases without a camera depend on the window alone and are fitted again only here, as
    // `Follow` passes over them. Refs may be empty, since they are cleared out only in `Follow`.
    for (const Ref<Canvas>& canvas : all) {
      if (canvas) canvas->Fit();
    }
  });
  runtime.On(FrameStep::Layout, runtime.lifetime, [this] { Follow(); });
}

void Canvases::Follow() {
  // Must come first, because the loop uses the refs without testing them.
  std::erase_if(all, [](const Ref<Canvas>& canvas) { return !canvas; });
  for (const Ref<Canvas>& canvas : all) {
    if (canvas->isInWorld || (canvas->camera && canvas->Seen() != canvas->fitted)) canvas->Fit();
  }
}

Ray Ray::Through(Vector2 screenPoint, const Camera* camera) {
  if (camera) {
    const Vector3 near = camera->ScreenToWorld({screenPoint.x, screenPoint.y, camera->nearPlane});
    const Vector3 beyond = camera->ScreenToWorld({screenPoint.x, screenPoint.y, camera->nearPlane + 1});
    // The direction spans one unit of depth and is not normalized, so factors along the ray are
    // not world distances.
    return {near, beyond - near};
  }
  const Vector2 screen = Runtime::Current().System<Screen>().Size();
  // Moves the origin to the middle of the screen and scales to world units: on 1000 x 500 pixels
  // with a usual height of 10, (750, 250) becomes (5, 0).
  const Vector2 position = (screenPoint - screen / 2) * (Camera::UsualHeight(screen) / screen.y);
  return {{position.x, position.y, -Distance}, Vector3::Forward};
}

// Gives the point in the rectangle's own units, counted from its local origin. It may lie outside
// the rectangle, so the caller has to compare it with the bounds.
std::optional<Vector2> Ray::Meet(const Transform& rectangle) const {
  const Matrix& matrix = rectangle.LocalToWorld();
  const Vector3 right{matrix.m[0], matrix.m[1], matrix.m[2]};
  const Vector3 up{matrix.m[4], matrix.m[5], matrix.m[6]};
  const Vector3 corner{matrix.m[12], matrix.m[13], matrix.m[14]};
  const Vector3 normal = Cross(right, up);
  const float area = Dot(normal, normal);
  const float slant = Dot(normal, direction);
  // No answer if the axes span no area, as with a scale of 0, or if the ray runs parallel to the
  // plane.
  if (area == 0 || slant == 0) return {};
  const float distance = Dot(normal, corner - origin) / slant;
  if (distance < 0) return {};
  const Vector3 point = origin + direction * distance - corner;
  // Splits the point into shares of both axes, which also works if they are scaled or not
  // perpendicular: with `right` = (2, 0, 0) and `up` = (0, 1, 0), the point (4, 0, 0) gives 8 / 4
  // = 2 for x.
  return Vector2{Dot(Cross(point, up), normal) / area, Dot(Cross(right, point), normal) / area};
}

Vector2 WorldToScreen(Vector3 worldPoint, const Camera* camera) {
  if (camera) return Vector2(camera->WorldToScreen(worldPoint));
  const Vector2 screen = Runtime::Current().System<Screen>().Size();
  // The reverse of `Ray::Through` without a camera: (5, 0) becomes (750, 250) again on that
  // screen.
  return Vector2(worldPoint) * (screen.y / Camera::UsualHeight(screen)) + screen / 2;
}
