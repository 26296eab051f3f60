#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/Random.h"
#include "tests/game/JourneyTest.h"

// Somebody who does anything that a player can, at any moment: he clicks, holds and drags what can be seen, types, changes
// the window's size, loses his connection and starts the game anew. A crash, an error line or input that stays blocked make
// the test fail. The same seed plays the same game.
//
// He knows no screen. What he has touched least he likes best, so he finds new ones by himself.
class RandomPlayer : public JourneyTest {
 protected:
  void Play(unsigned seed, int steps);
  std::set<std::string> places;  // where he has been

 private:
  struct Target {
    std::string name;
    Vector2 place;
  };
  std::vector<Target> Targets();
  Vector2 Choose();
  Vector2 Anywhere();
  void Step();
  void Drag(Vector2 from, Vector2 to);
  void Pass(int frames, double seconds = 1.0 / 60);
  template <class T>
  const T& OneOf(std::initializer_list<T> all) {
    return all.begin()[random.Below(static_cast<int>(all.size()))];
  }

  Random random;
  std::map<std::string, int> touches;
  double blockedFor = 0;
};
