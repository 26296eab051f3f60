#pragma once

#include <algorithm>
#include <cmath>
#include <string>

#include "base/Maths.h"
#include "base/Quaternion.h"
#include "engine/render/Label.h"
#include "engine/runtime/Routine.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/LayoutGroup.h"

// The small ones of the kit.
namespace Qel::UI {

// Touches only; a mouse counts while its button is held.
class InputHelper {
 public:
  static bool IsDragging();
  static Vector2 PointerScreenPoint();    // (0, 0) without a touch
  static Vector2 PointerViewportPoint();  // the same as a share of the screen
};

class EngineUIExtensions {
 public:
  static void SetAlpha(Graphic& graphic, float value) {
    graphic.SetColor(graphic.GetColor().WithAlpha(value));
  }
};

// For labels that a template may leave out.
class TextHelper {
 public:
  static void SetOptional(Label* label, std::string text) {
    if (label) label->SetText(std::move(text));
  }
  static void ClearOptional(Label* label) { SetOptional(label, ""); }
};

class QuaternionHelper {
 public:
  static bool Approximatly(const Quaternion& a, const Quaternion& b) { return AngleBetween(a, b) < 0.01f; }
};

class DialogHelper {
 public:
  // One frame later, when the layout has settled, the dialog is as high as its base and all that the group shows.
  static void Resize(Transform& dialog, float baseHeight, VerticalLayoutGroup& layout);
};

// Curves over a progress from 0 to 1.
class AnimationHelper {
 public:
  static float EaseInLogic(float t) { return 1 - std::sin((1 - Clamp01(t)) * Pi / 2); }
  static float EaseOutLogic(float t) { return std::sin(Clamp01(t) * Pi / 2); }
  static float EaseInOutLogic(float t) { return Clamp01(t) - std::sin(2 * Pi * Clamp01(t)) / (2 * Pi); }
  static float BounceInLogic(float t) {
    constexpr struct {
      float end, middle, floor;
    } Arcs[] = {{0.363636f, 0, 0},
                {0.727272f, 0.545454f, 0.75f},
                {0.90909f, 0.818181f, 0.9375f},
                {2, 0.9545454f, 0.984375f}};
    const auto* arc = Arcs;
    while (Clamp01(t) >= arc->end) ++arc;
    return 7.5625f * std::pow(Clamp01(t) - arc->middle, 2.0f) + arc->floor;
  }
  static float BounceOutLogic(float t) { return BounceInLogic(1 - Clamp01(t)); }
  static float PopInLogic(float t) {
    t = Clamp01(t);
    return t < 0.9f ? 1.35f * t * t : 15 * (t - 1) * (t - 1) + 0.984375f;
  }
};

}  // namespace Qel::UI
