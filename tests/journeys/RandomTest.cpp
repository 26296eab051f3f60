#include <cstdlib>

#include "tests/game/RandomPlayer.h"

// `./check --random STEPS SEED` plays another game than this short one.
TEST_F(RandomPlayer, FindsNothingThatBreaks) {
  const auto option = [](const char* name, int usual) {
    const char* given = std::getenv(name);
    return given ? std::atoi(given) : usual;
  };
  Play(option("RANDOM_SEED", 1), option("RANDOM_STEPS", 1500));
  for (const std::string& place : places) std::cout << "He was at " << place << "\n";
  EXPECT_THAT(places, testing::Contains(Home));
}
