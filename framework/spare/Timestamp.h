/*
 * Formats the runtime's wall clock as UTC in whole seconds.
 */
#pragma once

#include <chrono>
#include <ctime>
#include <string>

#include "engine/runtime/Runtime.h"

namespace Qel::Timing {

class Timestamp {
 public:
  // "2026-03-01T17:05:09Z"
  static std::string Now() {
    const std::time_t now = std::chrono::system_clock::to_time_t(Runtime::Current().clock.Wall());
    std::tm utc{};
    gmtime_r(&now, &utc);
    char text[32];
    // strftime returns the number of characters written, here 20, which becomes the string's
    // length.
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%SZ", &utc)};
  }
};

}  // namespace Qel::Timing
