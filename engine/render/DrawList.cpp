/*
 * Rectangle arithmetic for scissors and redrawn areas, plus the state test that lets neighbouring
 * draw calls merge.
 */
#include "engine/render/DrawList.h"

#include <algorithm>

PixelRect PixelRect::Intersect(const PixelRect& other) const {
  const int left = std::max(x, other.x), right = std::min(x + width, other.x + other.width);
  const int bottom = std::max(y, other.y), top = std::min(y + height, other.y + other.height);
  // Rectangles that don't meet would give negative sizes; clamped to 0, they count as `Empty()`.
  return {left, bottom, std::max(0, right - left), std::max(0, top - bottom)};
}

PixelRect PixelRect::Unite(const PixelRect& other) const {
  // Without this, a default rectangle would stretch the union to the origin.
  if (Empty()) return other;
  if (other.Empty()) return *this;
  const int left = std::min(x, other.x), right = std::max(x + width, other.x + other.width);
  const int bottom = std::min(y, other.y), top = std::max(y + height, other.y + other.height);
  return {left, bottom, right - left, top - bottom};
}

std::array<PixelRect, 4> PixelRect::Without(const PixelRect& hole) const {
  const PixelRect cut = Intersect(hole);
  if (cut.Empty()) return {*this};
  const int right = cut.x + cut.width, top = cut.y + cut.height;
  // Strips below and above take the full width, the side ones only the cut's height, so none
  // overlap: 10x10 without {2, 3, 4, 5} leaves 30 + 20 + 10 + 20 = 80 pixels.
  return {{{x, y, width, cut.y - y},
           {x, top, width, y + height - top},
           {x, cut.y, cut.x - x, cut.height},
           {right, cut.y, x + width - right, cut.height}}};
}

bool DrawList::Call::CanBatchWith(const Call& other) const {
  // `firstPiece` is left out, as it differs between calls with equal state.
  return texture == other.texture && material == other.material && scissor == other.scissor &&
         tint == other.tint && hasVertexColors == other.hasVertexColors &&
         viewProjection == other.viewProjection;
}

void DrawList::Clear() {
  vertices.clear();
  indices.clear();
  pieces.clear();
  calls.clear();
  // `beforePiece` indexes the pieces just dropped.
  occluder = {};
}
