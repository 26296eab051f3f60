#pragma once

#include "core/controllers/RealtimeControllers.h"
#include "core/services/HostServices.h"
#include "meta/achievements/Achievements.h"
#include "meta/onboarding/Tour.h"
#include "shell/mainmenu/HomeSignals.h"

// Shows a new player around home. Most steps lead to another screen, so the tour takes several visits: one for each of
// its phases.
namespace MainMenu::Views::Onboarding {

class OnboardingView : public ::Onboarding::Views::TourView {};

class OnboardingMediator : public ::Onboarding::Views::TourMediator {
  void ListenForStart() override;
  void StartTour();
  bool IsPackOpening() const;
  std::deque<Stop> LastVisit() const;
  std::string SecondMode() const;  // the mode beside classic, as text keys name it; empty without one

  Stop Centred(const std::string& title, const std::string& instruction, bool withSkip) const;
  // `name` and `instruction` are parts of the texts' keys.
  Stop Pointing(const std::string& name, const char* instruction, ::Onboarding::Views::Gravity gravity,
                std::string target) const;

  bool waitsForPack = false;
  Injected<Achievements::IAchievementNotification> AchievementNotification{this};
  Injected<Core::Controllers::IGameConfigController> GameConfigController{this};
  Injected<Core::Services::IWorldResolver> WorldResolver{this};
  Injected<HomeSignals> Signals{this};
};

}  // namespace MainMenu::Views::Onboarding
