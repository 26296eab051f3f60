/*
 * Times the first steps of the tour, at rest and in motion, and home opening with a step of it.
 */
#include "bench/stretches/Played.h"
#include "tests/meta/TourTest.h"

using TourStretches = Played<TourTest>;

TEST_F(TourStretches, TheFirstSteps) {
  Arrive();
  Stretch("tour: the welcome at rest", [&] { Do("wait 2"); });
  Stretch("tour: one step goes, the next comes and points", [&] { Do("click ContinueTour"); });
  Stretch("tour: pointing, at rest", [&] { Do("wait 2"); });
  Do("click ActivateCards");
  Stretch("tour: home opens with a step", [&] { Do("click Back"); });
}
