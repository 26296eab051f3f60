/*
 * Times what comes after the tour: the teaser, home at rest, the missions menu and the weekly
 * challenge. The untimed steps first bring a new guest through the pack to the point where the
 * tour can be skipped.
 */
#include "bench/stretches/Played.h"

using MissionStretches = Played<JourneyTest>;

TEST_F(MissionStretches, FromTheEndOfTheTourToHomeAtRest) {
  eventful = true;
  Start();
  Do("click Guest", "wait 1", "click OpenPack", "wait 3", "click Continue", "wait 4");
  Stretch("missions: the teaser comes", [&] { Do("click SkipTour"); });
  Stretch("missions: home at rest with all its boxes", [&] { Do("wait 21"); });
  Stretch("missions: the menu opens", [&] { Do("click ShowMissions"); });
  Do("click CloseMissions");
  Stretch("missions: the weekly challenge opens", [&] { Do("click WeeklyChallenge"); });
  Stretch("missions: the weekly challenge goes", [&] { Do("click CloseChallenge"); });
}
