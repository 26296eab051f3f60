#pragma once

#include <string>

#include "engine/inject/Injected.h"
#include "framework/sections/ISwitcher.h"
#include "meta/appheader/Mode.h"
#include "meta/onboarding/IOnboardingController.h"

namespace AppHeader {

class IAppHeaderPresenter {
 public:
  virtual ~IAppHeaderPresenter() = default;
  virtual void Prepare() = 0;  // makes the header, out of sight
};

namespace Controllers {

// What the header shows, and what the player taps on it.
class IAppHeaderController {
 public:
  virtual ~IAppHeaderController() = default;
  Signal<Mode> ModeSignal;
  Signal<> BackSignal, MoreSignal, FriendsSignal, StoreSignal;
};

// Follows the player from screen to screen.
class AppHeaderController : public Service, public IAppHeaderController {
  void PostConstruct() override;
  void OnEnter(const std::string& section);

  Mode currentMode = Mode::Disabled;
  Injected<IAppHeaderPresenter> Presenter{this};
  Injected<Onboarding::Controllers::IOnboardingController> OnboardingController{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Controllers
}  // namespace AppHeader
