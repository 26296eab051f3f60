/*
 * Runs queued jobs on a fixed set of threads that share one queue, one mutex and one condition
 * variable. Each job runs with the mutex released.
 */
#include "engine/runtime/Workers.h"

#include "engine/runtime/Runtime.h"

Workers::Workers(unsigned count) {
  for (unsigned i = 0; i < count; ++i) threads.emplace_back([this] { Work(); });
}

Workers::~Workers() {
  {
    const std::lock_guard lock(mutex);
    ending = true;
  }
  wake.notify_all();
  for (std::thread& thread : threads) thread.join();
}

void Workers::Do(std::function<void()> job) {
  {
    const std::lock_guard lock(mutex);
    jobs.push_back(std::move(job));
  }
  wake.notify_one();
}

void Workers::Work() {
  std::unique_lock lock(mutex);
  while (true) {
    wake.wait(lock, [this] { return ending || !jobs.empty(); });
    if (ending) return;
    std::function<void()> job = std::move(jobs.front());
    jobs.pop_front();
    lock.unlock();
    Guarded(job);
    // Frees what the job captured while the mutex is still released, so a destructor may call
    // `Do`.
    job = nullptr;
    lock.lock();
  }
}
