/*
 * Collects a graphic's triangles as vertices, indices and parts that say from which index on a
 * texture applies. Rectangles and whole pictures end in the AddQuad that takes corners, outlines
 * in the AddShape that takes a texture. Pictures are looked up in the atlas by their size in
 * screen pixels, so pixelSize and atlas have to be set before adding them; Clear keeps both.
 */
#include "engine/render/Mesh.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Atlas.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sprite.h"

namespace {

// Premultiplied by alpha, as the blend function expects.
std::uint32_t Pack(Color color) {
  // Clamping keeps a channel from spilling into the next byte. Pure red with alpha 0.5 gives 128
  // for both, thus 0x80000080.
  const float alpha = std::clamp(color.a, 0.0f, 1.0f);
  auto byte = [alpha](float channel) {
    return static_cast<std::uint32_t>(std::clamp(channel, 0.0f, 1.0f) * alpha * 255.0f + 0.5f);
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 |
         static_cast<std::uint32_t>(alpha * 255.0f + 0.5f) << 24;
}

// Unit normal to the right of the direction of travel, which is outside only for a
// counterclockwise outline. Two equal points give zero, not a division by zero.
Vector2 Outwards(Vector2 from, Vector2 to) {
  const Vector2 along = to - from;
  const float length = along.Length();
  return length > 0 ? Vector2{along.y, -along.x} / length : Vector2{};
}

float DoubledArea(std::span<const Vector2> outline) {
  float area = 0;
  for (std::size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
    area += outline[last].x * outline[i].y - outline[i].x * outline[last].y;
  }
  return area;
}

}  // namespace

Mesh::Corners Mesh::CornersOf(const Rect& rect) {
  return {rect.Corner(), {rect.x, rect.Top()}, {rect.Right(), rect.Top()}, {rect.Right(), rect.y}};
}

Mesh::Corners Mesh::UvCornersOf(const Rect& uv) {
  return {{{uv.x, uv.Top()}, uv.Corner(), {uv.Right(), uv.y}, {uv.Right(), uv.Top()}}};
}

// The rectangle's sides must not be zero. For one at (10, 0) of 20 by 40 and uv from 0 to 1, the
// origin is (-0.5, 1), and the upper left corner (10, 40) gets (0, 0).
Mesh::UvMap Mesh::UvMap::Across(const Rect& rect, const Rect& uv) {
  const Vector2 right{uv.width / rect.width, 0}, up{0, -uv.height / rect.height};
  return {{uv.x - right.x * rect.x, uv.y - up.y * rect.Top()}, right, up};
}

void Mesh::Clear() {
  vertices.clear();
  indices.clear();
  parts.clear();
  snapsToPixels = false;
  clipped = {};
}

// A part lasts until the next one's first index, so this must run before the indices of its
// triangles are added.
void Mesh::Use(const std::shared_ptr<Texture>& texture) {
  if (parts.empty() || parts.back().texture != texture) {
    parts.push_back({texture, static_cast<std::uint32_t>(indices.size())});
  }
}

void Mesh::AddRect(const Rect& rect, Color color) { AddQuad(nullptr, CornersOf(rect), {}, color); }

void Mesh::AddShape(std::span<const Vector2> outline, Color color) { AddShape(outline, nullptr, {}, color); }

// Antialiases the edge with a strip, one screen pixel wide, that fades from the colour to transparent.
void Mesh::AddShape(std::span<const Vector2> outline, const std::shared_ptr<Texture>& texture,
                    const UvMap& map, Color color) {
  const auto count = static_cast<std::uint32_t>(outline.size());
  if (count < 3 || color.a <= 0) return;
  Use(texture);
  // The area is negative for a clockwise outline, whose normals point inwards; the negative half
  // turns them round.
  const float half = DoubledArea(outline) > 0 ? pixelSize / 2 : -pixelSize / 2;
  const std::uint32_t packed = Pack(color);
  const auto first = static_cast<std::uint32_t>(vertices.size());
  for (std::uint32_t i = 0; i < count; ++i) {
    const Vector2 corner = outline[i];
    const Vector2 before = Outwards(outline[(i + count - 1) % count], corner);
    const Vector2 after = Outwards(corner, outline[(i + 1) % count]);
    const float facing = before.x * after.x + before.y * after.y;
    // Shifts both adjoining edges by half a pixel; at a right angle the corner moves by half along
    // each normal. The lower limit keeps a sharp tip from shooting far out.
    const Vector2 edge = (before + after) * (half / std::max(1 + facing, 0.25f));
    vertices.push_back({corner - edge, texture ? map.At(corner - edge) : Atlas::White, packed});
    vertices.push_back({corner + edge, texture ? map.At(corner + edge) : Atlas::White, 0});
  }
  // A fan over the inner vertices, which have even offsets; this needs a convex outline. A square
  // gets 2 triangles here and 8 in the strip.
  for (std::uint32_t i = 2; i < count; ++i)
    indices.insert(indices.end(), {first, first + 2 * i - 2, first + 2 * i});
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::uint32_t here = first + 2 * i;
    const std::uint32_t next = first + 2 * ((i + 1) % count);
    indices.insert(indices.end(), {here, here + 1, next + 1, here, next + 1, next});
  }
}

// A picture is rendered with a whole number of pixels, so its rectangle has to cover exactly as many.
Rect Mesh::SnapToPixels(const Rect& rect) const {
  // With pixels of 0.5, 3.3 becomes 3.5. The size is rounded apart from the position, so it stays
  // the same while the rectangle moves.
  auto whole = [this](float length) { return std::round(length / pixelSize) * pixelSize; };
  return {whole(rect.x), whole(rect.y), std::max(whole(rect.width), pixelSize),
          std::max(whole(rect.height), pixelSize)};
}

void Mesh::AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color) {
  if (!picture || !atlas || rect.width <= 0 || rect.height <= 0) return;
  snapsToPixels = true;
  const Rect snapped = SnapToPixels(rect);
  const Atlas::Region region = atlas->Find(picture, snapped.Size() / pixelSize);
  if (region.texture) AddQuad(region.texture, snapped, region.uv, color);
}

void Mesh::AddPicture(const std::shared_ptr<Picture>& picture, const Rect& rect, Color color,
                      const std::vector<Vector2>& outline) {
  if (!picture || !atlas || rect.width <= 0 || rect.height <= 0) return;
  snapsToPixels = true;
  const Rect snapped = SnapToPixels(rect);
  const auto [texture, uv] = atlas->Find(picture, snapped.Size() / pixelSize);
  if (!texture) return;
  clipped = UvMap::Across(snapped, uv);
  AddShape(ClipTo(outline, snapped), texture, clipped, color);
}

void Mesh::AddQuad(const std::shared_ptr<Texture>& texture, const Rect& rect, const Rect& uv, Color color) {
  if (!texture || !texture->picture || !atlas || uv.width <= 0 || uv.height <= 0)
    return AddQuad(texture, CornersOf(rect), UvCornersOf(uv), color);
  snapsToPixels = true;
  // Size of the whole picture when only a part is shown: 50 units with a uv width of 0.25 make
  // 200.
  const Vector2 whole{rect.width / uv.width, rect.height / uv.height};
  const auto [drawn, at] = atlas->Find(texture->picture, whole / pixelSize);
  // Nests the part in the atlas region: with at.x 0.5, at.width 0.2 and uv.x 0.25 it starts at
  // 0.55.
  const Rect part{at.x + uv.x * at.width, at.y + uv.y * at.height, uv.width * at.width,
                  uv.height * at.height};
  AddQuad(drawn, CornersOf(rect), UvCornersOf(part), color);
}

void Mesh::AddQuad(const std::shared_ptr<Texture>& texture, const Corners& corners, const Corners& uv,
                   Color color) {
  Use(texture);
  const std::uint32_t packed = Pack(color);
  const auto first = static_cast<std::uint32_t>(vertices.size());
  for (std::size_t i = 0; i < 4; ++i)
    vertices.push_back({corners[i], texture ? uv[i] : Atlas::White, packed});
  indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}
