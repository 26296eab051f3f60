/*
 * Walks new players through the tour, from the opened pack to the last step, and disturbs it on
 * the way with dialogs, matches and bad answers from the server. `Step` carries most of the
 * checking: it expects a step's title and its usable controls, then presses the button that leads
 * on. The order of steps is therefore the order of calls, and a call left out makes the next one
 * fail. Usable controls are the measure for whether a player is locked out.
 */
#include "tests/meta/TourTest.h"

#include "backend/commands/Achievements.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/match/Classic.h"
#include "meta/onboarding/IOnboardingController.h"
#include "meta/onboarding/Phases.h"
#include "tests/game/Census.h"

using namespace Onboarding::Phases;
using Backend::Intervention;
using testing::Contains;
using testing::ElementsAre;

// Both names contain a dot, so `Step` looks for them as they stand instead of wrapping them in
// `main_menu.onboarding.` and `.title`.
constexpr const char *FirstOpponent = "match.create_vs_ai.onboarding.title",
                     *OwnEmblem = "profile.onboarding.edit_emblem.title";

TEST_F(TourTest, ANewPlayerOpensHisPackAndWalksTheWholeTour) {
  Start();
  Do("click Guest");
  EXPECT_FALSE(ShowsAStep());
  OpenThePack();
  WalkToTheFirstMatch();
  Step(FirstOpponent, "Challenge");
  WinTheMatch();

  // What opens by itself lies above the step, and isn't frozen by the visit that begins under it.
  Step("lineups", "Lineups", "LineupsTitle");
  program->journey.Do("click Back");
  Backend::Achieve(Me(), {.key = "level", .type = "level", .args = {"head_to_head", "2"}, .coins = 100});
  Do("wait 8");
  EXPECT_EQ(Place(), Home);
  EXPECT_THAT(Usable(), ElementsAre("ConfirmAchievement"));
  Do("click ConfirmAchievement");

  Server().interventions.Next("UserProfile.Hub", {.delay = 2});  // so that his season comes after the screen
  Step("your_account", "OwnUser", "Profile");
  Step(OwnEmblem, "EditEmblem");
  Do("click Back");
  for (const char* step : {"game_types", "rules", "head_to_head"}) Step(step, "ContinueTour");
  // The last step offers no way to skip. The server counts the tour as done after this click and
  // not before, and the controller then has to agree.
  EXPECT_THAT(Usable(), ElementsAre("ContinueTour"));
  EXPECT_FALSE(Backend::IsPastTour(Me()));
  Do("click ContinueTour");
  EXPECT_TRUE(Backend::IsPastTour(Me()));
  EXPECT_FALSE(Get<Onboarding::Controllers::IOnboardingController>()->NeedMainMenuOnboarding());
}

TEST_F(TourTest, WhoSkipsItHearsTheNewsAndIsNotAskedAgain) {
  const auto isThere = [](const char* name) { return Scene::Current().Find(name) != nullptr; };
  Arrive();
  EXPECT_FALSE(isThere("OpenNews"));
  WalkToTheFirstMatch();
  EXPECT_THAT(Usable(), Contains("SkipTour"));
  Do("click SkipTour", "click Back");
  EXPECT_TRUE(isThere("OpenNews"));
  EXPECT_FALSE(ShowsAStep());
  Do("click Ranking");
  EXPECT_THAT(Usable(), Contains("OwnUser"));

  // The second start needs no click on Guest: the player is known, and the skipped tour must not
  // come back.
  Start();
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(ShowsAStep());
}

TEST_F(TourTest, AMatchInTheMiddleOfAStepLeavesTheHeaderWorkingAndTheStepToCome) {
  Arrive();
  Step("welcome", "ContinueTour");
  Step("get_cards", "ActivateCards");
  Do("click Back");
  // The server starts the match while the binder step is still to come, so that step has to appear
  // after the match.
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
  Do("wait 2");
  WinTheMatch();
  Step("virtual_binder", "Binder");
  Do("click league", "click Back");
  EXPECT_EQ(Place(), Home);
}

TEST_F(TourTest, ASummaryThatIsLostOrLateLocksNobodyOut) {
  Start({{"Onboarding.Summary", {.error = "Not now."}}});
  Do("click Guest");
  OpenThePack();
  EXPECT_FALSE(ShowsAStep());
  // The first request for the summary breaks off, which takes an Ok, and the next is answered
  // after 2 seconds. A summary that late shows no step on the home screen already open; the tour
  // begins with the next visit.
  Start({{"Onboarding.Summary", {.cut = true}}, {"Onboarding.Summary", {.delay = 2}}});
  Do("click Ok", "wait 5");
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(ShowsAStep());
  Do("click ActivateCards", "click Back");
  Step("welcome", "ContinueTour");
}

// On a server where nothing follows it, the tour can be had again and again.
class RepeatedTourTest : public TourTest {
 protected:
  RepeatedTourTest() {
    // The base constructor has just set this to true, and it has to be changed before `Start`.
    eventful = false;
    Start();
    Do("click Guest");
  }
  void VisitHomeOnTour(const char* phase) {
    const ValueDictionary due{{"uid", "main_menu"}, {"force", true}};
    // Summary and phase are both in place before the player leaves home, so that coming back
    // begins a visit that finds the tour due.
    Me().Push("Onboarding.Summary", {{"onboardings", ValueList{due}}});
    Get<IPhaseManager>()->GetPhase(PhaseManagerIDs::ClassicMainMenu).Set(phase);
    Do("click LineupsTitle", "click Back");
  }
};

TEST_F(RepeatedTourTest, RoundsLeaveNothingBehind) {
  ExpectNothingLeftBehind(10, [&] {
    VisitHomeOnTour("StartMatch");
    Do("click Poster", "click SkipTour", "click CloseClassic");
  });
}

TEST_F(RepeatedTourTest, NoAnswerToItsEndLocksThePlayerOut) {
  const auto endTour = [&](const std::string& command, const Intervention& answer) {
    VisitHomeOnTour("Final");
    // Set after the visit and just before the end of the tour, so that the answer meets this
    // command.
    Server().interventions.Next(command, answer);
    const bool skips = command == "Onboarding.Skip";
    // From `Final` three clicks lead through the steps before the last; the fourth sends the end
    // of the tour.
    if (!skips) Do("click ContinueTour", "click ContinueTour", "click ContinueTour");
    program->journey.DoAll(skips ? "click SkipTour\nwait 2" : "click ContinueTour\nwait 2");
  };
  for (const char* command : {"Onboarding.Skip", "Onboarding.Complete"}) {
    SCOPED_TRACE(command);
    endTour(command, {.error = "Not now."});
    EXPECT_THAT(Usable(), Contains("Binder"));

    endTour(command, {.delay = Intervention::UntilReleased});
    EXPECT_THAT(Usable(), testing::IsEmpty());
    // While the answer is held back nothing can be used, so the next round could not even leave
    // home without this release.
    Server().interventions.Release(command);
    Do("wait 0");

    endTour(command, {.cut = true});
    Do("click Ok", "wait 3");
    EXPECT_THAT(Usable(), Contains("Binder"));
  }
}
