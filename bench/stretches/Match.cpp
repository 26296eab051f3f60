/*
 * Times a whole classic match against a computer player, first up to the moment it is playing and
 * then to its end. The start is also given as one sum, on two clocks.
 */
#include <cstdio>

#include "bench/stretches/Played.h"
#include "tests/match/PlayedMatchTest.h"

using WholeMatch = Played<PlayedMatchTest>;

TEST_F(WholeMatch, FromTheStartToTheResult) {
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Regular)}},
                             {.seed = 4});
  // The thread's clock stands still while the thread waits, so the gap between the two differences
  // is time not spent computing here.
  const double own = Milliseconds(CLOCK_THREAD_CPUTIME_ID), whole = Milliseconds(CLOCK_MONOTONIC);
  Stretch("the versus screen", [&] { ASSERT_TRUE(Until([&] { return IsPlaying(); })); });
  std::printf("from the start to being ready: %.0f ms on the main thread, %.0f ms with every frame drawn\n",
              Milliseconds(CLOCK_THREAD_CPUTIME_ID) - own, Milliseconds(CLOCK_MONOTONIC) - whole);
  Stretch("eight rounds", [&] { PlayToTheEnd(); });
}
