/*
 * Lets a random player act for 1500 steps from seed 1, unless RANDOM_STEPS or RANDOM_SEED say
 * otherwise, prints where it has been and requires that home was among the places.
 */
#include <cstdlib>

#include "tests/game/RandomPlayer.h"

// `./check --random STEPS SEED` plays another game than this short one.
TEST_F(RandomPlayer, FindsNothingThatBreaks) {
  const auto option = [](const char* name, int usual) {
    const char* given = std::getenv(name);
    // A variable that is set but holds no number counts as 0, since atoi reports no error.
    return given ? std::atoi(given) : usual;
  };
  Begin(option("RANDOM_SEED", 1));
  Play(option("RANDOM_STEPS", 1500));
  for (const auto& [place, steps] : places) std::cout << steps << " steps at " << place << "\n";
  for (const auto& [match, count] : matches) std::cout << count << " times " << match << "\n";
  EXPECT_TRUE(places.contains(Home));
}
