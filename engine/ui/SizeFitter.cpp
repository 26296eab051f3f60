/*
 * Takes the largest size that the layout group and the graphics on the object ask for, limits it
 * to `most`, and applies it to the sides that are to fit.
 */
#include "engine/ui/SizeFitter.h"

#include <algorithm>

#include "engine/scene/Object.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"

void SizeFitter::Arrange() {
  Vector2 wanted;
  if (const auto* group = Get<LayoutGroup>()) wanted = group->ContentSize();
  const auto graphics = GetObject().GetAll<Graphic>();
  for (const Graphic* graphic : graphics) wanted.x = std::max(wanted.x, graphic->NaturalSize().x);
  wanted.x = std::min(wanted.x, most.x);
  // The height may follow from the width, as that of a text does.
  if (fitsWidth && wanted.x != GetTransform().Width()) GetTransform().SetWidth(wanted.x);
  // Measures with the width that the transform really has, which may differ from `wanted.x` when
  // `fitsWidth` is off.
  for (const Graphic* graphic : graphics)
    wanted.y = std::max(wanted.y, graphic->NaturalHeight(GetTransform().Width()));
  wanted.y = std::min(wanted.y, most.y);
  if (fitsHeight && wanted.y != GetTransform().Height()) GetTransform().SetHeight(wanted.y);
}
