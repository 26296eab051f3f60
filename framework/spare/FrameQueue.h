#pragma once

#include <algorithm>
#include <functional>

#include "base/collections/List.h"
#include "engine/runtime/Runtime.h"
#include "framework/queues/Steps.h"

namespace Qel::Queues {

// Work on many items, spread over frames: the first `initialBoost` at once, the next at the end of the frame
// and each further one two frame ends later.
template <class T>
class FrameQueue : public Owned {
 public:
  using Block = std::function<void(const T& item, int index)>;
  FrameQueue(Lifetime& lifetime, List<T> items, int initialBoost, Block block)
      : Owned(lifetime),
        items(std::move(items)),
        block(std::move(block)),
        imax(this->items.Count()),
        initialBoost(std::min(initialBoost, imax)) {}
  FrameQueue(Lifetime& lifetime, List<T> items, Block block)
      : FrameQueue(lifetime, std::move(items), 0, std::move(block)) {}

 private:
  void Begin(QueueCallback done) override {
    while (i < initialBoost && IsWanted()) Perform();
    if (i >= imax) return done();
    Run(PerformRest(), std::move(done));
  }
  Routine PerformRest() {
    co_await EndOfFrame();
    Perform();
    while (i < imax) {
      co_await EndOfFrame();
      co_await EndOfFrame();
      Perform();
    }
  }
  void Perform() {
    const int index = i++;
    Guarded([&] { block(items[index], index); });
  }

  const List<T> items;
  const Block block;
  int i = 0;
  const int imax;
  const int initialBoost;
};

}  // namespace Qel::Queues
