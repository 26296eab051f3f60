#pragma once

#include "base/signals/Signal.h"

namespace WeeklyChallenge {

namespace Models {
class ChallengeInfo;
}

namespace Controllers {

class IWeeklyChallengeController {
 public:
  virtual ~IWeeklyChallengeController() = default;
  virtual const Models::ChallengeInfo& ChallengeInfo() const = 0;  // always the same object
  Signal<> StateChangedSignal;
  virtual void RequestState() = 0;
  virtual int SecondsLeft() const = 0;  // -1 while there is no challenge, whatever the last one had left
};

}  // namespace Controllers
}  // namespace WeeklyChallenge
