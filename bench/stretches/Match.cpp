#include <cstdio>
#include <ctime>

#include "bench/stretches/Played.h"
#include "tests/match/PlayedMatchTest.h"

using WholeMatch = Played<PlayedMatchTest>;

TEST_F(WholeMatch, FromTheStartToTheResult) {
  const auto seconds = [](clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Regular)}},
                             {.seed = 4});
  const double own = seconds(CLOCK_THREAD_CPUTIME_ID), whole = seconds(CLOCK_MONOTONIC);
  Stretch("the versus screen", [&] { ASSERT_TRUE(Until([&] { return IsPlaying(); })); });
  std::printf("from the start to being ready: %.3f s on the main thread, %.3f s with every frame drawn\n",
              seconds(CLOCK_THREAD_CPUTIME_ID) - own, seconds(CLOCK_MONOTONIC) - whole);
  Stretch("eight rounds", [&] { PlayToTheEnd(); });
}
