#pragma once

#include <cstdint>
#include <random>

// A source of chance. The program shares one; tests seed it to get the same course of events each time.
class Random {
 public:
  Random() : engine(std::random_device()()) {}
  explicit Random(std::uint32_t seed) : engine(seed) {}
  static Random& Shared();

  void Seed(std::uint32_t seed) { engine.seed(seed); }
  int Below(int limit);  // 0 to limit - 1; 0 when there is nothing to choose from
  const auto& Pick(const auto& items) { return items[Below(static_cast<int>(items.size()))]; }
  float Between(float lowest, float highest);  // both ends included

 private:
  std::mt19937 engine;
};
