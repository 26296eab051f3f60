/*
 * Calls functions at fixed intervals from a step of the frame. Cancelling only marks a series; the
 * step removes it after its calls, so that calls may cancel series during the walk.
 */
#include "engine/runtime/Repeats.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"

Repeats::Repeats(Runtime& runtime) : runtime(runtime) {
  runtime.On(FrameStep::Repeats, runtime.lifetime, [this] { Step(); });
}

std::uint64_t Repeats::Begin(float seconds, Lifetime& lifetime, std::function<void()> call) {
  const double interval = std::max(seconds, 0.0f);
  all.push_back(
      {++last, interval, runtime.clock.ExactTime() + interval, lifetime.Watched(), std::move(call)});
  return last;
}

void Repeats::Cancel(std::uint64_t number) {
  for (Series& series : all) series.cancelled |= series.number == number;
}

void Repeats::Step() {
  constexpr double Tolerance = 1e-6;  // for rounding errors in the sum of frame durations
  const double now = runtime.clock.ExactTime() + Tolerance;
  const std::uint64_t newest = last;
  for (auto series = all.begin(); series != all.end() && series->number <= newest; ++series) {
    if (series->due > now || series->cancelled || !series->lifetime.Alive()) continue;
    // With interval 1 and due 5, a call at 5.02 leaves 6. If a stall delays it to 8.3, due becomes
    // 8.3: one more call in the next frame, then 9.3.
    series->due = std::max(series->due + series->interval, now - Tolerance);
    Guarded(series->call);
  }
  all.remove_if([](const Series& series) { return series.cancelled || !series.lifetime.Alive(); });
}
