#include "tests/meta/TourTest.h"

#include "backend/commands/Achievements.h"
#include "backend/commands/Onboarding.h"
#include "backend/commands/match/Classic.h"
#include "meta/onboarding/IOnboardingController.h"
#include "meta/onboarding/Phases.h"

using namespace Onboarding::Phases;
using testing::Contains;
using testing::ElementsAre;

TEST_F(TourTest, AMatchInTheMiddleOfAStepLeavesTheHeaderWorkingAndTheStepToCome) {
  Arrive();
  Step("welcome", "ContinueTour");
  Step("get_cards", "ActivateCards");
  Do("click Back");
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
  Start({{"Onboarding.Summary", {.cut = true}}, {"Onboarding.Summary", {.delay = 2}}});
  Do("click Ok", "wait 5");
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(ShowsAStep());
  Do("click ActivateCards", "click Back");
  Step("welcome", "ContinueTour");
}

TEST_F(TourTest, NorDoesTheReportOfItsEnd) {
  eventful = false;  // so that the tour can be asked for again and again, and nothing follows it
  Start();
  Do("click Guest");
  const auto endTour = [&](const std::string& command, const Intervention& answer) {
    const ValueDictionary due{{"uid", "main_menu"}, {"force", true}};
    Me().Push("Onboarding.Summary", {{"onboardings", ValueList{due}}});
    Get<IPhaseManager>()->GetPhase(PhaseManagerIDs::ClassicMainMenu).Set("Final");
    Do("click LineupsTitle", "click Back");
    Server().interventions.Next(command, answer);
    const bool skips = command == "Onboarding.Skip";
    if (!skips) Do("click ContinueTour", "click ContinueTour", "click ContinueTour");
    program->journey.DoAll(skips ? "click SkipTour\nwait 2" : "click ContinueTour\nwait 2");
  };
  for (const char* command : {"Onboarding.Skip", "Onboarding.Complete"}) {
    SCOPED_TRACE(command);
    endTour(command, {.error = "Not now."});
    EXPECT_THAT(Usable(), Contains("Binder"));

    endTour(command, {.delay = Intervention::UntilReleased});
    EXPECT_THAT(Usable(), testing::IsEmpty());
    Server().interventions.Release(command);
    Do("wait 0");

    endTour(command, {.cut = true});
    Do("click Ok", "wait 3");
    EXPECT_THAT(Usable(), Contains("Binder"));
  }
}
