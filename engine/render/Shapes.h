#pragma once

#include <vector>

#include "base/Vector.h"

struct Look;

// Outlines of surfaces. All are convex, so that they are easy to fill and to clip.
using Outline = std::vector<Vector2>;

// The rectangle with the look's slanted sides and round corners. `border` moves every side outwards by that distance.
// `slope` is the theme's; a smaller `pixelSize` gives smoother corners.
Outline OutlineOf(const Look& look, Rect rect, float slope, float pixelSize, float border = 0);

// The part inside a rectangle.
Outline ClipTo(const Outline& outline, const Rect& rect);

// The part between two parallel lines with the slope, which cross the x axis at `left` and `right`.
Outline ClipToSlope(const Outline& outline, float slope, float left, float right);
