#include "base/Clock.h"

#include <time.h>

#include <algorithm>

namespace {

// `steady_clock` stands still while the computer sleeps, but whatever is counted down here ends by the calendar.
double SecondsSinceBoot() {
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

const double processStart = SecondsSinceBoot();

}  // namespace

double SystemTime::Seconds() const { return SecondsSinceBoot() - processStart; }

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
