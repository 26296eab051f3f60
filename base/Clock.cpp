#include "base/Clock.h"

#include <algorithm>

namespace {

const auto processStart = std::chrono::steady_clock::now();

}

double SystemTime::Seconds() const {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - processStart).count();
}

std::chrono::system_clock::time_point SystemTime::Wall() const { return std::chrono::system_clock::now(); }

std::chrono::system_clock::time_point ManualTime::Wall() const {
  return start + std::chrono::duration_cast<std::chrono::system_clock::duration>(
                     std::chrono::duration<double>(seconds));
}

Clock::Clock(std::shared_ptr<TimeSource> source)
    : source(std::move(source)), unscaled(this->source->Seconds()) {}

void Clock::NextFrame() {
  double now = source->Seconds();
  unscaledDelta = now - unscaled;
  unscaled = now;
  scaledDelta = std::max(0.0, std::min({unscaledDelta, LongestDelta, limit - scaled}));
  scaled += scaledDelta;
}
