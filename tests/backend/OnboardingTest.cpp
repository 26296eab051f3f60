/*
 * Checks how the tour through the main menu changes state: forced at first, then completed or
 * skipped, and kept over a restart.
 */
#include "backend/commands/Onboarding.h"

#include "tests/game/ServerTest.h"

class OnboardingTest : public ServerTest {
 protected:
  OnboardingTest() : ServerTest(true) {}
  static ValueDictionary Summary(bool force, bool completed) {
    return {{"onboardings",
             ValueList{ValueDictionary{{"uid", "main_menu"}, {"force", force}, {"completed", completed}}}}};
  }
};

TEST_F(OnboardingTest, TheTourIsForcedUntilItHasEndedOnce) {
  int ends = 0;
  Server().events.On<Backend::TourEnded>([&](const auto&) { ++ends; });
  Person &ann = NewPerson(), &bob = NewPerson();
  // Completing something else leaves the tour forced.
  ann.Ask("Onboarding.Complete", {{"uid", "evolution_match"}});
  EXPECT_EQ(ann.Await("Onboarding.Summary"), Summary(true, false));

  ann.Ask("Onboarding.Complete", {{"uid", "main_menu"}});
  EXPECT_EQ(ann.Await("Onboarding.Summary"), Summary(false, true));
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  EXPECT_EQ(ann.Await("Onboarding.Summary"), Summary(false, true));
  // Skipping after completion neither undoes it nor raises the event again.
  EXPECT_EQ(ends, 1);

  bob.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  Restart();
  bob.Connect();
  // Skipping alone lifts the force but doesn't count as completed.
  EXPECT_EQ(bob.Ask("Onboarding.Summary"), Summary(false, false));
}
