#include "engine/render/Surface.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace {

constexpr float ShineWidth = 70;
constexpr float ShadowFall = 1.5f;  // how much longer the shadow is while the surface is still dropping
// The foil's offset, so that a band of light crosses buttons right of their centre.
constexpr float FoilStart = 0.94f;

Rect Grown(const Rect& rect, const std::array<float, 4>& by) {
  return {rect.x - by[0], rect.y - by[1], rect.width + by[0] + by[2], rect.height + by[1] + by[3]};
}

}  // namespace

const Look& Surface::GetLook() const {
  static const Look Nothing;
  return style ? style->In(state) : Nothing;
}

Rect Surface::Solid() const {
  const Look& look = GetLook();
  if ((look.fill * GetColor()).a < 1 || look.barDistance > 0) return {};
  const Rect bounds = Grown(GetTransform().LocalRect(), look.grow);
  const float lean = Runtime::Current().System<Theme>().slope * bounds.height;
  const float corner = std::ranges::max(look.radius);
  return Grown(bounds, {-corner - (look.leftLeans ? lean : 0), 0, -corner - (look.rightLeans ? lean : 0), 0});
}

bool Surface::LeavesFree(Vector2 point) const {
  const Look& look = GetLook();
  const Rect bounds = Grown(GetTransform().LocalRect(), look.grow);
  const float slope = Runtime::Current().System<Theme>().slope;
  // From the slanted line through the lower left corner, and from the one through the upper right corner.
  const float fromLeft = point.x - bounds.x - slope * (point.y - bounds.y);
  const float fromRight = bounds.Right() - point.x - slope * (bounds.Top() - point.y);
  return bounds.Contains(point) && ((look.leftLeans && fromLeft < 0) || (look.rightLeans && fromRight < 0));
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

// Text and icons take their colour from the surface's look, so they are redrawn too.
void Surface::ShowLook() {
  for (Graphic* graphic : GetObject().GetAllInChildren<Graphic>(true)) graphic->MarkChanged();
  if (IsActiveAndEnabled()) motion.Follow();
}

// Shared by the functions that draw the parts of one surface.
struct Surface::Pen {
  Mesh& mesh;
  const Look& look;
  const Theme& theme;
  Rect bounds;
  Color tint;
  Outline outline;
  // Where the sloped line through the lower left corner crosses the x axis. Sloped lines are identified by this value.
  float start;

  void Fill(const Outline& shape, Color color) { mesh.AddShape(shape, color * tint); }
  void FillPart(float left, float right, Color color) {
    Fill(ClipToSlope(outline, theme.slope, left, right), color);
  }
  float Lean() const { return theme.slope * bounds.height; }
};

void Surface::Build(Mesh& mesh, const Rect& rect) {
  if (!style) return;
  const Theme& theme = Runtime::Current().System<Theme>();
  const Look& look = style->In(state);
  // Without this an empty progress bar would still show its slanted edge.
  if (rect.width <= (look.leftLeans && look.rightLeans ? theme.slope * rect.height : 0)) return;
  const Rect bounds = Grown(rect, look.grow);
  Pen pen{mesh, look, theme, bounds, GetColor(), {}, bounds.x - theme.slope * bounds.y};
  if (look.barDistance > 0) return BuildBars(pen);
  pen.outline = OutlineOf(look, bounds, theme.slope, mesh.pixelSize);
  BuildShadowAndBorders(pen);
  BuildFoil(pen);
  if (Solid().width > 0) mesh.parts.push_back({nullptr, static_cast<std::uint32_t>(mesh.indices.size())});
  pen.Fill(pen.outline, look.fill);
  if (look.done.a > 0 && done > 0) {
    pen.FillPart(pen.start - bounds.width, pen.start + bounds.width * done, look.done);
  }
  BuildStripes(pen);
}

void Surface::BuildBars(Pen& pen) const {
  const auto& [mesh, look, theme, bounds, tint, outline, start] = pen;
  for (float x = 0; x + look.barWidth <= bounds.width + 0.5f; x += look.barDistance) {
    const Rect bar{bounds.x + x, bounds.y, look.barWidth + pen.Lean(), bounds.height};
    pen.Fill(OutlineOf(look, bar, theme.slope, mesh.pixelSize), look.fill);
  }
}

void Surface::BuildShadowAndBorders(Pen& pen) const {
  const Look& look = pen.look;
  if (look.shadow != Vector2{}) {
    // The shadow stays in place when the surface moves under a press.
    Outline shadow = pen.outline;
    for (Vector2& point : shadow)
      point += look.shadow * (1 + motion.RemainingEntrance() * ShadowFall) - motion.Shift();
    pen.Fill(shadow, pen.theme.shadow);
  }
  auto border = [&](Color color, float width) {
    if (color.a > 0) pen.Fill(OutlineOf(look, pen.bounds, pen.theme.slope, pen.mesh.pixelSize, width), color);
  };
  border(look.outline, look.gapWidth + look.outlineWidth);
  border(look.gap, look.gapWidth);
}

// The texture is rotated, so that its bands are parallel to the slope.
void Surface::BuildFoil(Pen& pen) const {
  if (!pen.look.foil) return;
  const float slope = pen.theme.slope;
  const float across = 1 / pen.look.foil->length / std::sqrt(1 + slope * slope);
  const Vector2 right{across, 0}, up{-across * slope, 0};
  const Vector2 start{FoilStart - right.x * pen.bounds.x - up.x * pen.bounds.Top(), 0.5f};
  pen.mesh.AddShape(pen.outline, pen.look.foil->texture, {start, right, up}, pen.tint);
  if (motion.Shine() < 1) {
    const float way = pen.bounds.width + pen.Lean() + ShineWidth;
    const float x = pen.start - pen.Lean() - ShineWidth + way * motion.Shine();
    pen.FillPart(x, x + ShineWidth, Color::White.WithAlpha(0.7f));
  }
}

void Surface::BuildStripes(Pen& pen) const {
  const Look& look = pen.look;
  if (look.stripes.a <= 0) return;
  // Without motion the first stripe starts in the upper left corner. One that would only begin at the right edge is
  // left out, because it would look like a hairline.
  const float end =
      pen.start + pen.bounds.width - (look.rightLeans ? pen.Lean() : 0) - 2 * pen.mesh.pixelSize;
  for (float x = pen.start - pen.Lean() + look.stripeDistance * (motion.Stripes() - 1); x < end;
       x += look.stripeDistance) {
    pen.FillPart(x, x + look.stripeWidth, look.stripes);
  }
}
