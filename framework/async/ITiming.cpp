#include "framework/async/ITiming.h"

namespace Qel::Async {

std::shared_ptr<IDeferred> ITiming::After(const Lifetime& lifetime, float seconds, Callback callback) {
  return After(seconds, [watch = lifetime.Watched(), callback = std::move(callback)] {
    if (watch.Alive()) callback();
  });
}

std::shared_ptr<IDeferred> ITiming::Every(const Lifetime& lifetime, float seconds, Callback callback) {
  const auto series = std::make_shared<std::weak_ptr<IDeferred>>();
  auto started = Every(seconds, [=, watch = lifetime.Watched(), callback = std::move(callback)] {
    if (watch.Alive()) return callback();
    if (const auto deferred = series->lock()) deferred->Abort();
  });
  *series = started;
  return started;
}

}  // namespace Qel::Async
