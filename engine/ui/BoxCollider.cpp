/*
 * Keeps the list of enabled boxes and finds the first one that a ray meets. Boxes enter and leave
 * the list as they are enabled and disabled, and a move or a new size is reported to `DrawOrder`.
 * `Nearest` tests the boxes one by one with `Enter`.
 */
#include "engine/ui/BoxCollider.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawOrder.h"

namespace {

// Where the ray enters the box, as a factor of its direction; none when it misses. The ray is taken into the box's
// own space, so the box may be turned and scaled.
std::optional<float> Enter(const BoxCollider& box, const Ray& ray) {
  const Matrix toBox = box.GetTransform().WorldToLocal();
  const Vector3 from = toBox.Point(ray.origin), way = toBox.Direction(ray.direction),
                half = box.Size() * 0.5f;
  // Starting at 0 leaves out boxes behind the origin; a ray that starts inside a box enters it at
  // 0.
  float first = 0, last = std::numeric_limits<float>::max();
  const std::array<std::array<float, 3>, 3> sides{
      {{from.x, way.x, half.x}, {from.y, way.y, half.y}, {from.z, way.z, half.z}}};
  for (const auto& [start, step, reach] : sides) {
    // Parallel to these two sides the ray is either between them all along or never, and a
    // division by zero is avoided.
    if (step == 0) {
      if (std::abs(start) > reach) return {};
      continue;
    }
    // With a start of -5, a step of 1 and a reach of 0.5, the ray is between the sides from 4.5 to
    // 5.5. The braces matter: this form of `minmax` returns values, the one with two arguments
    // would return references to temporaries.
    const auto [near, far] = std::minmax({(-reach - start) / step, (reach - start) / step});
    first = std::max(first, near);
    last = std::min(last, far);
  }
  return first <= last ? std::optional(first) : std::nullopt;
}

}  // namespace

void BoxCollider::SetSize(Vector3 value) {
  size = value;
  OnMoved();
}

// The list holds bare pointers, so a box must be disabled before it is destroyed.
void BoxCollider::OnEnable() { GetObject().GetScene().runtime.System<Colliders>().all.push_back(this); }
void BoxCollider::OnDisable() { std::erase(GetObject().GetScene().runtime.System<Colliders>().all, this); }
void BoxCollider::OnMoved() { GetObject().GetScene().runtime.System<DrawOrder>().NoteHits(); }

BoxCollider* Colliders::Nearest(const Ray& ray, float distance, std::uint32_t layers) const {
  BoxCollider* nearest = nullptr;
  const float length = ray.direction.Length();
  for (BoxCollider* box : all) {
    // Layers wrap at 32, which keeps the shift within the width of the mask.
    if (!(layers >> (box->GetObject().layer & 31) & 1)) continue;
    const auto entered = Enter(*box, ray);
    if (!entered || *entered * length > distance) continue;
    // Each hit shortens the reach for the boxes after it. The factor times the length of the
    // direction is the distance in world units.
    distance = *entered * length;
    nearest = box;
  }
  return nearest;
}
