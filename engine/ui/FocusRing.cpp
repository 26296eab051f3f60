/*
 * Draws a closed line around the control that has the keyboard. `LateUpdate` works the line out
 * anew and asks for another mesh only if it differs from the last one; `Build` then strokes it
 * twice. The points go from the control's space to the screen and from there into the ring's own
 * rectangle, as the two canvases may have different cameras.
 */
#include "engine/ui/FocusRing.h"

#include <array>

#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/BoxCollider.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/KeyboardFocus.h"

namespace {

const Look& RingLook(const Theme& theme) { return theme.FindStyle("focus-ring")->In(LookState::Rest); }

// The pieces overlap, or their smooth edges would show as seams.
void Stroke(Mesh& mesh, const Outline& line, float width, Color color) {
  for (std::size_t i = 0; i < line.size(); ++i) {
    const Vector2 from = line[i], to = line[(i + 1) % line.size()];
    const float length = (to - from).Length();
    if (length <= 0) continue;
    const Vector2 ahead = (to - from) / length;
    // With a width of 4 and a pixel size of 1, the piece from (0, 0) to (10, 0) covers x from -2
    // to 12 and y from -2 to 2.
    const Vector2 over = ahead * (1 + mesh.pixelSize), aside = Vector2{-ahead.y, ahead.x} * (width / 2);
    mesh.AddShape(std::array{from - over - aside, from - over + aside, to + over + aside, to + over - aside},
                  color);
  }
}

// On the screen, with half the gap to its neighbours. What can be pressed in the 3D scene is flat: it lies or it stands.
Outline FaceOf(const BoxCollider& box) {
  const Vector3 half = box.Size() * 0.55f;
  const Vector3 right{half.x, 0, 0}, up = half.y < half.z ? Vector3{0, 0, half.z} : Vector3{0, half.y, 0};
  Outline face;
  for (const Vector2 corner : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}})
    face.push_back(
        WorldToScreen(box.GetTransform().ToWorld(right * corner.x + up * corner.y), Camera::Main()));
  return face;
}

}  // namespace

void FocusRing::LateUpdate() {
  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  // `HasKeyboard` has to be asked before `Selected` is dereferenced, which may be null.
  const bool shows = !focus.IsSelectedByPointer() && focus.HasKeyboard() &&
                     std::ranges::none_of(focus.Selected()->GetAll<IKeyboard>(), &IKeyboard::HidesFocus);
  Outline now = shows ? LineAround(*focus.Selected()) : Outline{};
  if (now == line) return;
  line = std::move(now);
  MarkChanged();
}

Outline FocusRing::LineAround(const Object& control) const {
  constexpr float Fine = 0.1f;
  const Theme& theme = Runtime::Current().System<Theme>();
  const Look& ring = RingLook(theme);
  // Up to the middle of the line, and at the same time half of the widest stroke in `Build`: a gap
  // of 2 and an outline of 4 give 4 here and a stroke of 8 there.
  const float reach = ring.gapWidth + ring.outlineWidth / 2;
  Outline around;
  if (const auto* box = control.Get<BoxCollider>(); box && Camera::Main()) {
    around = FaceOf(*box);
  } else {
    const auto* surface = control.Get<Surface>();
    Look shape = surface ? surface->GetLook() : Look{};
    for (float& radius : shape.radius) radius = std::max(radius, ring.radius[0]);
    const Rect rect = control.transform.LocalRect();
    const auto [left, down, right, up] = shape.grow;
    const Rect seen{rect.x - left, rect.y - down, rect.width + left + right, rect.height + down + up};
    around = OutlineOf(shape, seen, theme.slope, Fine, reach);
    const Camera* const theirs = control.GetInParents<Canvas>()->WorldCamera();
    for (Vector2& point : around) point = WorldToScreen(control.transform.ToWorld(point), theirs);
  }

  const Camera* const own = GetInParents<Canvas>()->WorldCamera();
  for (Vector2& point : around) point = Ray::Through(point, own).Meet(GetTransform()).value_or(Vector2{});
  const Rect all = GetTransform().LocalRect();
  // The margin of half a stroke keeps the whole ring inside the rectangle, even around a control
  // at its edge.
  return ClipTo(around, {all.x + reach, all.y + reach, all.width - 2 * reach, all.height - 2 * reach});
}

void FocusRing::Build(Mesh& mesh, const Rect&) {
  if (line.empty()) return;
  const Look& ring = RingLook(Runtime::Current().System<Theme>());
  // The wide stroke has to come first: the narrow one covers its middle and leaves `gapWidth` of
  // the gap colour on either side.
  Stroke(mesh, line, ring.outlineWidth + 2 * ring.gapWidth, ring.gap);
  Stroke(mesh, line, ring.outlineWidth, ring.outline);
}
