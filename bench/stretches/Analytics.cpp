/*
 * Prints the average cost of one analytics call in a running game, for a dispatched signal and for
 * an event that is logged directly.
 */
#include "engine/device/Analytics.h"

#include "bench/stretches/Played.h"
#include "core/tracking/Signals.h"

using AnalyticsStretches = Played<JourneyTest>;

TEST_F(AnalyticsStretches, OneCall) {
  Start();
  Do("click Guest");
  constexpr int Calls = 1000;
  const auto time = [](const char* name, const std::function<void()>& call) {
    // One call is too short to be timed alone, so the sum is divided: 5 ms for 1000 calls print as
    // 0.0050.
    const double all = MillisecondsOf([&] {
      for (int i = 0; i < Calls; ++i) call();
    });
    std::printf("analytics: %s takes %.4f ms\n", name, all / Calls);
  };
  auto& events = *Get<Tracking::Signals::EventSignals>();
  time("a signal", [&] { events.FriendshipSearch.Dispatch({"noa"}); });
  time("a line of the file", [&] {
    program->runtime.System<Analytics>().LogEvent("match_start",
                                                  {{"match_id", "a1b2c3"}, {"tournament_phase", 2}});
  });
}
