#include "framework/ui/approaching/Updaters.h"

#include <utility>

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
  Set(Lerp(origin, target, step));
}
template <>
void Approach<Quaternion>::Update(float step) {
  Set(Slerp(origin, target, step));
}
template class Approach<Vector3>;
template class Approach<Color>;

bool WaitForUpdaterToFinish::Tick(float deltaTime) {
  const bool isRunning = updater->Tick(deltaTime);
  if (!isRunning) {
    if (const auto call = std::exchange(done, nullptr)) call();
  }
  return isRunning;
}

}  // namespace Qel::UI::Approaching
