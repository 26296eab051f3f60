/*
 * Derives the size of a rectangle from its ratio of width to height, either from one of its own
 * sides or from the parent's size.
 */
#include "engine/ui/AspectFitter.h"

#include <cmath>

#include "engine/scene/Transform.h"

void AspectFitter::SetRatio(float value) {
  // `Arrange` divides by the ratio, so zero, negative and non-finite values are ignored and the
  // last ratio stays.
  if (value > 0 && std::isfinite(value)) Set(ratio, value);
}

void AspectFitter::Arrange() {
  Transform& transform = GetTransform();
  Vector2 size = transform.Size();
  const Transform* const parent = transform.Parent();
  switch (fit) {
    case Fit::HeightFollows:
      size.y = size.x / ratio;
      break;
    case Fit::WidthFollows:
      size.x = size.y * ratio;
      break;
    case Fit::Inside:
    case Fit::Outside: {
      if (!parent) return;
      const Vector2 room = parent->Size();
      // In a room of 200 x 100 with ratio 1, `Inside` takes the height and gives 100 x 100, while
      // `Outside` takes the width and gives 200 x 200.
      const bool fillsWidth = (room.x < room.y * ratio) == (fit == Fit::Inside);
      size = fillsWidth ? Vector2{room.x, room.x / ratio} : Vector2{room.y * ratio, room.y};
      // Anchored to all edges it hears when the parent changes.
      if (transform.AnchorMin() != Vector2{0, 0} || transform.AnchorMax() != Vector2{1, 1})
        transform.SetAnchors({0, 0}, {1, 1});
      if (transform.AnchoredPosition() != Vector2{}) transform.SetAnchoredPosition({});
      break;
    }
  }
  if (size != transform.Size()) transform.SetSize(size);
}
