#include "bench/stretches/Played.h"
#include "tests/game/RandomPlayer.h"

using Hour = Played<RandomPlayer>;

// Whether memory stops growing. It takes as long as all other stretches together, so it runs only when it is asked for:
// ./check --bench --gtest_filter='Hour*' --gtest_also_run_disabled_tests
TEST_F(Hour, DISABLED_OfTheRandomPlayer) {
  isMarathon = true;
  Begin(1);
  for (int minutes = 5; minutes <= 60 && !HasFailure(); minutes += 5) {
    Stretch("until minute " + std::to_string(minutes), [&] {
      while (played < minutes * 60 && !HasFailure()) Play(10);
    });
  }
}
