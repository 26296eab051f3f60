#include "engine/render/Mesh.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Atlas.h"
#include "engine/render/Shapes.h"
#include "engine/render/Sprite.h"

namespace {

// Multiplied by its opacity, as the blending expects it.
std::uint32_t Pack(Color color) {
  const float alpha = std::clamp(color.a, 0.0f, 1.0f);
  auto byte = [alpha](float channel) {
    return static_cast<std::uint32_t>(std::clamp(channel, 0.0f, 1.0f) * alpha * 255.0f + 0.5f);
  };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 |
         static_cast<std::uint32_t>(alpha * 255.0f + 0.5f) << 24;
}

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

Mesh::Corners Mesh::CornersOf(const Rect& place) {
  return {place.Corner(), {place.x, place.Top()}, {place.Right(), place.Top()}, {place.Right(), place.y}};
}

Mesh::Corners Mesh::TexelCornersOf(const Rect& texels) {
  return {{{texels.x, texels.Top()},
           texels.Corner(),
           {texels.Right(), texels.y},
           {texels.Right(), texels.Top()}}};
}

Mesh::TexelMap Mesh::TexelMap::Across(const Rect& place, const Rect& texels) {
  const Vector2 right{texels.width / place.width, 0}, up{0, -texels.height / place.height};
  return {{texels.x - right.x * place.x, texels.y - up.y * place.Top()}, right, up};
}

void Mesh::Clear() {
  vertices.clear();
  indices.clear();
  parts.clear();
  isSharp = false;
}

void Mesh::Use(const std::shared_ptr<Texture>& texture) {
  if (parts.empty() || parts.back().texture != texture) {
    parts.push_back({texture, static_cast<std::uint32_t>(indices.size())});
  }
}

void Mesh::AddRect(const Rect& place, Color color) { AddQuad(nullptr, CornersOf(place), {}, color); }

void Mesh::AddShape(std::span<const Vector2> outline, Color color) { AddShape(outline, nullptr, {}, color); }

// The edge is a strip, one screen point wide, that fades from the colour to nothing.
void Mesh::AddShape(std::span<const Vector2> outline, const std::shared_ptr<Texture>& texture,
                    const TexelMap& map, Color color) {
  const auto count = static_cast<std::uint32_t>(outline.size());
  if (count < 3 || color.a <= 0) return;
  Use(texture);
  const float half = DoubledArea(outline) > 0 ? pointSize / 2 : -pointSize / 2;
  const std::uint32_t packed = Pack(color);
  const auto first = static_cast<std::uint32_t>(vertices.size());
  for (std::uint32_t i = 0; i < count; ++i) {
    const Vector2 corner = outline[i];
    const Vector2 before = Outwards(outline[(i + count - 1) % count], corner);
    const Vector2 after = Outwards(corner, outline[(i + 1) % count]);
    const float facing = before.x * after.x + before.y * after.y;
    const Vector2 edge = (before + after) * (half / std::max(1 + facing, 0.25f));
    vertices.push_back({corner - edge, texture ? map.At(corner - edge) : Atlas::White, packed});
    vertices.push_back({corner + edge, texture ? map.At(corner + edge) : Atlas::White, 0});
  }
  for (std::uint32_t i = 2; i < count; ++i)
    indices.insert(indices.end(), {first, first + 2 * i - 2, first + 2 * i});
  for (std::uint32_t i = 0; i < count; ++i) {
    const std::uint32_t here = first + 2 * i;
    const std::uint32_t next = first + 2 * ((i + 1) % count);
    indices.insert(indices.end(), {here, here + 1, next + 1, here, next + 1, next});
  }
}

// A picture is drawn for a whole number of points, so it has to cover exactly those.
Rect Mesh::OnPoints(const Rect& place) const {
  auto whole = [this](float length) { return std::round(length / pointSize) * pointSize; };
  return {whole(place.x), whole(place.y), std::max(whole(place.width), pointSize),
          std::max(whole(place.height), pointSize)};
}

void Mesh::AddPicture(const std::shared_ptr<Picture>& picture, const Rect& place, Color color) {
  if (!picture || !atlas || place.width <= 0 || place.height <= 0) return;
  isSharp = true;
  const Rect points = OnPoints(place);
  const Atlas::Region region = atlas->Find(picture, points.Size() / pointSize);
  if (region.texture) AddQuad(region.texture, points, region.texels, color);
}

void Mesh::AddPicture(const std::shared_ptr<Picture>& picture, const Rect& place, Color color,
                      const std::vector<Vector2>& outline) {
  if (!picture || !atlas || place.width <= 0 || place.height <= 0) return;
  isSharp = true;
  const Rect points = OnPoints(place);
  const auto [texture, texels] = atlas->Find(picture, points.Size() / pointSize);
  if (!texture) return;
  AddShape(CutTo(outline, points), texture, TexelMap::Across(points, texels), color);
}

void Mesh::AddQuad(const std::shared_ptr<Texture>& texture, const Rect& place, const Rect& texels,
                   Color color) {
  if (!texture || !texture->picture || !atlas || texels.width <= 0 || texels.height <= 0)
    return AddQuad(texture, CornersOf(place), TexelCornersOf(texels), color);
  isSharp = true;
  const Vector2 whole{place.width / texels.width, place.height / texels.height};
  const auto [drawn, at] = atlas->Find(texture->picture, whole / pointSize);
  const Rect part{at.x + texels.x * at.width, at.y + texels.y * at.height, texels.width * at.width,
                  texels.height * at.height};
  AddQuad(drawn, CornersOf(place), TexelCornersOf(part), color);
}

void Mesh::AddQuad(const std::shared_ptr<Texture>& texture, const Corners& places, const Corners& texels,
                   Color color) {
  Use(texture);
  const std::uint32_t packed = Pack(color);
  const auto first = static_cast<std::uint32_t>(vertices.size());
  for (std::size_t i = 0; i < 4; ++i)
    vertices.push_back({places[i], texture ? texels[i] : Atlas::White, packed});
  indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}
