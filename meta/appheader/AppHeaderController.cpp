#include "meta/appheader/AppHeaderController.h"

#include <utility>

namespace AppHeader::Controllers {

void AppHeaderController::PostConstruct() {
  Presenter->Prepare();
  Switcher->Signals.ToStart.AddListener(lifetime, this, &AppHeaderController::OnEnter);
}

// While the tour through home is due, no other screen leads away from it.
void AppHeaderController::OnEnter(const std::string& section) {
  Mode mode = ModeOf(section);
  if (mode == Mode::Default && OnboardingController->NeedMainMenuOnboarding()) mode = Mode::NoInteraction;
  if (std::exchange(currentMode, mode) != mode) ModeSignal.Dispatch(mode);
}

}  // namespace AppHeader::Controllers
