/*
 * Times the saga's map and the detail of a level. The map's reply is held until its opening is
 * over, so that the levels popping in are measured alone.
 */
#include "bench/stretches/Played.h"
#include "tests/tournament/SagaTest.h"

using Campaign = Played<SagaTest>;
using Backend::Intervention;

TEST_F(Campaign, TheMapAndALevel) {
  Journey& journey = program->journey;
  MakeFriends();
  Beat(6);
  // Six levels are beaten, and the seventh is set as unlocked because it is the one clicked below.
  Me().SetFact("saga_unlocked", 7);
  Do("click Classic");
  Server().interventions.Next("Saga.Worldmap", {.delay = Intervention::UntilReleased});
  journey.DoAll("click Saga\nwait 1.5");
  Stretch("the levels pop in", [&] {
    // The release belongs inside the stretch, since handling the reply is part of its cost.
    Server().interventions.Release("Saga.Worldmap");
    journey.Wait(0.85);
  });
  Stretch("the plane flies", [&] { journey.Wait(2.2); });
  // One rebuild in each frame, so the main thread's time is that of a rebuild with its layout and mesh.
  Stretch("the twenty levels are rebuilt", [&] {
    for (int frame = 0; frame < 20; ++frame) {
      Find<Saga::Views::LevelsView>()
          ->UpdateLevels(Get<Saga::Controllers::IWorldmapController>()->Levels, -1)
          ->Play();
      journey.Frame();
    }
  });
  Stretch("a level's detail slides over the map", [&] { journey.DoAll("click Level7\nwait 0.5"); });
  Stretch("and away", [&] { journey.DoAll("click CloseLevel\nwait 0.4"); });
}
