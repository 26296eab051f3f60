#include "base/Random.h"

Random& Random::Shared() {
  static Random shared;
  return shared;
}

// Not the distributions of the standard library: their results differ from one library to the next, and a
// seed has to mean the same everywhere.
int Random::Below(int limit) {
  if (limit <= 1) return 0;
  return static_cast<int>((static_cast<std::uint64_t>(engine()) * static_cast<std::uint32_t>(limit)) >> 32);
}

float Random::Between(float lowest, float highest) {
  double share = static_cast<double>(engine()) / 0xFFFFFFFFu;
  return static_cast<float>(lowest + (static_cast<double>(highest) - lowest) * share);
}
