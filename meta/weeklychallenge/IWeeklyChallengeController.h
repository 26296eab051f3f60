#pragma once

#include "base/signals/Signal.h"

namespace WeeklyChallenge::Controllers {

class IWeeklyChallengeController {
 public:
  virtual ~IWeeklyChallengeController() = default;
  virtual void RequestState() = 0;
  Signal<> StateChangedSignal;
  virtual int SecondsLeft() const = 0;
};

}  // namespace WeeklyChallenge::Controllers
