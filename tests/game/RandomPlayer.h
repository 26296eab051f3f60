#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Random.h"
#include "tests/game/JourneyTest.h"

// A random player who does anything that a real one can, at any moment: he clicks, holds and drags what can be seen,
// types, changes the window's size, loses his connection and starts the game anew. A crash, an error line or input that
// stays blocked make the test fail. The same seed plays the same game.
//
// He knows no screen. He likes best what he hasn't touched and what has led him to places where he has seldom been, so
// he finds new screens by himself.
class RandomPlayer : public JourneyTest {
 protected:
  void Begin(unsigned seed);
  void Play(int steps);

  bool isMarathon = false;  // one program in one size, and long frames: the benchmark draws each of them
  std::map<std::string, int> places;   // his steps at each place
  std::map<std::string, int> matches;  // how often a match has ended in each way
  double played = 0;                   // seconds

 private:
  struct Target {
    std::string name;
    Vector2 place;
    bool moves = false;
  };
  std::vector<Target> Targets();
  Target Choose();
  Vector2 Anywhere();
  void Restart(const Answers& answers);
  void Step();
  void Drag(Vector2 from);
  Vector2 Destination(Vector2 from, const std::vector<Target>& before);
  void Pass(int frames, double seconds = 1.0 / 60);
  template <class T>
  const T& OneOf(std::initializer_list<T> all) {
    return all.begin()[random.Below(static_cast<int>(all.size()))];
  }

  Random random;
  std::map<std::string, double> promise;  // of a target: how new the places behind it were
  std::string touched;
  double blockedFor = 0;
  int stepsDone = 0;
  bool isLoyal = false;  // he doesn't surrender until he has been home
};
