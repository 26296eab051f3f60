#pragma once

#include <algorithm>

#include "base/Vector.h"

// The largest rectangle of that shape inside another one, in its middle or elsewhere: (0, 0) = lower left.
inline Rect FitInside(Vector2 shape, const Rect& room, Vector2 alignment = {0.5f, 0.5f}) {
  if (shape.x <= 0 || shape.y <= 0) return room;
  const Vector2 size = shape * std::min(room.width / shape.x, room.height / shape.y);
  return {room.x + (room.width - size.x) * alignment.x, room.y + (room.height - size.y) * alignment.y, size.x,
          size.y};
}
