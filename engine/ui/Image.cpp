/*
 * Turns a sprite into rectangles of a mesh: stretched whole, cut into nine parts by its borders,
 * repeated as tiles, or cropped to a share. `Build` settles the target rectangle and passes it to
 * the helper for the draw mode. The sliced, tiled and filled modes end in `AddPart`, which pairs a
 * region of the sprite, in texture pixels, with its place in the target.
 */
#include "engine/ui/Image.h"

#include <algorithm>

#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Aspect.h"
#include "engine/ui/LonePicture.h"

Rect UvOf(const Sprite& sprite, const Rect& region) {
  const float width = static_cast<float>(sprite.texture->Width());
  const float height = static_cast<float>(sprite.texture->Height());
  // Regions count from the bottom, so the upper edge gives the start. In a texture 100 high, a
  // region from 20 to 50 starts at 1 - 0.5 = 0.5 and is 0.3 high.
  return {region.x / width, 1 - region.Top() / height, region.width / width, region.height / height};
}

namespace {

// A part of the sprite; what has no texture is a plain surface.
void AddPart(Mesh& mesh, const Sprite& sprite, const Rect& region, const Rect& target, Color color) {
  if (target.width <= 0 || target.height <= 0 || region.width <= 0 || region.height <= 0) return;
  // Has to come before `UvOf`, which reads the texture's size.
  if (!sprite.texture) return mesh.AddRect(target, color);
  mesh.AddQuad(sprite.texture, target, UvOf(sprite, region), color);
}

void AddSliced(Mesh& mesh, const Sprite& sprite, const Rect& target, Color color) {
  const auto& [left, bottom, right, top] = sprite.border;
  // In a rectangle that is too small for them the borders shrink.
  const float across = std::min(1.0f, target.width / std::max(left + right, 1e-3f));
  // The lower bound avoids a division by zero for a sprite without borders. Borders of 30 and 30
  // in a height of 40 get the factor 2/3, so each becomes 20 and the middle row vanishes.
  const float up = std::min(1.0f, target.height / std::max(bottom + top, 1e-3f));
  const Rect& region = sprite.region;
  // Four cuts bound three columns. The sprite is cut at its full borders and the target at the
  // shrunken ones, so a small target squeezes the borders instead of cropping them.
  const float fromX[] = {region.x, region.x + left, region.Right() - right, region.Right()};
  const float fromY[] = {region.y, region.y + bottom, region.Top() - top, region.Top()};
  const float toX[] = {target.x, target.x + left * across, target.Right() - right * across, target.Right()};
  const float toY[] = {target.y, target.y + bottom * up, target.Top() - top * up, target.Top()};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      AddPart(mesh, sprite,
              {fromX[column], fromY[row], fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row]},
              {toX[column], toY[row], toX[column + 1] - toX[column], toY[row + 1] - toY[row]}, color);
    }
  }
}

void AddTiled(Mesh& mesh, const Sprite& sprite, const Rect& target, Color color) {
  const Vector2 tile = sprite.region.Size();
  // Tiling a large rectangle with a tiny sprite would need a huge mesh.
  constexpr float MostTiles = 10000;
  // A sprite of 5 by 5 in a rectangle of 1000 by 1000 would take 200 * 200 = 40000 tiles, so it is
  // stretched once instead. An empty sprite is caught first, since the loops below would never
  // advance.
  if (tile.x <= 0 || tile.y <= 0 || target.width / tile.x * (target.height / tile.y) > MostTiles)
    return AddPart(mesh, sprite, sprite.region, target, color);
  for (float y = target.y; y < target.Top(); y += tile.y) {
    for (float x = target.x; x < target.Right(); x += tile.x) {
      // The last tile is cut in sprite and target alike, so it isn't squeezed: tiles 10 wide fill
      // a width of 25 as 10, 10 and 5.
      const float width = std::min(tile.x, target.Right() - x), height = std::min(tile.y, target.Top() - y);
      AddPart(mesh, sprite, {sprite.region.x, sprite.region.y, width, height}, {x, y, width, height}, color);
    }
  }
}

// The share of a rectangle that is left of a fill.
Rect Crop(Rect rect, Image::FillFrom from, float share) {
  // Taken before the size shrinks. Filling from the right or the top also moves the origin: a
  // width of 100 at x = 0 with a share of 0.25 from the right becomes 25 at x = 75.
  const Vector2 removed{rect.width * (1 - share), rect.height * (1 - share)};
  if (from == Image::FillFrom::Right) rect.x += removed.x;
  if (from == Image::FillFrom::Top) rect.y += removed.y;
  const bool isLevel = from == Image::FillFrom::Left || from == Image::FillFrom::Right;
  (isLevel ? rect.width : rect.height) *= share;
  return rect;
}

}  // namespace

const std::shared_ptr<Sprite>& Image::Plain() {
  static const auto plain = std::make_shared<Sprite>(Sprite{"Plain", nullptr, {0, 0, 1, 1}});
  return plain;
}

void Image::SetSprite(std::shared_ptr<Sprite> value) {
  if (sprite == value) return;
  sprite = std::move(value);
  MarkChanged();
  MarkNaturalSizeChanged();
}

Vector2 Image::NaturalSize() const { return sprite ? sprite->region.Size() : Vector2{}; }

void Image::Build(Mesh& mesh, const Rect& rect) {
  if (!sprite) return;
  const Rect target = keepsAspect ? FitInside(sprite->region.Size(), rect) : rect;
  switch (draw) {
    case Draw::Simple:
      return AddLonePicture(mesh, *this, sprite->texture, target,
                            sprite->texture ? UvOf(*sprite, sprite->region) : Rect{});
    case Draw::Sliced:
      return AddSliced(mesh, *sprite, target, GetColor());
    case Draw::Tiled:
      return AddTiled(mesh, *sprite, target, GetColor());
    case Draw::Filled:
      // Both are cropped by the same share, so the visible part keeps its scale while the fill
      // changes.
      return AddPart(mesh, *sprite, Crop(sprite->region, fillFrom, fill), Crop(target, fillFrom, fill),
                     GetColor());
  }
}
