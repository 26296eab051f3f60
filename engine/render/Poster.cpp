#include "engine/render/Poster.h"

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Surface.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

void Poster::SetPicture(std::shared_ptr<Picture> value) {
  picture = std::move(value);
  MarkChanged();
}

void Poster::SetRises(float value) {
  rises = value;
  MarkChanged();
}

void Poster::Build(Mesh& mesh, const Rect& rect) {
  const Surface* surface = Surface::Below(*this);
  if (!surface) return mesh.AddPicture(picture, rect, GetColor());
  const Transform& ground = surface->GetTransform();
  const float slope = Runtime::Current().System<Theme>().slope;
  Look look = surface->GetLook();
  Rect frame = ground.LocalRect();
  if (rises > 0) {
    frame = {frame.x, frame.y, frame.width + (look.rightLeans ? slope * rises : 0), frame.height + rises};
    look.radius[1] = look.radius[2] = 0;
  }
  Outline outline = OutlineOf(look, frame, slope, mesh.pointSize);
  for (Vector2& point : outline) point = Vector2(GetTransform().ToLocal(ground.ToWorld(point)));
  mesh.AddPicture(picture, rect, GetColor(), outline);
}
