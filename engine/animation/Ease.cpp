/*
 * Computes easing curves and reads their names. Only the In form of each curve has a formula; the
 * other forms are derived from it by mirroring and halving. Both the calculation and the reading
 * of names rely on the order of the enumerators in `Ease`: Linear first, then In, Out and InOut
 * for one curve after the other, with the curves in the order of `Curve`.
 */
#include "engine/animation/Ease.h"

#include <array>
#include <cmath>
#include <numbers>

#include "engine/templates/Values.h"

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// The In form of each curve. The Out form is its mirror image, and InOut joins both.
enum Curve { Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };
enum Form { In, Out, InOut };
constexpr std::array<std::string_view, 10> curveNames{"Sine", "Quad", "Cubic",   "Quart", "Quint",
                                                      "Expo", "Circ", "Elastic", "Back",  "Bounce"};
constexpr std::array<std::string_view, 3> formNames{"In", "Out", "InOut"};

// Four parabolas of the same steepness that meet at 1. The later ones have their lowest points at
// `middle / width`, with the values 0.75, 0.9375 and 0.984375.
float BounceOut(float t) {
  constexpr float steepness = 7.5625f, width = 2.75f;
  if (t < 1 / width) return steepness * t * t;
  float middle = t < 2 / width ? 1.5f : t < 2.5f / width ? 2.25f : 2.625f;
  float height = t < 2 / width ? 0.75f : t < 2.5f / width ? 0.9375f : 0.984375f;
  t -= middle / width;
  return steepness * t * t + height;
}

float Start(Curve curve, Form form, float t) {
  switch (curve) {
    case Sine:
      return 1 - std::cos(t * Pi / 2);
    case Quad:
      return t * t;
    case Cubic:
      return t * t * t;
    case Quart:
      return t * t * t * t;
    case Quint:
      return t * t * t * t * t;
    case Expo:
      // The power of two is still about 0.001 at the start, so 0 is returned explicitly.
      return t <= 0 ? 0 : std::exp2(10 * (t - 1));
    case Circ:
      return 1 - std::sqrt(1 - t * t);
    case Elastic: {
      float period = form == InOut ? 0.45f : 0.3f;
      return t <= 0 ? 0 : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * Pi / period);
    }
    case Back: {
      float overshoot = form == InOut ? 1.70158f * 1.525f : 1.70158f;
      return t * t * ((overshoot + 1) * t - overshoot);
    }
    case Bounce:
      return 1 - BounceOut(1 - t);
  }
  return t;
}

}  // namespace

float Eased(Ease ease, float time) {
  if (time <= 0) return 0;
  if (time >= 1) return 1;
  if (ease == Ease::Linear) return time;
  // OutCubic has the value 8, so its index is 7: 7 / 3 gives curve 2, Cubic, and 7 % 3 gives form
  // 1, Out.
  int index = static_cast<int>(ease) - 1;
  auto curve = static_cast<Curve>(index / 3);
  auto form = static_cast<Form>(index % 3);
  if (form == In) return Start(curve, form, time);
  if (form == Out) return 1 - Start(curve, form, 1 - time);
  // Each half runs through the whole curve at half height. InOutQuad at 0.75 takes Quad at 0.5,
  // which is 0.25, and gives 1 - 0.125 = 0.875.
  return time < 0.5f ? Start(curve, form, 2 * time) / 2 : 1 - Start(curve, form, 2 - 2 * time) / 2;
}

void ReadValue(std::string_view name, Ease& value) {
  if (name == "Linear") {
    value = Ease::Linear;
    return;
  }
  for (std::size_t curve = 0; curve < curveNames.size(); ++curve) {
    for (std::size_t form = 0; form < formNames.size(); ++form) {
      std::string_view start = formNames[form], end = curveNames[curve];
      // Without the comparison of lengths, "InOutSine" would already match "In" with "Sine".
      if (name.size() == start.size() + end.size() && name.starts_with(start) && name.ends_with(end)) {
        value = static_cast<Ease>(1 + curve * formNames.size() + form);
        return;
      }
    }
  }
  throw ValueError("an ease such as OutCubic");
}
