#pragma once

#include "engine/runtime/EngineBeat.h"
#include "framework/sections/ISwitcher.h"
#include "framework/timing/CountdownHelper.h"
#include "meta/dailytasks/IDailyTasksController.h"
#include "meta/usersurvey/SummaryController.h"
#include "meta/weeklychallenge/IWeeklyChallengeController.h"
#include "meta/xpprogress/IXpProgressController.h"
#include "shell/mainmenu/controllers/Worlds.h"
#include "tournament/IEntry.h"
#include "tournament/matchevent/MatchEventController.h"
#include "tournament/saga/Controllers.h"

namespace MainMenu::Controllers {

// Keeps the boxes of the home screen fresh while it is shown: asks the servers when a world is entered, and again when
// a countdown has run out.
class WorldsBoxesObserver : public Service {
  void PostConstruct() override;
  void OnSwitchTo(const std::string& section);
  void OnSwitchFrom(const std::string& section);
  void OnEnterClassicWorld();
  void OnBeat();

  Injected<Qel::Timing::IBeat> GlobalOneSecondBeat{this, Qel::Timing::BeatType::BySecond};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
  Injected<IWorldController> WorldController{this};
  Injected<Tournament::Controllers::ICupsSummaryController> CupsSummaryController{this};
  Injected<MatchEvent::Controllers::MatchEventController> MatchEventController{this};
  Injected<UserSurvey::Controllers::SummaryController> UserSurveyController{this};
  Injected<XpProgress::Controllers::IXpProgressController> XpProgressController{this};
  Injected<DailyTasks::Controllers::IDailyTasksController> DailyTasksController{this};
  Injected<WeeklyChallenge::Controllers::IWeeklyChallengeController> WeeklyChallengeController{this};
  Injected<Saga::Controllers::IProgressController> SagaProgressController{this};

  Listeners beats;  // while the home screen is shown
  Qel::Timing::CountdownHelper countdownCups, countdownMatchEvent, countdownWeeklyChallenge;
};

}  // namespace MainMenu::Controllers
