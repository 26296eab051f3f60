#pragma once

#include <functional>

namespace Qel::Async {

// A started timer. It counts scaled time and goes on when the screen that started it is gone, unless it was
// given a lifetime.
class IDeferred {
 public:
  virtual ~IDeferred() = default;
  virtual void Start() = 0;  // begins another wait; of several the first to end calls back
  virtual void Abort() = 0;
  virtual bool Finished() const = 0;
  virtual bool Aborted() const = 0;
  virtual float Seconds() const = 0;
  virtual const std::function<void()>& Callback() const = 0;
};

}  // namespace Qel::Async
