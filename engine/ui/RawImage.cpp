#include "engine/ui/RawImage.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"

void RawImage::SetTexture(std::shared_ptr<Texture> value) {
  if (texture == value) return;
  texture = std::move(value);
  MarkChanged();
  MarkNaturalSizeChanged();
}

void RawImage::SetPart(const Rect& shares) {
  part = shares;
  MarkChanged();
}

void RawImage::Build(Mesh& mesh, const Rect& rect) {
  if (!texture) return;
  // In the world it is seen at a slant, where a plain edge would show steps.
  if (const auto* canvas = GetInParents<Canvas>();
      canvas && canvas->Outermost().IsInWorld() && part.Size() == Vector2{1, 1}) {
    const Mesh::Corners outline = Mesh::CornersOf(rect);
    if (texture->picture)
      return mesh.AddPicture(texture->picture, rect, GetColor(), {outline.begin(), outline.end()});
    const Mesh::TexelMap map{
        {-rect.x / rect.width, rect.Top() / rect.height}, {1 / rect.width, 0}, {0, -1 / rect.height}};
    return mesh.AddShape(outline, texture, map, GetColor());
  }
  mesh.AddQuad(texture, rect, Rect{part.x, 1 - part.Top(), part.width, part.height}, GetColor());
}

Vector2 RawImage::NaturalSize() const {
  if (!texture) return {};
  return Vector2{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())} * part.Size();
}
