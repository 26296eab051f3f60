#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// A few threads that fetch and decode. Jobs begin in the order in which they were given; jobs that have not begun when
// the object is destroyed are dropped.
class Workers {
 public:
  explicit Workers(unsigned count);
  ~Workers();
  void Do(std::function<void()> job);

 private:
  void Work();

  std::mutex mutex;
  std::condition_variable wake;
  std::deque<std::function<void()>> jobs;
  std::vector<std::thread> threads;
  bool ending = false;
};
