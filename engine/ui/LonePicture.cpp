#include "engine/ui/LonePicture.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {

bool IsTurned(const Graphic& graphic) {
  const Matrix& world = graphic.GetTransform().LocalToWorld();
  if (world.m[1] != 0 || world.m[4] != 0) return true;
  const auto* canvas = graphic.GetInParents<Canvas>();
  return canvas && canvas->Outermost().IsInWorld();
}

}  // namespace

void AddLonePicture(Mesh& mesh, const Graphic& graphic, const std::shared_ptr<Texture>& texture,
                    const Rect& place, const Rect& texels) {
  const Color color = graphic.GetColor();
  const Mesh::Corners outline = Mesh::CornersOf(place);
  const bool isSmooth = place.width > 0 && place.height > 0 && IsTurned(graphic);
  if (!texture) return isSmooth ? mesh.AddShape(outline, color) : mesh.AddRect(place, color);
  if (!isSmooth || (texture->picture && texels.Size() != Vector2{1, 1}))
    return mesh.AddQuad(texture, place, texels, color);
  if (texture->picture)
    return mesh.AddPicture(texture->picture, place, color, {outline.begin(), outline.end()});
  mesh.AddShape(outline, texture, Mesh::TexelMap::Across(place, texels), color);
}
