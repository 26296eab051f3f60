/*
 * Checks that a hook runs its actions in order, each starting the next by calling `finish`, and
 * then reports the end.
 */
#include <gmock/gmock.h>

#include "framework/hooks/Hook.h"

using testing::ElementsAre;

namespace {

TEST(Hook, RunsItsActionsOneAfterAnotherEachTime) {
  Qel::Hooks::Hook hook;
  Lifetime lifetime;
  std::vector<std::string> calls;
  std::function<void()> goOn;
  auto finished = [&] { calls.push_back("end"); };
  hook.Run(lifetime, finished);
  EXPECT_THAT(std::exchange(calls, {}), ElementsAre("end"));

  hook.Add(lifetime, [&](auto finish) {
    calls.push_back("waits");
    goOn = finish;
  });
  {
    Lifetime screen;
    // Its lifetime ends before the hook runs, so "gone" must never appear.
    hook.Add(screen, [&](auto) { calls.push_back("gone"); });
  }
  hook.Prepend(lifetime, [&](auto finish) {
    calls.push_back("first");
    finish();
  });
  for (int round = 0; round < 2; ++round) {
    hook.Run(lifetime, finished);
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("first", "waits"));
    goOn();
    // A repeated `finish` does nothing, or "end" would come twice.
    goOn();
    EXPECT_THAT(std::exchange(calls, {}), ElementsAre("end"));
  }
}

}  // namespace
