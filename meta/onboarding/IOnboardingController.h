#pragma once

#include "base/signals/Signal.h"

namespace Onboarding::Controllers {

// Which guided tours the player still has before him.
class IOnboardingController {
 public:
  virtual ~IOnboardingController() = default;
  Signal<> SummaryChangeSignal;
  virtual bool NeedMainMenuOnboarding() const = 0;
};

}  // namespace Onboarding::Controllers
