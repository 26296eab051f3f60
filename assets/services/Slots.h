#pragma once

#include <deque>
#include <string>

#include "base/Promise.h"

namespace Assets::Services {

// Runs a few jobs at a time. The others wait in a queue.
class Slots {
 public:
  explicit Slots(int most) : most(most) {}

  // `job` returns the promise that it works on.
  template <class Job>
  auto Run(Job job) {
    auto done = Enter().Then(lifetime, std::move(job));
    done.OnSettled(lifetime, [this] {
      --running;
      Next();
    });
    return done;
  }
  // For log lines.
  std::string ToString() const { return std::to_string(running) + "/" + std::to_string(most); }

 private:
  using Turn = Promise<>::Resolver;
  Promise<> Enter() {
    return Promise<>([this](Turn turn) {
      waiting.push_back(std::move(turn));
      Next();
    });
  }
  void Next() {
    if (running >= most || waiting.empty()) return;
    ++running;
    const Turn turn = std::move(waiting.front());
    waiting.pop_front();
    turn.Resolve();
  }

  const int most;
  int running = 0;
  std::deque<Turn> waiting;
  Lifetime lifetime;
};

}  // namespace Assets::Services
