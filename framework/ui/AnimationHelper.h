/*
 * Stateless easing curves; a progress outside 0 to 1 counts as the nearer end.
 */
#pragma once

#include <cmath>

#include "base/Maths.h"

namespace Qel::UI {

// Curves over a progress from 0 to 1.
class AnimationHelper {
 public:
  static float EaseInLogic(float t) { return 1 - std::sin((1 - Clamp01(t)) * Pi / 2); }
  static float EaseOutLogic(float t) { return std::sin(Clamp01(t) * Pi / 2); }
  // The sine term takes the slope to 0 at both ends.
  static float EaseInOutLogic(float t) { return Clamp01(t) - std::sin(2 * Pi * Clamp01(t)) / (2 * Pi); }
  // Each arc is a parabola with its lowest value `floor` at `middle`. For 0.5 the second arc
  // applies and gives about 0.0156 + 0.75 = 0.766.
  static float BounceInLogic(float t) {
    constexpr struct {
      float end, middle, floor;
    } Arcs[] = {{0.363636f, 0, 0},
                {0.727272f, 0.545454f, 0.75f},
                {0.90909f, 0.818181f, 0.9375f},
                {2, 0.9545454f, 0.984375f}};
    // The last `end` of 2 lies above any clamped progress, so the search stops there.
    const auto* arc = Arcs;
    while (Clamp01(t) >= arc->end) ++arc;
    return 7.5625f * std::pow(Clamp01(t) - arc->middle, 2.0f) + arc->floor;
  }
  // Falls from 1 to 0, as it reads the other curve backwards.
  static float BounceOutLogic(float t) { return BounceInLogic(1 - Clamp01(t)); }
  static float PopInLogic(float t) {
    t = Clamp01(t);
    return t < 0.9f ? 1.35f * t * t : 15 * (t - 1) * (t - 1) + 0.984375f;
  }
};

}  // namespace Qel::UI
