/*
 * Times the lineup editor for a player who owns every card, then a second visit and the opening of
 * training. The second visit shows what is left of the cost when the editor has been open before.
 */
#include "bench/stretches/Played.h"
#include "tests/collection/LineupsTest.h"

using LineupStretches = Played<LineupsTest>;
using Backend::Intervention;

TEST_F(LineupStretches, TheEditorWithEveryCardOwned) {
  GrantAllCards();
  // Without this hold the reply could arrive during the camera's move and mix its work into that
  // stretch.
  Server().interventions.Next("Lineup.EditOrCreate", {.delay = Intervention::UntilReleased});
  Stretch("editor: the camera moves in", [&] { Step("click Edit", "wait 1.2"); });
  Server().interventions.Release("Lineup.EditOrCreate");
  Stretch("editor: from the reply to the full pitch", [&] { Step("wait 0.3"); });
  Do("wait 0");
  Stretch("editor: the picker opens", [&] { Do("click 20"); });
  Stretch("editor: a card is picked", [&] { Pick(); });
  Stretch("editor: the camera moves out, and the list opens", [&] { Do("click Cancel"); });
  Stretch("editor: a second visit", [&] { Do("click Edit", "click Cancel"); });
  Stretch("training opens", [&] { Do("click Training"); });
}
