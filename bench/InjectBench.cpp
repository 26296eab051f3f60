#include <benchmark/benchmark.h>

#include <utility>

#include "engine/inject/Injector.h"

namespace {

constexpr int Services = 1000;

// Each service needs two others, so that all of them form rings.
template <int Number>
struct Ring : Service {
  Injected<Ring<(Number + 1) % Services>> next{this};
  Injected<Ring<(Number * 7 + 3) % Services>> other{this};
};

template <int... Numbers>
void BindAll(Injector& injector, std::integer_sequence<int, Numbers...>) {
  (injector.Bind<Ring<Numbers>>().AsSingleton(), ...);
}

void ContextOfRings(benchmark::State& state) {
  for (auto _ : state) {
    Injector injector;
    BindAll(injector, std::make_integer_sequence<int, Services>());
    benchmark::DoNotOptimize(injector.Get<Ring<0>>());
    state.PauseTiming();
    injector.End();
    state.ResumeTiming();
  }
}
BENCHMARK(ContextOfRings)->Unit(benchmark::kMillisecond);

}  // namespace
