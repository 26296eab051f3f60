#include "engine/render/Surface.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace {

constexpr float ShineWidth = 70;
constexpr float ShadowFall = 1.5f;  // how much further it falls from a surface that is still coming down
constexpr float FoilStart = 0.94f;  // so that a band of light crosses a button right of its middle

Rect Grown(const Rect& rect, const std::array<float, 4>& by) {
  return {rect.x - by[0], rect.y - by[1], rect.width + by[0] + by[2], rect.height + by[1] + by[3]};
}

}  // namespace

const Look& Surface::GetLook() const {
  static const Look Nothing;
  return style ? style->In(state) : Nothing;
}

const Surface* Surface::Below(const Component& element) { return element.GetInParents<Surface>(); }

void Surface::SetStyle(const Style* value) {
  if (style == value) return;
  style = value;
  ShowLook();
}

void Surface::SetDone(float share) {
  if (done == share) return;
  done = share;
  MarkChanged();
}

void Surface::ShowState(LookState value) {
  if (state == value) return;
  state = value;
  ShowLook();
}

void Surface::OnEnable() {
  Graphic::OnEnable();
  if (const auto* control = GetInParents<Selectable>()) state = control->State();
  motion.Begin(GetEntrance());
}

void Surface::OnDisable() {
  motion.End();
  Graphic::OnDisable();
}

// Text and icons on a surface wear its ink.
void Surface::ShowLook() {
  for (Graphic* graphic : GetObject().GetAllInChildren<Graphic>(true)) graphic->MarkChanged();
  if (IsActiveAndEnabled()) motion.Follow();
}

void Surface::Build(Mesh& mesh, const Rect& rect) {
  if (!style) return;
  const Theme& theme = Runtime::Current().System<Theme>();
  const Look& look = style->In(state);
  const Color tint = GetColor();
  const Rect place = Grown(rect, look.grow);
  if (look.barDistance > 0) return BuildBars(mesh, place, look, theme.slope);

  const Outline outline = OutlineOf(look, place, theme.slope, mesh.pointSize);
  if (look.shadow != Vector2{}) {
    // It falls on the ground, which doesn't give way with the surface.
    Outline shadow = outline;
    for (Vector2& point : shadow) point += look.shadow * (1 + motion.Away() * ShadowFall) - motion.Shift();
    mesh.AddShape(shadow, theme.shadow * tint);
  }
  auto border = [&](Color color, float width) {
    if (color.a > 0) mesh.AddShape(OutlineOf(look, place, theme.slope, mesh.pointSize, width), color * tint);
  };
  border(look.outline, look.gapWidth + look.outlineWidth);
  border(look.gap, look.gapWidth);

  if (look.foil) {
    // The bands run across the slope, so they lie along it.
    const float across = 1 / look.foil->length / std::sqrt(1 + theme.slope * theme.slope);
    const Vector2 right{across, 0}, up{-across * theme.slope, 0};
    const Vector2 start{FoilStart - right.x * place.x - up.x * place.Top(), 0.5f};
    mesh.AddShape(outline, look.foil->texture, {start, right, up}, tint);
  } else {
    mesh.AddShape(outline, look.fill * tint);
  }
  auto part = [&](float left, float right, Color color) {
    mesh.AddShape(CutOnSlope(outline, theme.slope, left, right), color * tint);
  };
  // Lines on the slope are named by where they would cross the height 0.
  const float start = place.x - theme.slope * place.y;
  if (look.done.a > 0 && done > 0) part(start - place.width, start + place.width * done, look.done);
  if (look.foil && motion.Shine() < 1) {
    const float lean = theme.slope * place.height;
    const float x = start - lean - ShineWidth + (place.width + lean + ShineWidth) * motion.Shine();
    part(x, x + ShineWidth, Color::White.WithAlpha(0.7f));
  }
  if (look.stripes.a > 0) {
    // At rest the first one begins in the upper left corner.
    const float corner = start - theme.slope * place.height;
    for (float x = corner + look.stripeDistance * (motion.Stripes() - 1); x < start + place.width;
         x += look.stripeDistance) {
      part(x, x + look.stripeWidth, look.stripes);
    }
  }
}

void Surface::BuildBars(Mesh& mesh, const Rect& place, const Look& look, float slope) const {
  for (float x = 0; x + look.barWidth <= place.width + 0.5f; x += look.barDistance) {
    const Rect bar{place.x + x, place.y, look.barWidth + slope * place.height, place.height};
    mesh.AddShape(OutlineOf(look, bar, slope, mesh.pointSize), look.fill * GetColor());
  }
}
