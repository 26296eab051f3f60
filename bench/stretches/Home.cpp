/*
 * Times the way from a guest's sign-in through the menus of home to the settings and back. Each
 * stretch starts on the screen that the one before has left open, so their order matters.
 */
#include "bench/stretches/Played.h"

using HomeStretches = Played<JourneyTest>;

TEST_F(HomeStretches, FromTheStartThroughTheMenus) {
  Start();
  Stretch("home: a guest signs in, and it opens", [&] { Do("click Guest"); });
  Stretch("home: at rest", [&] { Do("wait 2"); });
  Stretch("home: the classic menu opens", [&] { Do("click Classic"); });
  Stretch("home: the classic menu closes", [&] { Do("click CloseClassic"); });
  Stretch("home: the more menu opens", [&] { Do("click More"); });
  Stretch("settings open", [&] { Do("click Settings"); });
  Stretch("home opens again", [&] { Do("click Back"); });
}
