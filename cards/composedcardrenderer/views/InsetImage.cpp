/*
 * Draws a raw image clipped to the outline of the surface below it, and falls back to the plain
 * RawImage when there is no surface or no texture.
 */
#include "cards/composedcardrenderer/views/InsetImage.h"

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace ComposedCardRenderer::Views {

void InsetImage::Build(Mesh& mesh, const Rect& rect) {
  const Surface* surface = Surface::Below(*this);
  if (!surface || !GetTexture()) return RawImage::Build(mesh, rect);
  const Transform& below = surface->GetTransform();
  const float slope = Runtime::Current().System<Theme>().slope;
  Outline outline = OutlineOf(surface->GetLook(), below.LocalRect(), slope, mesh.pixelSize);
  // The outline comes in the surface's coordinates, but the mesh is built in this object's own, so
  // each point goes through world space.
  for (Vector2& point : outline) point = Vector2(GetTransform().ToLocal(below.ToWorld(point)));
  if (GetTexture()->picture) return mesh.AddPicture(GetTexture()->picture, rect, GetColor(), outline);
  // Texture coordinates follow the full rectangle and not the clipped shape, so clipping cuts the
  // picture instead of squeezing it. With x = 10 and width 200, a point at 10 gets 0 and one at
  // 210 gets 1.
  const Vector2 right{1 / rect.width, 0}, up{0, -1 / rect.height};
  mesh.AddShape(ClipTo(outline, rect), GetTexture(), {{-right.x * rect.x, -up.y * rect.Top()}, right, up},
                GetColor());
}

}  // namespace ComposedCardRenderer::Views
