/*
 * Times the shop: the hub from its reply on, scrolling it, and a large pack with its row of cards.
 */
#include "bench/stretches/Played.h"
#include "tests/shop/ShopTest.h"

using Store = Played<ShopTest>;
using Backend::Intervention;

TEST_F(Store, TheHubAndThePackOfTwentyFour) {
  Journey& journey = program->journey;
  // The coins must be there before the purchase further down.
  Me().Grant({.coins = 500});
  Server().interventions.Next("Shop.Hub", {.delay = Intervention::UntilReleased});
  journey.DoAll("click Store\nwait 0.6");
  Stretch("the hub is built", [&] {
    Server().interventions.Release("Shop.Hub");
    journey.Wait(0.5);
  });
  Do("move 800 500");
  Stretch("it is scrolled", [&] {
    // Sixty frames of scrolling one way, then sixty back.
    for (int frame = 0; frame < 120; ++frame) journey.Do(frame < 60 ? "wheel -0.4" : "wheel 0.4");
  });
  Stretch("the pack of 24 opens", [&] {
    Buy(0);
    journey.Wait(2);
  });
  Stretch("its row is scrolled", [&] { journey.DoAll("click RowRight\nwait 1\nclick RowRight\nwait 1"); });
}
