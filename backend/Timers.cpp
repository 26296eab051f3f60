#include "backend/Timers.h"

#include <algorithm>
#include <ctime>
#include <limits>

#include "backend/Database.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

constexpr std::time_t SecondsOfDay = 24 * 60 * 60;
constexpr Day Earliest{20454};  // the beginning of 2026; a clock that shows less has a flat battery

std::tm DateOf(Day day) {
  const std::time_t midnight = day.number * SecondsOfDay;
  std::tm date{};
  gmtime_r(&midnight, &date);
  return date;
}

// Both clocks at the same instant, so that timers of both kinds can be compared.
struct Reading {
  explicit Reading(const Clock& clock)
      : running(clock.UnscaledTime()),
        wall(std::chrono::duration<double>(clock.Wall().time_since_epoch()).count()) {}
  double running, wall;
};

}  // namespace

Day Day::Of(std::int64_t moment) {
  const std::time_t time = moment;
  std::tm local{};
  localtime_r(&time, &local);
  return {static_cast<int>((time + local.tm_gmtoff) / SecondsOfDay)};
}

std::int64_t Day::Begins() const {
  std::tm date = DateOf(*this);
  date.tm_isdst = -1;
  return std::mktime(&date);
}

std::string Day::Text() const {
  const std::tm date = DateOf(*this);
  char text[16];
  return {text, std::strftime(text, sizeof text, "%F", &date)};
}

struct Timers::Entry {
  const Clock& clock;
  double due;
  Work work;  // none once it has run
  Lifetime::Watch owner;
  bool byCalendar = false;
  bool needsTimer = false;  // stops when its `Timer` is gone and only the list still holds it

  double Left(const Reading& now) const { return due - (byCalendar ? now.wall : now.running); }
  static bool IsOver(const std::shared_ptr<Entry>& entry) {
    return !entry->work || !entry->owner.Alive() || (entry->needsTimer && entry.use_count() == 1);
  }
};

bool Timer::IsRunning() const { return entry && entry->work; }

double Timer::SecondsLeft() const {
  return IsRunning() ? std::max(0.0, entry->Left(Reading(entry->clock))) : 0;
}

Timers::Timers(Runtime& runtime, Database& database) : runtime(runtime), database(database) {
  runtime.On(FrameStep::Routines, lifetime, [this] { RunDue(); });
}

std::int64_t Timers::Now() const { return static_cast<std::int64_t>(Reading(runtime.clock).wall); }

std::shared_ptr<Timers::Entry> Timers::Add(Entry entry) {
  return entries.emplace_back(std::make_shared<Entry>(std::move(entry)));
}

Timer Timers::After(double seconds, Work work) {
  Timer timer;
  timer.entry =
      Add({runtime.clock, Reading(runtime.clock).running + seconds, std::move(work), {}, false, true});
  return timer;
}

void Timers::After(double seconds, Lifetime& owner, Work work) {
  Add({runtime.clock, Reading(runtime.clock).running + seconds, std::move(work), owner.Watched()});
}

void Timers::At(std::int64_t moment, Lifetime& owner, Work work) {
  Add({runtime.clock, static_cast<double>(moment), std::move(work), owner.Watched(), true});
}

void Timers::EachDay(const std::string& name, std::function<void(Day)> work) {
  database.Run("INSERT OR IGNORE INTO settled_days VALUES (?, ?)", {name, Today().number});
  // A clock that was ahead has settled days to come. They come again after next Monday, and not at once, because this
  // week's end may have been among them. A clock that is behind looks the same, and the days since its date come again.
  if (Today() >= Earliest)
    database.Run("UPDATE settled_days SET day = min(day, ?) WHERE name = ?",
                 {(Today().Monday() + 7).number, name});
  AwaitDay({database.Number("SELECT day + 1 FROM settled_days WHERE name = ?", {name})}, name, work);
}

// If the work fails, this day and those after it wait for the next start.
void Timers::AwaitDay(Day day, const std::string& name, const std::function<void(Day)>& work) {
  At(day.Begins(), lifetime, [=, this] {
    work(day);
    database.Run("UPDATE settled_days SET day = ? WHERE name = ?", {day.number, name});
    database.AfterCommit([=, this] { AwaitDay(day + 1, name, work); });
  });
}

std::shared_ptr<Timers::Entry> Timers::Next() const {
  const Reading now(runtime.clock);
  const std::shared_ptr<Entry>* next = nullptr;
  for (const auto& entry : entries)
    if (!Entry::IsOver(entry) && (!next || entry->Left(now) < (*next)->Left(now))) next = &entry;
  return next ? *next : nullptr;
}

double Timers::SecondsToNext() const {
  const auto next = Next();
  return next ? next->Left(Reading(runtime.clock)) : std::numeric_limits<double>::infinity();
}

void Timers::RunDue() {
  while (SecondsToNext() <= 0) {
    const Work work = std::exchange(Next()->work, nullptr);
    Guarded([&] { database.Transact(work); });
  }
  std::erase_if(entries, Entry::IsOver);
}

}  // namespace Backend
