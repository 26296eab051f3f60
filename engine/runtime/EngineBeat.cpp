#include "engine/runtime/EngineBeat.h"

#include <algorithm>
#include <utility>

#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace Qel::Timing {

void EngineBeat::Begin(float intervalSeconds) {
  interval = intervalSeconds;
  // Unlike the component's own routines, a beat goes on while its object is inactive.
  series.push_back(Runtime::Current().System<Routines>().Start(Beat(intervalSeconds), lifetime));
}

// Each wait ends a little late, within its frame, which mustn't add up.
Routine EngineBeat::Beat(float seconds) {
  const Clock& clock = Runtime::Current().clock;
  for (double due = clock.Time() + seconds;; due = std::max(due + seconds, clock.Time())) {
    co_await Seconds(static_cast<float>(due - clock.Time()));
    Guarded([this] { signal.Dispatch(); });
  }
}

void EngineBeat::Abort() {
  for (const RoutineHandle& beat : std::exchange(series, {})) beat.Stop();
}

void EngineBeat::Remove() {
  Abort();
  GetObject().Destroy();
}

}  // namespace Qel::Timing
