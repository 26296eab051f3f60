#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/game/JourneyTest.h"

double Milliseconds(clockid_t clock);
double MillisecondsOf(const std::function<void()>& work);  // on the clock, not of the processor

// Times the frames of a running game that is really drawn.
class FrameMeter {
 public:
  // From the program's options: --size WIDTH HEIGHT, and --window for a real window.
  static inline int width = 1600, height = 900;
  static inline bool inWindow = false;

  explicit FrameMeter(Runtime& runtime);
  void Measure(const std::string& name, const std::function<void()>& steps);  // prints a line of results

 private:
  struct Times {
    double whole;  // milliseconds on the clock until the picture is finished
    double main;   // milliseconds of the main thread's own work
  };
  static Times Now();
  void EndFrame();

  Runtime& runtime;
  Times begun = Now();
  int picturesDrawn = 0;
  std::vector<Times> frames, drawn;
};

// A journey with drawing on, for any fixture that is derived from `JourneyTest`:
//
//   using Home = Played<JourneyTest>;
//   TEST_F(Home, Menus) {
//     …
//     Stretch("the classic menu opens", [&] { Do("click Classic"); });
//   }
//
// A stretch prints the median of its frames that drew something and the worst of all, each whole and on the main
// thread, and the resident memory after it. The local server shares that thread and that memory here.
template <class Fixture>
class Played : public Fixture {
 protected:
  void Stretch(const std::string& name, const std::function<void()>& steps) {
    this->program->runtime.template System<FrameMeter>().Measure(name, steps);
  }
};
