/*
 * Shows a vector picture or a texture, cut to the surface below it if there is one. The setters
 * see to it that at most one of the two is held, and `Build` picks the way to draw from that and
 * from the surface.
 */
#include "engine/render/Poster.h"

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

void Poster::SetPicture(std::shared_ptr<Picture> value) {
  picture = std::move(value);
  texture = nullptr;
  MarkChanged();
}

void Poster::SetTexture(std::shared_ptr<Texture> value) {
  // This also clears the old texture, so the new one must be stored afterwards. A texture made
  // from a vector picture is shown as that picture.
  SetPicture(value ? value->picture : nullptr);
  if (!picture) texture = std::move(value);
}

void Poster::SetRises(float value) {
  rises = value;
  MarkChanged();
}

void Poster::Build(Mesh& mesh, const Rect& rect) {
  const Surface* surface = Surface::Below(*this);
  if (!surface && texture) return mesh.AddQuad(texture, rect, {0, 0, 1, 1}, GetColor());
  if (!surface) return mesh.AddPicture(picture, rect, GetColor());
  const Transform& below = surface->GetTransform();
  const float slope = Runtime::Current().System<Theme>().slope;
  Look look = surface->GetLook();
  Rect frame = below.LocalRect();
  if (rises > 0) {
    // The right side goes on leaning at the same slope: with a slope of 0.2 and a rise of 10, the
    // frame is 2 wider.
    frame = {frame.x, frame.y, frame.width + (look.rightLeans ? slope * rises : 0), frame.height + rises};
    look.radius[1] = look.radius[2] = 0;
  }
  // Half a pixel more, or else the surface would shine through along its smooth edge.
  Outline outline = OutlineOf(look, frame, slope, mesh.pixelSize, mesh.pixelSize / 2);
  // The outline is in the surface's units, but the mesh is in the poster's own.
  for (Vector2& point : outline) point = Vector2(GetTransform().ToLocal(below.ToWorld(point)));
  if (!texture) return mesh.AddPicture(picture, rect, GetColor(), outline);
  // The texture spans the whole rectangle, so the outline cuts it off rather than squeezing it.
  mesh.AddShape(ClipTo(outline, rect), texture, Mesh::UvMap::Across(rect, {0, 0, 1, 1}), GetColor());
}
