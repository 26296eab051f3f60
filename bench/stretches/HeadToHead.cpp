/*
 * Times one head-to-head round against a computer player, from its beginning to a goal. Between
 * the stretches it waits for the phase that the next one needs, and it measures the cost of a
 * dispatch to the store on its own.
 */
#include "bench/stretches/Played.h"
#include "tests/headtohead/HeadToHeadTest.h"

using Duels = Played<HeadToHeadTest>;

TEST_F(Duels, ARound) {
  Open(Server().players.ComputerByLot(Backend::Strength::Rookie));
  Stretch("head-to-head begins", [&] { Await(Phase::PlayCard); });
  const double passed = MillisecondsOf([&] {
    // A thousand dispatches even out the clock's noise; 250 ms in total would print as 0.25 ms
    // each.
    for (int i = 0; i < 1000; ++i) Game().Store.Dispatch(HeadToHead::Game::Stores::Actions::CardReturn{});
  });
  std::cout << "a dispatch with all renders: " << passed / 1000 << " ms\n";
  Stretch("a card is dragged", [&] {
    Lift(2, 0.3f);
    for (float step = 0; step < 60; ++step)
      Step("move " + PointOf(Vector2{Height() * (0.5f + step / 100), Height() / 2}));
  });
  Stretch("a new fan", [&] {
    Step("release");
    Step("wait 0.6");
  });
  Await(Phase::RevealCards);
  Stretch("a goal", [&] { Step("wait 3"); });
}
