#pragma once

#include <algorithm>
#include <functional>

#include "base/collections/List.h"
#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/Runtime.h"
#include "framework/queues/Base.h"

namespace Qel::Queues {

// Work on many items, spread over frames: the first `initialBoost` at once, the next at the end of the frame
// and each further one two frame ends later.
template <class T>
class FrameQueue : public Base {
 public:
  using Block = std::function<void(const T& item, int index)>;
  FrameQueue(List<T> items, int initialBoost, Block block)
      : items(std::move(items)),
        block(std::move(block)),
        imax(this->items.Count()),
        initialBoost(std::min(initialBoost, imax)) {}
  FrameQueue(List<T> items, Block block) : FrameQueue(std::move(items), 0, std::move(block)) {}

  void Execute() override {
    while (i < initialBoost) Perform();
    if (i >= imax) return Finished();
    Async::CoroutineStarter::Instance().Add(PerformRest(Self<FrameQueue>()));
  }

 private:
  static Routine PerformRest(std::shared_ptr<FrameQueue> self) {
    co_await EndOfFrame();
    self->Perform();
    while (self->i < self->imax) {
      co_await EndOfFrame();
      co_await EndOfFrame();
      self->Perform();
    }
    self->Finished();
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
