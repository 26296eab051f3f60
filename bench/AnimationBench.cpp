/*
 * Measures one step of 10,000 running tweens, first through a component's getter and setter, then
 * through the ready-made move of a transform.
 */
#include <benchmark/benchmark.h>

#include "engine/animation/Tweens.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace {

struct Lamp : Component {
  float Light() const { return light; }
  void SetLight(float value) { light = value; }
  float light = 0;
};

constexpr int Count = 10000;

void StepTweens(benchmark::State& state) {
  Runtime runtime;
  auto& tweens = runtime.System<Tweens>();
  for (int i = 0; i < Count; ++i) {
    auto* lamp = runtime.System<Scene>().Create("lamp").Add<Lamp>();
    // With a duration of 1e6 and steps of 1/60, a tween would need 60 million steps to end, so all
    // of them stay at work.
    Tweens::To(*lamp, &Lamp::Light, &Lamp::SetLight, 1, 1e6f).SetEase(Ease::OutCubic);
  }
  // Calls the tweens directly instead of a whole frame, so that no other system is counted.
  for (auto _ : state) tweens.Step(1.0 / 60);
}
BENCHMARK(StepTweens)->Unit(benchmark::kMillisecond);

void StepMoves(benchmark::State& state) {
  Runtime runtime;
  auto& tweens = runtime.System<Tweens>();
  for (int i = 0; i < Count; ++i) {
    Tweens::Move(runtime.System<Scene>().Create("moving").transform, {100, 100}, 1e6f);
  }
  for (auto _ : state) tweens.Step(1.0 / 60);
}
BENCHMARK(StepMoves)->Unit(benchmark::kMillisecond);

}  // namespace
