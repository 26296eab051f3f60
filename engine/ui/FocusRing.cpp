#include "engine/ui/FocusRing.h"

#include <array>

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"

namespace {

const Look& RingLook(const Theme& theme) { return theme.FindStyle("focus-ring")->In(LookState::Rest); }

// The pieces overlap, or their smooth edges would show as seams.
void Stroke(Mesh& mesh, const Outline& line, float width, Color color) {
  for (std::size_t i = 0; i < line.size(); ++i) {
    const Vector2 from = line[i], to = line[(i + 1) % line.size()];
    const float length = (to - from).Length();
    if (length <= 0) continue;
    const Vector2 ahead = (to - from) / length;
    const Vector2 over = ahead * (1 + mesh.pointSize), aside = Vector2{-ahead.y, ahead.x} * (width / 2);
    mesh.AddShape(std::array{from - over - aside, from - over + aside, to + over + aside, to + over - aside},
                  color);
  }
}

}  // namespace

// An input shows by itself that it is being edited.
void FocusRing::LateUpdate() {
  EventSystem& events = Runtime::Current().System<EventSystem>();
  const bool shows =
      !events.IsSelectedByPointer() && events.HasKeyboard() && !events.Selected()->Get<InputField>();
  Outline now = shows ? LineAround(*events.Selected()) : Outline{};
  if (now == line) return;
  line = std::move(now);
  MarkChanged();
}

Outline FocusRing::LineAround(const Object& control) const {
  constexpr float Fine = 0.1f;
  const Theme& theme = Runtime::Current().System<Theme>();
  const Look& ring = RingLook(theme);
  const auto* surface = control.Get<Surface>();
  Look shape = surface ? surface->GetLook() : Look{};
  for (float& radius : shape.radius) radius = std::max(radius, ring.radius[0]);
  const float reach = ring.gapWidth + ring.outlineWidth / 2;
  const Rect rect = control.transform.LocalRect();
  const auto [left, down, right, up] = shape.grow;
  const Rect seen{rect.x - left, rect.y - down, rect.width + left + right, rect.height + down + up};
  Outline around = OutlineOf(shape, seen, theme.slope, Fine, reach);

  const Camera* const theirs = control.GetInParents<Canvas>()->WorldCamera();
  const Camera* const own = GetInParents<Canvas>()->WorldCamera();
  for (Vector2& point : around) {
    const Vector2 onScreen = WorldToScreen(control.transform.ToWorld(point), theirs);
    point = Ray::Through(onScreen, own).Meet(GetTransform()).value_or(Vector2{});
  }
  const Rect all = GetTransform().LocalRect();
  return CutTo(around, {all.x + reach, all.y + reach, all.width - 2 * reach, all.height - 2 * reach});
}

void FocusRing::Build(Mesh& mesh, const Rect&) {
  if (line.empty()) return;
  const Look& ring = RingLook(Runtime::Current().System<Theme>());
  Stroke(mesh, line, ring.outlineWidth + 2 * ring.gapWidth, ring.gap);
  Stroke(mesh, line, ring.outlineWidth, ring.outline);
}
