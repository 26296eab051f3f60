#include "engine/render/Cover.h"

#include "engine/render/Mesh.h"

void Floor::SetTexture(std::shared_ptr<Texture> value) {
  texture = std::move(value);
  MarkChanged();
}

void Floor::SetPictureSize(Vector2 value) {
  pictureSize = value;
  MarkChanged();
}

void Floor::Build(Mesh& mesh, const Rect& rect) {
  const Mesh::Corners places = Mesh::CornersOf(rect);
  Mesh::Corners uv;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Vector2 fromMiddle = places[i] - rect.Centre();
    uv[i] = {0.5f + fromMiddle.x / pictureSize.x, 0.5f - fromMiddle.y / pictureSize.y};
  }
  mesh.AddQuad(texture, places, uv, GetColor());
}
