#pragma once

#include <functional>
#include <memory>

#include "base/Lifetime.h"

namespace Qel::Queues {

using QueueCallback = std::function<void()>;
using QueueableDelegate = std::function<void()>;
using QueueTask = std::function<void(QueueCallback done)>;

// Something that can be started and that tells, once, that it has finished. It keeps itself alive meanwhile.
class IQueueable : public std::enable_shared_from_this<IQueueable> {
 public:
  virtual ~IQueueable() = default;
  virtual void Play(QueueCallback callback) = 0;  // may be empty
  virtual void Play() { Play(QueueCallback()); }
  // The callback isn't called any more once the lifetime has ended.
  void Play(const Lifetime& lifetime, QueueCallback callback) {
    Play([watch = lifetime.Watched(), callback = std::move(callback)] {
      if (watch.Alive()) callback();
    });
  }
};

using Step = std::shared_ptr<IQueueable>;

}  // namespace Qel::Queues
