/*
 * Picks the cheapest way of adding a picture that still looks right: a plain rectangle or quad
 * while its edges run along the axes, and a shape with its own outline once it is rotated. An
 * empty rectangle is never treated as rotated.
 */
#include "engine/ui/LonePicture.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {

bool IsRotated(const Graphic& graphic) {
  const Matrix& world = graphic.GetTransform().LocalToWorld();
  // Mirroring or scaling leaves both at zero, and the edges straight.
  if (world.m[1] != 0 || world.m[4] != 0) return true;
  const auto* canvas = graphic.GetInParents<Canvas>();
  return canvas && canvas->Outermost().IsInWorld();
}

}  // namespace

void AddLonePicture(Mesh& mesh, const Graphic& graphic, const std::shared_ptr<Texture>& texture,
                    const Rect& rect, const Rect& uv) {
  const Color color = graphic.GetColor();
  const Mesh::Corners outline = Mesh::CornersOf(rect);
  const bool isSmooth = rect.width > 0 && rect.height > 0 && IsRotated(graphic);
  if (!texture) return isSmooth ? mesh.AddShape(outline, color) : mesh.AddRect(rect, color);
  // `AddPicture` is given no `uv`, so a picture with `uv` of another size stays a quad even when
  // rotated.
  if (!isSmooth || (texture->picture && uv.Size() != Vector2{1, 1}))
    return mesh.AddQuad(texture, rect, uv, color);
  if (texture->picture)
    return mesh.AddPicture(texture->picture, rect, color, {outline.begin(), outline.end()});
  mesh.AddShape(outline, texture, Mesh::UvMap::Across(rect, uv), color);
}
