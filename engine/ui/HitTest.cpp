/*
 * Finds what lies at a point by walking the draw order from its end, where the frontmost graphics
 * are, and testing each with a ray from its canvas's camera. The first graphic that catches the
 * ray wins, and the scene's box colliders are asked only if none does. The questions about
 * covering and layers use the same test, and take an element to fill the screen if it catches hits
 * near all four corners. Only the ground is kept between calls, until the draw order's hit version
 * changes.
 */
#include "engine/ui/HitTest.h"

#include <optional>

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Selectable.h"

namespace {

// The same ray serves for all canvases before one camera.
class Rays {
 public:
  explicit Rays(Vector2 point) : point(point) {}
  const Ray& Through(const Camera* seen) {
    // An empty `ray` is tested as well because null is a valid camera: a first canvas without one
    // would equal the initial value of `camera` and find no ray.
    if (!ray || seen != camera) ray = Ray::Through(point, camera = seen);
    return *ray;
  }

 private:
  Vector2 point;
  const Camera* camera = nullptr;
  std::optional<Ray> ray;
};

// Whether the ray passes beside the surface of the control that the graphic belongs to. Slanted controls overlap, and
// their labels are upright, but the player presses what he sees.
bool PassesSlantedSide(const Graphic& graphic, const Ray& ray) {
  const auto* control = graphic.GetInParents<Selectable>();
  // A graphic outside any control is judged by a surface on its own object. Without a surface
  // nothing is cut away.
  const auto* surface = (control ? control->GetObject() : graphic.GetObject()).Get<Surface>();
  const auto point = surface ? ray.Meet(surface->GetTransform()) : std::nullopt;
  return point && surface->LeavesFree(*point);
}

bool Catches(const DrawOrder::Entry& entry, const Ray& ray) {
  if (!entry.graphic->CatchesHits() || (entry.group && !entry.group->AllBlockHits())) return false;
  const Transform& transform = entry.graphic->GetTransform();
  const auto point = ray.Meet(transform);
  return point && transform.LocalRect().Contains(*point) && !PassesSlantedSide(*entry.graphic, ray) &&
         (!entry.clip || entry.clip->Contains(ray));
}

}  // namespace

HitTest::HitTest(Runtime& runtime) : runtime(runtime), order(runtime.System<DrawOrder>()) {}

HitTest::Hit HitTest::At(Vector2 point) {
  const auto& entries = order.Entries();
  Rays rays(point);
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    Camera* const camera = entry->canvas->WorldCamera();
    if (Catches(*entry, rays.Through(camera))) return {&entry->graphic->GetObject(), camera};
  }
  const Colliders& colliders = runtime.System<Colliders>();
  // Null without colliders too, so the search ends below.
  Camera* const camera = colliders.IsEmpty() ? nullptr : Camera::Main();
  if (!camera) return {};
  const BoxCollider* const box =
      colliders.Nearest(Ray::Through(point, camera), camera->farPlane, camera->cullingMask);
  return box ? Hit{&box->GetObject(), camera} : Hit{};
}

bool HitTest::IsCovered(const Object& object, Vector2 point, bool onlyByScreen) {
  const auto& entries = order.Entries();
  Rays rays(point);
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    // Everything in front has been tested by now, so whatever comes later lies behind the object
    // and can't cover it.
    if (entry->graphic->GetObject().IsBelow(object)) return false;
    if (!Catches(*entry, rays.Through(entry->canvas->WorldCamera()))) continue;
    if (!onlyByScreen || FillsScreen(*entry)) return true;
  }
  return false;
}

bool HitTest::IsBehindDialog(const Object& object) {
  const auto& entries = order.Entries();
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    const Object& drawn = entry->graphic->GetObject();
    if (drawn.IsBelow(object)) return false;
    if (drawn.tag != InputField::BlockerTag && FillsScreen(*entry)) return true;
  }
  return true;
}

std::span<const DrawOrder::Entry> HitTest::TopLayer() {
  const std::span all = order.Entries();
  for (std::size_t index = all.size(); index-- > 0;) {
    // The element that fills the screen belongs to the layer itself. The input blocker counts
    // here, unlike in `Ground`. Without such an element everything is one layer.
    if (FillsScreen(all[index])) return all.subspan(index);
  }
  return all;
}

Object* HitTest::Ground() {
  // A matching version isn't enough: an empty `ground` is looked for again.
  if (ground && groundVersion == order.HitVersion()) return ground.Get();
  const auto& entries = order.Entries();
  groundVersion = order.HitVersion();
  // Not the lowest canvas, because that may change while the player stays where he is.
  const auto& roots = Scene::Current().Roots();
  // Stands if the loop finds no element that fills the screen.
  ground = roots.empty() ? nullptr : roots.front();
  for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry) {
    Object& drawn = entry->graphic->GetObject();
    if (drawn.tag == InputField::BlockerTag || !FillsScreen(*entry)) continue;
    ground = &drawn;
    break;
  }
  return ground.Get();
}

bool HitTest::FillsScreen(const DrawOrder::Entry& entry) const {
  const Screen& screen = runtime.System<Screen>();
  // The corners lie one pixel inside the edges: on a screen of 1920 by 1080, `right` is 1919 and
  // `top` is 1079.
  const float right = static_cast<float>(screen.Width()) - 1, top = static_cast<float>(screen.Height()) - 1;
  for (const Vector2 corner : {Vector2{1, 1}, {1, top}, {right, top}, {right, 1}}) {
    if (!Catches(entry, Ray::Through(corner, entry.canvas->WorldCamera()))) return false;
  }
  return true;
}
