/*
 * Draws a picture in the middle of the icon's rectangle, with ink and size taken from the icon
 * itself, the surface below it or the theme. Setters skip equal values and otherwise mark the icon
 * as changed.
 */
#include "engine/render/Icon.h"

#include <algorithm>

#include "engine/render/Mesh.h"
#include "engine/render/Picture.h"
#include "engine/render/Surface.h"
#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"

void Icon::SetPicture(std::shared_ptr<Picture> value) {
  if (picture == value) return;
  picture = std::move(value);
  MarkChanged();
}

void Icon::SetSize(float value) {
  if (size == value) return;
  size = value;
  MarkChanged();
}

void Icon::ShowState(LookState) { MarkChanged(); }

void Icon::Build(Mesh& mesh, const Rect& rect) {
  if (!picture) return;
  const Surface* surface = Surface::Below(*this);
  const Style* style = surface ? surface->GetStyle() : nullptr;
  Color ink = GetColor();
  // White stands for no colour of its own. A surface with a style then gives its accent or else
  // its ink.
  if (ink.r == 1 && ink.g == 1 && ink.b == 1) {
    const Look* look = style ? &surface->GetLook() : nullptr;
    ink = (look ? look->accent.value_or(look->ink) : Runtime::Current().System<Theme>().ink) * ink;
  }
  const bool onSurface = style && &surface->GetObject() == &GetObject();
  const float wanted = size > 0 ? size : onSurface ? style->iconSize : 0;
  const Vector2 natural = picture->Size();
  const float room = std::min(rect.width / natural.x, rect.height / natural.y);
  // Applies to the longer side: 24 turns 48 by 32 into 24 by 16.
  const float scale = wanted > 0 ? wanted / std::max(natural.x, natural.y) : room;
  const Vector2 shown = natural * scale;
  mesh.AddPicture(picture, {rect.Centre().x - shown.x / 2, rect.Centre().y - shown.y / 2, shown.x, shown.y},
                  ink);
}
