/*
 * Plays the same staged round twice, with a card of effect 6 on one side, so that a first showing
 * can be compared with a repeat.
 */
#include "bench/stretches/Played.h"
#include "tests/match/StagedRoundTest.h"

using Duel = Played<StagedRoundTest>;

TEST_F(Duel, TheRichestEffect) {
  Stage();
  for (const char* time : {"first", "second"}) {
    Stretch(std::string("a duel opens, ") + time + " time", [&] {
      Round({}, Won(true, false), {CardWithEffect(6), CardIn(14).id()}, {CardIn(2).id(), CardIn(4).id()});
      Step("wait 0.4");
    });
    Stretch(std::string("the richest effect, ") + time + " time", [&] { Step("wait 1.5"); });
    Tell("Match.Classic.State", State());
    Step("wait 1");
  }
}
