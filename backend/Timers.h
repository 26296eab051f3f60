#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Lifetime.h"

class Runtime;

namespace Backend {

class Database;

// A day of the local calendar. Moments are seconds since 1970.
struct Day {
  int number = 0;  // since 1970

  static Day Of(std::int64_t moment);
  std::int64_t Begins() const;
  int Weekday() const { return (number + 3) % 7; }  // 0 is Monday
  int Week() const { return (number + 3) / 7; }     // since 1970
  Day Monday() const { return {number - Weekday()}; }
  std::string Text() const;  // "2026-03-14"

  Day operator+(int days) const { return {number + days}; }
  auto operator<=>(const Day&) const = default;
};

// The server's clock and calendar, taken from the runtime. The work of a timer is one transaction. Timers live in
// memory only: a rollback doesn't stop them, and features start those that must survive a restart again on `Started`.
//
//   timers.After(8, lifetime, [this] { StepIn(); });
//   turn = timers.After(30, [this] { TimeOut(); });     // `turn` is a member, whose former timer stops
class Timers {
  struct Entry;

 public:
  using Work = std::function<void()>;

  // Stops when it is destroyed or replaced.
  class [[nodiscard]] Timer {
   public:
    bool IsRunning() const;
    double SecondsLeft() const;  // 0 unless it runs
    void Stop() { entry.reset(); }

   private:
    friend class Timers;
    std::shared_ptr<Entry> entry;
  };

  Timers(Runtime& runtime, Database& database);

  std::int64_t Now() const;
  Day Today() const { return Day::Of(Now()); }

  Timer After(double seconds, Work work);
  void After(double seconds, Lifetime& lifetime, Work work);
  void At(std::int64_t moment, Lifetime& lifetime, Work work);
  // Runs the work once for each day after the server's very first start, in order. Days on which the server was off are
  // made up for at the next start. Once a clock that was ahead is right again, days come again after next Monday.
  void EachDay(const std::string& name, std::function<void(Day)> work);

  void RunDue();
  double SecondsToNext() const;  // infinite without a timer

 private:
  std::shared_ptr<Entry> Add(Entry entry);
  std::shared_ptr<Entry> Next() const;
  void AwaitDay(Day day, const std::string& name, const std::function<void(Day)>& work);

  Runtime& runtime;
  Database& database;
  std::vector<std::shared_ptr<Entry>> entries;
  Lifetime lifetime;
};
using Timer = Timers::Timer;

}  // namespace Backend
