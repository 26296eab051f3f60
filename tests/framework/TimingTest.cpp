/*
 * Checks delayed, repeated, throttled and debounced calls, a loading cache and a countdown against
 * a clock that the tests move by hand. Wait advances it in frames of a tenth of a second, so
 * expected times can be counted exactly. Callbacks run during those frames and leave their traces
 * in counters or lists.
 */
#include <gmock/gmock.h>

#include "framework/async/Timing.h"
#include "framework/spare/Cache.h"
#include "framework/spare/Timestamp.h"
#include "framework/timing/CountdownHelper.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;
using testing::Pair;

// Steps of a tenth of a second.
class TimingTest : public EngineTest {
 protected:
  Qel::Async::Timing timing;
  Lifetime lifetime;
  int calls = 0;

  void Wait(double seconds) {
    // Rounding keeps a tiny error in the product from adding a frame.
    for (int i = 0; i < std::lround(seconds * 10); ++i) Frame(0.1);
  }
};

TEST_F(TimingTest, CallsLaterOnceOrAgainAndAgain) {
  // A delay of zero calls at once, inside After.
  EXPECT_TRUE(timing.After(0, [&] { ++calls; })->Finished());
  EXPECT_EQ(calls, 1);
  auto aborted = timing.After(0.5f, [&] { calls += 100; });
  // The calls that add 100 must never happen: they are aborted or lose their lifetime after 0.3
  // seconds, and one of them would spoil the count.
  timing.After(lifetime, 0.5f, [&] { calls += 100; });
  auto series = timing.Every(1, [&] { ++calls; });
  timing.Every(lifetime, 1, [&] { calls += 100; });
  Wait(0.3);
  aborted->Abort();
  lifetime.End();
  EXPECT_TRUE(aborted->Aborted() && aborted->Finished());
  Wait(2.8);
  // One call from the start and three from the series, at 1, 2 and 3 of the 3.1 seconds waited.
  EXPECT_EQ(calls, 4);
  series->Abort();
  Wait(2);
  EXPECT_EQ(calls, 4);
  series->Start();
  Wait(3);
  // Started again, the series adds a single call in three seconds.
  EXPECT_EQ(calls, 5);
}

TEST_F(TimingTest, ASeriesEndsItselfOrWithWhatItTouches) {
  std::shared_ptr<Qel::Async::IDeferred> series;
  // The variable is declared beforehand because the callback reaches its own series through it.
  series = timing.Every(0, [&] {
    if (++calls == 3) series->Abort();
  });
  Frames(5);
  EXPECT_EQ(calls, 3);
  Ref<Object> object = &scene.Create("gone");
  object->Destroy();
  Frames();
  timing.Every(0.1f, [&] {
    ++calls;
    object->name = "there";
  });
  Wait(1);
  // Ten calls would fit into the second, but the first one fails at the destroyed object, which
  // ends the series and leaves a line in the log.
  EXPECT_EQ(calls, 4);
  EXPECT_TRUE(TakeLog("destroyed"));
}

TEST_F(TimingTest, ThrottleAndDebouncePassTheLatestCallOn) {
  std::vector<std::pair<std::string, int>> passed;
  const double start = runtime.clock.Time();
  auto note = [&](const std::string& name) {
    passed.emplace_back(name, std::lround((runtime.clock.Time() - start) * 10));
  };
  struct Case {
    std::shared_ptr<Qel::Async::IDebounce<std::string>> debounce;
    std::vector<std::pair<std::string, int>> expected;  // and the tenth of a second
  };
  // The calls come at 0, 2 and 5 tenths. The throttle passes the latest on at 10, when its second
  // is over; the debounce counts a full second from the last call and passes it on at 15.
  for (auto& [debounce, expected] :
       {Case{timing.Throttle<std::string>(note, 1, true, true), {{"x", 0}, {"z", 10}}},
        Case{timing.Throttle<std::string>(note, 1, false, true), {{"z", 10}}},
        Case{timing.Debounce<std::string>(note, 1, {}, false, true), {{"z", 15}}}}) {
    passed.clear();
    const double begin = runtime.clock.Time() - start;
    debounce->Call("x");
    Wait(0.2);
    debounce->Call("y");
    Wait(0.3);
    debounce->Call("z");
    Wait(3);
    // The times are noted from the start of the test, so the start of the case is taken off.
    for (auto& entry : passed) entry.second -= static_cast<int>(std::lround(begin * 10));
    EXPECT_EQ(passed, expected);

    passed.clear();
    debounce->Call("a");
    debounce->Call("b");
    debounce->Flush();
    ASSERT_FALSE(passed.empty());
    EXPECT_EQ(passed.back().first, "b");
    Wait(3);
    passed.clear();
    debounce->Call("c");
    debounce->Call("d");
    debounce->Abort();
    Wait(3);
    // A throttle that passes its first call on at once may have let "c" through; only "d" must not
    // arrive.
    EXPECT_NE(passed.empty() ? "" : passed.back().first, "d");
  }
}

TEST_F(TimingTest, AbortStopsEveryTimerOfABurst) {
  auto throttle = timing.Throttle<int, int>([&](int, int) { ++calls; }, 1, true, true);
  throttle->Call(1, 1);
  Frame(0.9);
  Frame(0.2);  // more than the wait, before its timer has been asked
  throttle->Call(1, 1);
  throttle->Call(1, 1);
  calls = 0;
  throttle->Abort();
  Wait(4);
  EXPECT_EQ(calls, 0);
}

TEST_F(TimingTest, ACacheLoadsEachValueOnce) {
  std::vector<std::function<void(const int&)>> loads;
  Qel::Async::Cache<std::string, int> cache([&](const std::string&, auto done) { loads.push_back(done); });
  std::vector<int> answers;
  // Both requests come while the value is loading and share one load, which answers them with 10 +
  // 1 and 10 + 2. The later request gets 10 without a new load.
  for (int add : {1, 2}) cache.Get("a", [&answers, add](int value) { answers.push_back(value + add); });
  EXPECT_TRUE(cache.IsPending());
  ASSERT_EQ(loads.size(), 1);
  loads[0](10);
  cache.Get("a", [&](int value) { answers.push_back(value); });
  EXPECT_THAT(answers, ElementsAre(11, 12, 10));
}

TEST_F(TimingTest, ACountdownAsksAgainWhenItsTimeHasRunOut) {
  Qel::Timing::CountdownHelper countdown;
  EXPECT_FALSE(countdown.TickAndCheckForRefill());
  countdown.Fill(10);
  std::vector<std::pair<bool, int>> ticks;
  for (double wait : {0.5, 0.7, 9.2, 0.1, 60.1}) {
    Wait(wait);
    bool asks = countdown.TickAndCheckForRefill();
    ticks.emplace_back(asks, countdown.SecondsLeft());
  }
  // After 0.5 and 1.2 seconds, 9.5 and 8.8 are left, cut to 9 and 8. At 10.4 it asks, a tenth
  // later it keeps quiet, and after another 60.1 it asks again.
  EXPECT_THAT(ticks,
              ElementsAre(Pair(false, 9), Pair(false, 8), Pair(true, 0), Pair(false, 0), Pair(true, 0)));
  countdown.Init(0);
  Wait(2);
  EXPECT_FALSE(countdown.TickAndCheckForRefill());
  // Only the day and the T are compared, so the time waited doesn't matter.
  EXPECT_EQ(Qel::Timing::Timestamp::Now().substr(0, 11), "1970-01-01T");
}
