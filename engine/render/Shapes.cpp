/*
 * Computes the outlines of four-sided shapes with rounded corners and slanted sides, and cuts
 * outlines down to a rectangle or a slanted band. An outline is a closed list of points, the last
 * joined to the first, with y pointing up. Building one goes round the corners clockwise from the
 * lower left. Every cut is a series of half-plane cuts, each working on what the previous one
 * left.
 */
#include "engine/render/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/Theme.h"

namespace {

// The point at this distance from a corner towards its neighbour, but at most halfway.
Vector2 Towards(Vector2 corner, Vector2 neighbour, float distance) {
  // Stopping halfway keeps the curves at both ends of a side from overlapping. Two equal points
  // have no direction, and the check avoids dividing by zero.
  const Vector2 way = neighbour - corner;
  const float length = way.Length();
  return length > 0 ? corner + way * (std::min(distance, length / 2) / length) : corner;
}

void AddCorner(Outline& outline, Vector2 before, Vector2 corner, Vector2 after, float radius,
               float pixelSize) {
  if (radius <= 0) {
    outline.push_back(corner);
    return;
  }
  const Vector2 from = Towards(corner, before, radius), to = Towards(corner, after, radius);
  // A radius of 16 pixels gives 4 * 1.5 = 6 steps, and from 64 pixels on it stays at 12.
  const int steps = std::clamp(static_cast<int>(std::sqrt(radius / pixelSize) * 1.5f), 3, 12);
  for (int i = 0; i <= steps; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(steps), s = 1 - t;
    // A quadratic Bézier curve, pulled towards the corner without reaching it: halfway, the corner
    // weighs 1/2 and each end 1/4.
    outline.push_back(from * (s * s) + corner * (2 * s * t) + to * (t * t));
  }
}

// The part of the outline where `distance`, a linear function of the position, isn't negative.
template <class Distance>
Outline ClipToHalfPlane(const Outline& outline, Distance distance) {
  Outline kept;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const Vector2 point = outline[i], next = outline[(i + 1) % outline.size()];
    const float here = distance(point), there = distance(next);
    if (here >= 0) kept.push_back(point);
    // Both comparisons are strict, so a point exactly on the edge is kept once and not added again
    // as a crossing.
    if ((here > 0 && there < 0) || (here < 0 && there > 0)) {
      // With 3 here and -1 there, the crossing lies 3/4 of the way to the next point.
      kept.push_back(point + (next - point) * (here / (here - there)));
    }
  }
  return kept;
}

}  // namespace

Outline OutlineOf(const Look& look, Rect rect, float slope, float pixelSize, float border) {
  // Moving a slanted side outwards by `border` moves it further than that horizontally.
  const float aside = border * std::sqrt(1 + slope * slope);
  // With a slope of 0.25 and a height of 40, a leaning right side starts 10 inside the rectangle
  // at the bottom and meets its edge at the top.
  const float lean = slope * rect.height;
  const float bottom = rect.y - border, top = rect.Top() + border;
  auto left = [&](float y) {
    return look.leftLeans ? rect.x + slope * (y - rect.y) - aside : rect.x - border;
  };
  auto right = [&](float y) {
    return look.rightLeans ? rect.Right() - lean + slope * (y - rect.y) + aside : rect.Right() + border;
  };
  const std::array<Vector2, 4> corners{
      {{left(bottom), bottom}, {left(top), top}, {right(top), top}, {right(bottom), bottom}}};
  Outline outline;
  for (std::size_t i = 0; i < 4; ++i) {
    // Growing the radius with the border keeps the rim about equally wide round the corner. A
    // sharp corner stays sharp.
    const float radius = look.radius[i] > 0 ? look.radius[i] + border : 0;
    AddCorner(outline, corners[(i + 3) % 4], corners[i], corners[(i + 1) % 4], radius, pixelSize);
  }
  return outline;
}

// An outline that lies wholly outside comes back empty.
Outline ClipTo(const Outline& outline, const Rect& rect) {
  Outline clipped = ClipToHalfPlane(outline, [&](Vector2 point) { return point.x - rect.x; });
  clipped = ClipToHalfPlane(clipped, [&](Vector2 point) { return rect.Right() - point.x; });
  clipped = ClipToHalfPlane(clipped, [&](Vector2 point) { return point.y - rect.y; });
  return ClipToHalfPlane(clipped, [&](Vector2 point) { return rect.Top() - point.y; });
}

// `left` and `right` are where the band's slanted edges cross y = 0. The values aren't true
// distances, but cutting needs only their sign and ratio.
Outline ClipToSlope(const Outline& outline, float slope, float left, float right) {
  const Outline clipped =
      ClipToHalfPlane(outline, [&](Vector2 point) { return point.x - slope * point.y - left; });
  return ClipToHalfPlane(clipped, [&](Vector2 point) { return right - point.x + slope * point.y; });
}
