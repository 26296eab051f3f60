#pragma once

#include "meta/onboarding/SummaryInfo.h"

namespace Onboarding::Controllers {

// Which guided tours are due, and how they have ended.
class IOnboardingController {
 public:
  virtual ~IOnboardingController() = default;

  Models::SummaryInfo SummaryInfo;  // asked for with each connection
  bool NeedMainMenuOnboarding() const { return SummaryInfo.NeedMainMenuOnboarding(); }
  virtual void RequestSummary() = 0;

  // Tells the server that the tour with this `OnboardingUid` is done. Input waits for the answer; the tour stays due
  // until the server sends a new summary.
  virtual void SendComplete(std::string_view uid) = 0;
  virtual void SendSkip(std::string_view uid) = 0;
  void SendCompleteMainMenu() { SendComplete(Models::OnboardingUid::MainMenu); }
  void SendSkipMainMenu() { SendSkip(Models::OnboardingUid::MainMenu); }
};

}  // namespace Onboarding::Controllers
