/*
 * Times a staged match: the camera's moves, a card dragged over the field, and the rebuilding of
 * both stores. The test fills both benches in a state of its own, and ask sends that state with
 * another required action to set the camera moving. The stretches run twice, so that costs of the
 * first time stand out.
 */
#include <cmath>
#include <cstdio>

#include "bench/stretches/Played.h"
#include "tests/match/Gestures.h"
#include "tests/match/StagedMatchTest.h"

using Board = Played<Gestures<StagedMatchTest>>;

TEST_F(Board, DraggingAndTheCamera) {
  Stage();
  ValueDictionary state = State();
  ValueList open = mine.Get("slots").As<ValueList>(), hidden = theirs.Get("slots").As<ValueList>();
  for (int slot : {19, 20}) {  // a full bench
    const ValueDictionary back = CardIn(slot).back()->ToDictionary();
    open.Add(ValueDictionary{{"slot", slot}, {"back", back}, {"card_id", CardIn(slot).id()}});
    // The other side's entry has no card_id, only the back, so the card stays hidden.
    hidden.Add(ValueDictionary{{"slot", slot}, {"back", back}});
  }
  mine["slots"] = open;
  theirs["slots"] = hidden;
  state["players"] = ValueList{mine, theirs};
  const auto ask = [&](const std::string& action, ValueDictionary details) {
    details["cd"] = ValueDictionary{{"total", 30000}, {"left", 30000}};
    // Changes the one shared state, so each request replaces the action before it.
    state["required_action"] = ValueDictionary{{"user_uid", Uid()}, {action, details}};
    Tell("Match.Classic.State", state);
    Step("wait 0.6");
  };
  ValueList offer{ValueDictionary{{"type", "combo"}, {"possible_card_ids", std::vector{CardIn(9).id()}}}};

  for (const std::string time : {", first time", ", second time"}) {
    Stretch("the camera comes to the own half" + time, [&] { ask("pick_card", {{"can_substitute", true}}); });
    Step("wait 2");
    Stretch("a card is lifted and dragged" + time, [&] {
      Press(Own(7));
      Step("wait 0.3");
      // About 120 steps of 0.1 radians, nearly two turns on an ellipse round slot 8.
      for (float angle = 0; angle < 12; angle += 0.1f)
        MoveTo(Own(8), {300 * std::cos(angle), 160 * std::sin(angle)});
      Step("release");
    });
    Stretch("the camera comes to the letters" + time,
            [&] { ask("pick_aod", {{"slot", 7}, {"card_id", CardIn(7).id()}, {"additionals", offer}}); });
  }

  ask("pick_card", {});
  constexpr int Times = 1000;
  const double spent = MillisecondsOf([&] {
    for (int i = 0; i < Times; ++i) {
      for (const auto type : {Match::Stores::StoreType::Me, Match::Stores::StoreType::Other})
        Store(type).Dispatch(Match::Actions::Game::GameControllerStateChange{});
    }
  });
  // One pass dispatches to both stores, so the printed time is for the pair.
  std::printf("both stores are rebuilt and both fields rendered in %.3f ms\n", spent / Times);
}
