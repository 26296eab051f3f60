/*
 * Measures the round trip of one message through a single Wire that serves all rounds.
 */
#include <benchmark/benchmark.h>

#include "engine/realtime/Wire.h"

// A message of 100 keys, encoded and decoded: less than 10 µs.
static void WireHundredKeys(benchmark::State& state) {
  ValueDictionary parameters;
  // 25 passes add four keys each, with an integer, a text, a fraction and a boolean: i = 4 makes
  // some_key_4 to some_key_7.
  for (int i = 0; i < 100; i += 4) {
    auto key = [i](int more) { return "some_key_" + std::to_string(i + more); };
    parameters[key(0)] = i;
    parameters[key(1)] = "a text of 20 letters";
    parameters[key(2)] = i * 0.5;
    parameters[key(3)] = true;
  }
  Wire wire;
  for (auto _ : state) benchmark::DoNotOptimize(wire.Unpack(wire.Pack({WireMessage::Extension, parameters})));
}
BENCHMARK(WireHundredKeys);
