#pragma once

#include <atomic>

// A base that takes no room and counts how many things of a kind exist, so that a test can tell what was left behind.
template <class Kind>
struct Counted {
  static inline std::atomic<int> existing = 0;
  Counted() { existing.fetch_add(1, std::memory_order_relaxed); }
  Counted(const Counted&) : Counted() {}
  Counted& operator=(const Counted&) = default;
  ~Counted() { existing.fetch_sub(1, std::memory_order_relaxed); }
};
