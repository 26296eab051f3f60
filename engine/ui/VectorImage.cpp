#include "engine/ui/VectorImage.h"

#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "engine/ui/Aspect.h"

void VectorImage::SetPicture(std::shared_ptr<Picture> value) {
  if (picture == value) return;
  picture = std::move(value);
  MarkChanged();
  MarkNaturalSizeChanged();
}

void VectorImage::Build(Mesh& mesh, const Rect& rect) {
  if (picture)
    mesh.AddPicture(picture, keepsAspect ? FitInside(picture->Size(), rect, alignment) : rect, GetColor());
}

Vector2 VectorImage::NaturalSize() const { return picture ? picture->Size() : Vector2{}; }
