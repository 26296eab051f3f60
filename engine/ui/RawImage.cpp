#include "engine/ui/RawImage.h"

#include "engine/render/Texture.h"
#include "engine/ui/LonePicture.h"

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
  AddLonePicture(mesh, *this, texture, rect, {part.x, 1 - part.Top(), part.width, part.height});
}

Vector2 RawImage::NaturalSize() const {
  if (!texture) return {};
  return Vector2{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())} * part.Size();
}
