#include "tests/game/Census.h"

#include "base/Counted.h"
#include "base/signals/Signal.h"
#include "engine/animation/Motion.h"
#include "engine/inject/Injector.h"
#include "engine/render/Texture.h"
#include "engine/runtime/Routines.h"

Census TakeCensus() {
  return {{"objects and components", Counted<SceneThing>::existing},
          {"subscriptions", Counted<Qel::Signals::Subscription>::existing},
          {"routines and timers", Counted<RoutineRun>::existing},
          {"tweens", Counted<Motion>::existing},
          {"bindings", Counted<Injector>::existing},
          {"textures", Counted<Texture>::existing}};
}

void ExpectNothingLeftBehind(int rounds, const std::function<void()>& round) {
  round();
  round();
  const Census before = TakeCensus();
  for (int played = 2; played < rounds && !testing::Test::HasFailure(); ++played) round();
  // A timer that happens to run may be counted at one end only; what leaks, leaks in every round.
  for (const auto& [kind, count] : TakeCensus()) EXPECT_LT(count - before.at(kind), rounds - 2) << kind;
}
