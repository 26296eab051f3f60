#include "shell/dashboard/LaterModules.h"

#include "engine/inject/Context.h"
#include "headtohead/lobbies/IEntry.h"
#include "meta/dailytasks/IDailyTasksController.h"
#include "meta/news/IEntry.h"
#include "meta/onboarding/IOnboardingController.h"
#include "meta/usersurvey/ISummaryController.h"
#include "meta/weeklychallenge/IWeeklyChallengeController.h"
#include "meta/youtubers/IEntry.h"
#include "shell/serverconsole/IEntry.h"
#include "shop/codes/IPrefilledCodeController.h"
#include "social/friends/IFriendsListPresenter.h"
#include "tournament/IEntry.h"
#include "tournament/matchevent/IEntry.h"
#include "tournament/saga/IEntry.h"

namespace Dashboard {

namespace {

// Entering a lobby neither switches the screen nor reports a failure, so a caller can't learn from
// the call that nothing happened.
struct NoLobbies : Lobbies::IEntry, Lobbies::Controllers::IGameLobbiesController {
  void EnterLobby(const std::string&) override {}
  void EnterAiLobby(const std::string&) override {}
  void UpdateLobbies() override {}
};
struct NoCups : Tournament::IEntry, Tournament::Controllers::ICupsSummaryController {
  void EnterTournament(const std::shared_ptr<Core::Models::Config::CupsLobbyConfig>&) override {}
  void GetCupsSummary() override {}
  // A value below zero can't be mistaken for a countdown that has just run out at 0.
  int NextCupInSec() const override { return -1; }
  // The value is dropped: after SetCountdown(60), CountdownForLobby still returns -1.
  void SetCountdown(int) override {}
  int CountdownForLobby(const Core::Models::Config::CupsLobbyConfig&) const override { return -1; }
};
struct NoSaga : Saga::IEntry, Saga::Controllers::IProgressController {
  void EnterSaga() override {}
  // Sends nothing and raises no signal. Code that waits for progress after this call gets none
  // from this object.
  void RequestProgress() override {}
};
struct NoMatchEvent : MatchEvent::IEntry, MatchEvent::Controllers::IMatchEventController {
  void ShowMatchEvent() override {}
  void RequestMatchEvent() override {}
  int CountdownSeconds() const override { return -1; }
  // Dropped as well, so CountdownSeconds stays at -1 whatever is set.
  void SetCountdown(int) override {}
};
struct NoNews : News::IEntry {
  void EnterNews() override {}
};
struct NoYoutubers : Youtubers::IEntry {
  void EnterYoutubers() override {}
};
struct NoOnboarding : Onboarding::Controllers::IOnboardingController {
  // With false, the main menu isn't held up by an introduction that nobody would run.
  bool NeedMainMenuOnboarding() const override { return false; }
};
struct NoDailyTasks : DailyTasks::Controllers::IDailyTasksController {
  void RequestState() override {}
};
struct NoWeeklyChallenge : WeeklyChallenge::Controllers::IWeeklyChallengeController {
  void RequestState() override {}
  int SecondsLeft() const override { return -1; }
};
struct NoSurvey : UserSurvey::Controllers::ISummaryController {
  void RequestSummary() override {}
};
struct NoFriendsList : Friends::Presenters::IFriendsListPresenter {
  void Show() override {}
};
struct NoPrefilledCode : Codes::Controllers::IPrefilledCodeController {
  std::string CurrentCode() const override { return ""; }
};
struct NoConsole : ServerConsole::IEntry {
  void EnterAdminConsole() override {}
};

// One object under each of the interfaces.
template <class Module, class... Interfaces>
void Bind(::Context& context) {
  // Created once, before the fold, so that all the interfaces lead to the same object. Created
  // inside the fold, each interface would get its own.
  const auto module = std::make_shared<Module>();
  (context.injector.Bind<Interfaces>().To(module), ...);
}

}  // namespace

// The interfaces are listed by hand. A base added to one of the structs above has to be added to
// its line here, too, or it stays unbound.
void BindLaterModules(::Context& context) {
  Bind<NoLobbies, Lobbies::IEntry, Lobbies::Controllers::IGameLobbiesController>(context);
  Bind<NoCups, Tournament::IEntry, Tournament::Controllers::ICupsSummaryController>(context);
  Bind<NoSaga, Saga::IEntry, Saga::Controllers::IProgressController>(context);
  Bind<NoMatchEvent, MatchEvent::IEntry, MatchEvent::Controllers::IMatchEventController>(context);
  Bind<NoNews, News::IEntry>(context);
  Bind<NoYoutubers, Youtubers::IEntry>(context);
  Bind<NoOnboarding, Onboarding::Controllers::IOnboardingController>(context);
  Bind<NoDailyTasks, DailyTasks::Controllers::IDailyTasksController>(context);
  Bind<NoWeeklyChallenge, WeeklyChallenge::Controllers::IWeeklyChallengeController>(context);
  Bind<NoSurvey, UserSurvey::Controllers::ISummaryController>(context);
  Bind<NoFriendsList, Friends::Presenters::IFriendsListPresenter>(context);
  Bind<NoPrefilledCode, Codes::Controllers::IPrefilledCodeController>(context);
  Bind<NoConsole, ServerConsole::IEntry>(context);
}

}  // namespace Dashboard
