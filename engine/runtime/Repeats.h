#pragma once

#include <cstdint>
#include <functional>
#include <list>

#include "base/Lifetime.h"

class Runtime;

// Calls at a fixed interval of scaled time, the first one interval from now. Each `Begin` is a series of its own.
class Repeats {
 public:
  explicit Repeats(Runtime& runtime);

  // At most once per frame, and in every frame when the interval is 0 or less. The number cancels the series.
  std::uint64_t Begin(float seconds, Lifetime& lifetime, std::function<void()> call);
  void Cancel(std::uint64_t number);

 private:
  struct Series {
    std::uint64_t number;
    double interval, due;
    Lifetime::Watch lifetime;
    std::function<void()> call;
    bool cancelled = false;
  };
  void Step();

  Runtime& runtime;
  std::list<Series> all;  // calls may begin and cancel others
  std::uint64_t last = 0;
};
