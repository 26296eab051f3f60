#pragma once

#include <algorithm>

#include "base/Vector.h"

// The largest rectangle of that shape in the middle of another one.
inline Rect FitInside(Vector2 shape, const Rect& room) {
  if (shape.x <= 0 || shape.y <= 0) return room;
  const Vector2 size = shape * std::min(room.width / shape.x, room.height / shape.y);
  return {room.x + (room.width - size.x) / 2, room.y + (room.height - size.y) / 2, size.x, size.y};
}
