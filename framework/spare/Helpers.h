/*
 * Small stateless shortcuts for random numbers, the alpha of graphics, the comparison of rotations
 * and labels that may be null.
 */
#pragma once

#include "base/Quaternion.h"
#include "base/Random.h"
#include "engine/render/Label.h"

namespace Qel {

class RandomHelper {
 public:
  static float RandomFloat(float lower, float upper) { return Random::Shared().Between(lower, upper); }
};

namespace UI {

class EngineUIExtensions {
 public:
  static void SetAlpha(Graphic& graphic, float value) {
    // SetColor takes a whole colour, so the current one is read first to keep its other parts.
    graphic.SetColor(graphic.GetColor().WithAlpha(value));
  }
};

class QuaternionHelper {
 public:
  // An angle of exactly 0.01 counts as different already.
  static bool Approximatly(const Quaternion& a, const Quaternion& b) { return AngleBetween(a, b) < 0.01f; }
};

// Sets the texts of labels that a template may leave out.
class TextHelper {
 public:
  static void SetOptional(Label* label, std::string text) {
    if (label) label->SetText(std::move(text));
  }
  static void ClearOptional(Label* label) { SetOptional(label, ""); }
};

}  // namespace UI
}  // namespace Qel
