/*
 * Advances a step from 0 to 1 by `speed` a second and hands the value in between to a setter; the
 * tick after the step has reached 1 sets the exact target and returns false.
 */
#include "framework/ui/approaching/Updaters.h"

#include "base/Color.h"
#include "base/Maths.h"

namespace Qel::UI::Approaching {

bool StepBased::Tick(float deltaTime) {
  if (finished) return false;
  if (::Approximately(step, 1)) {
    step = 1;
    Finish();
    finished = true;
    return false;
  }
  step = Clamp01(step + speed * deltaTime);
  Update(step);
  return true;
}

template <class Value>
void Approach<Value>::Update(float step) {
  set(Lerp(origin, target, step));
}
template <>
void Approach<Quaternion>::Update(float step) {
  // A quaternion and its negative are the same rotation, so a negative dot product flips the
  // target's sign to take the shorter way.
  const float from = 1 - step, to = Dot(origin, target) < 0 ? -step : step;
  const Quaternion sum{origin.x * from + target.x * to, origin.y * from + target.y * to,
                       origin.z * from + target.z * to, origin.w * from + target.w * to};
  // The weighted sum is shorter than a unit quaternion and has to be normalized.
  const float length = std::sqrt(Dot(sum, sum));
  set({sum.x / length, sum.y / length, sum.z / length, sum.w / length});
}
template class Approach<Vector3>;
template class Approach<Color>;

}  // namespace Qel::UI::Approaching
