/*
 * Times three achievements from the push until they are gone, with their waits included.
 */
#include "bench/stretches/Played.h"
#include "tests/meta/AchievementsTest.h"

using Rewards = Played<AchievementsTest>;

TEST_F(Rewards, DialogsAndTheBanner) {
  Stretch("a level-up comes and goes", [&] {
    Push("level", {"head_to_head", "15"}, {{"coins", 100}});
    Play("wait 2\nclick ConfirmAchievement\nwait 0.5");
  });
  Stretch("the dialog with cards comes and goes", [&] {
    Push("cards", {"Open a pack"}, {{"cards", Cards()}});
    Play("wait 2\nclick CloseAchievement\nwait 0.5");
  });
  Stretch("a banner comes and goes", [&] {
    Push("match_won", {"10"}, {{"coins", 200}});
    // Unlike the dialogs, the banner gets no click: it has to leave by itself within this time.
    Play("wait 3.2");
  });
}
