#include <benchmark/benchmark.h>

#include "engine/inject/Injector.h"

namespace {

constexpr int Services = 1000;
constexpr int Kinds = 50;  // classes; each is bound several times, under numbers

enum class Number {};

// Each service needs two others, so that all of them form rings. The first field leads to the service that is made
// next.
int made = 0;

template <int Kind>
struct Ring : Service {
  const int place = made++;
  Injected<Ring<(Kind + 1) % Kinds>> next{this, NumberOf(place + 1)};
  Injected<Ring<(Kind * 7 + 3) % Kinds>> other{this, NumberOf(place * 3)};

  static Number NumberOf(int place) { return Number(place % Services / Kinds); }
};

template <int... Kind>
void BindAll(Injector& injector, std::integer_sequence<int, Kind...>) {
  for (int number = 0; number < Services / Kinds; ++number) {
    (injector.Bind<Ring<Kind>>(Number(number)).AsSingleton(), ...);
  }
}

void ContextOfRings(benchmark::State& state) {
  for (auto _ : state) {
    made = 0;
    Injector injector;
    BindAll(injector, std::make_integer_sequence<int, Kinds>());
    benchmark::DoNotOptimize(injector.Get<Ring<0>>(Number(0)));
    state.PauseTiming();
    if (made != Services) state.SkipWithError("not all services were made");
    injector.End();
    state.ResumeTiming();
  }
}
BENCHMARK(ContextOfRings)->Unit(benchmark::kMillisecond);

}  // namespace
