#pragma once

#include "base/signals/Signal.h"

namespace Qel::UI::Animation {

// Shows and hides an element, as often as needed. `In(false)` takes the animation's own time.
class IAnimation {
 public:
  virtual ~IAnimation() = default;
  virtual void In(bool immediate) = 0;
  virtual void In(float duration) = 0;
  virtual void Out(bool immediate) = 0;
  virtual void Out(float duration) = 0;
};

// Signals when the element has fully appeared (true) or vanished (false).
class IStateSignaling {
 public:
  virtual ~IStateSignaling() = default;
  Signal<bool> CompleteSignal;
};

class IHighlight {
 public:
  virtual ~IHighlight() = default;
  virtual void Perform(float duration, bool imidiateVisibility) = 0;
};

}  // namespace Qel::UI::Animation
