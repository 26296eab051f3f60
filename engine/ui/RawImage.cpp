/*
 * Draws a texture over the element's rectangle and reports the texture's pixel size as the natural
 * one; a different texture marks both the picture and this size as changed.
 */
#include "engine/ui/RawImage.h"

#include "engine/render/Texture.h"
#include "engine/ui/LonePicture.h"

void RawImage::SetTexture(std::shared_ptr<Texture> value) {
  if (texture == value) return;
  texture = std::move(value);
  MarkChanged();
  MarkNaturalSizeChanged();
}

void RawImage::Build(Mesh& mesh, const Rect& rect) {
  if (texture) AddLonePicture(mesh, *this, texture, rect, {0, 0, 1, 1});
}

Vector2 RawImage::NaturalSize() const {
  if (!texture) return {};
  return {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
}
