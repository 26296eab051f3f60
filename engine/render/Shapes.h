#pragma once

#include <vector>

#include "base/Vector.h"

struct Look;

// The outlines that surfaces are cut from. All are convex, so they can be filled and cut with little effort.
using Outline = std::vector<Vector2>;

// The rectangle as the look cuts it: leaning sides and round corners. `border` moves every side outwards by
// that distance. `slope` is the theme's; `pixelSize` decides how finely the corners are drawn.
Outline OutlineOf(const Look& look, Rect rect, float slope, float pixelSize, float border = 0);

// The part inside a rectangle.
Outline CutTo(const Outline& outline, const Rect& rect);

// The part between two parallel lines on the slope, which cross the height 0 at `left` and `right`.
Outline CutOnSlope(const Outline& outline, float slope, float left, float right);
