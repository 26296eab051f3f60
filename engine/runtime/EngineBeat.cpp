#include "engine/runtime/EngineBeat.h"

#include <utility>

#include "engine/runtime/Repeats.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace Qel::Timing {

void EngineBeat::Begin(float intervalSeconds) {
  interval = intervalSeconds;
  auto& repeats = Runtime::Current().System<Repeats>();
  series.push_back(repeats.Begin(interval, lifetime, [this] { signal.Dispatch(); }));
}

void EngineBeat::Abort() {
  for (const std::uint64_t number : std::exchange(series, {}))
    Runtime::Current().System<Repeats>().Cancel(number);
}

void EngineBeat::Remove() {
  Abort();
  GetObject().Destroy();
}

}  // namespace Qel::Timing
