#pragma once

namespace Qel::Suspending {

// Blocks all input for as long as somebody holds it. A holder is told apart by its address and counts once.
class ISuspender {
 public:
  virtual ~ISuspender() = default;
  virtual bool IsSilent() const = 0;  // no holder wants the busy indicator
  virtual void Delay(const void* delayer, bool silentMode) = 0;
  virtual void Finish(const void* delayer) = 0;  // harmless for one that doesn't hold it

  // Once the connection is lost no answer will come, and the player must be able to close the error. From
  // `GiveUpWaiting` on, only a switch of screens or scenes blocks him: that ends by itself.
  virtual void DelayForSwitch(const void* delayer) { Delay(delayer, false); }
  virtual void GiveUpWaiting() {}
};

}  // namespace Qel::Suspending
