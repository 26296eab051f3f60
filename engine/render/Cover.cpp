#include "engine/render/Cover.h"

#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "engine/render/Texture.h"

namespace {

constexpr std::size_t Strips = 8;
constexpr float Coarser = 3;

}  // namespace

void Floor::SetTexture(std::shared_ptr<Texture> value) {
  texture = std::move(value);
  strips.clear();
  coarse = {};
  shown = 0;
  MarkChanged();
}

void Floor::SetPictureSize(Vector2 value) {
  pictureSize = value;
  MarkChanged();
}

// Shows the next strip once it is rendered, so that no frame waits for it. `Build` then asks for another. While the
// floor is covered, nothing is uploaded, and the strips wait.
void Floor::Update() {
  const bool hasNext = shown < strips.size();
  const std::shared_ptr<Texture>& last = shown > 0 ? strips[shown - 1].texture : coarse.texture;
  if (shown == Strips || !last || !last->Memory() || (hasNext && !strips[shown].texture->IsReady())) return;
  shown += hasNext;
  MarkChanged();
}

void Floor::Build(Mesh& mesh, const Rect& rect) {
  const Vector2 middle = rect.Centre();
  // Heights count from the top of the picture to 1 at its bottom. The floor begins above it and ends below it.
  const float top = 0.5f - rect.height / 2 / pictureSize.y, bottom = 1 - top;
  const auto add = [&](const Atlas::Region& region, float from, float to) {
    const float high = middle.y + (0.5f - from) * pictureSize.y, low = middle.y + (0.5f - to) * pictureSize.y;
    const Mesh::Corners places{{{rect.x, low}, {rect.x, high}, {rect.Right(), high}, {rect.Right(), low}}};
    Mesh::Corners uv;
    for (std::size_t i = 0; i < places.size(); ++i) {
      const Vector2 fromMiddle = places[i] - middle;
      uv[i] = {region.uv.x + region.uv.width * (0.5f + fromMiddle.x / pictureSize.x),
               region.uv.y + region.uv.height * (0.5f - fromMiddle.y / pictureSize.y)};
    }
    mesh.AddQuad(region.texture, places, uv, GetColor());
  };
  const std::shared_ptr<Picture> picture = texture && mesh.atlas ? texture->picture : nullptr;
  if (!picture) return add({texture, {0, 0, 1, 1}}, top, bottom);

  if (strips.empty() && !coarse.texture)
    coarse = mesh.atlas->DrawStrip(picture, picture->Size() / Coarser, 0, 1);
  else if (shown == strips.size() && shown < Strips)
    strips.push_back(mesh.atlas->DrawStrip(picture, picture->Size(), shown, Strips));
  const auto line = [&](std::size_t strip) {
    return strip == 0 ? top : strip == Strips ? bottom : static_cast<float>(strip) / Strips;
  };
  for (std::size_t i = 0; i < shown; ++i) add(strips[i], line(i), line(i + 1));
  if (shown < Strips)
    add(coarse, line(shown), bottom);
  else
    coarse = {};
}
