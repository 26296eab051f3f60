#pragma once

namespace Qel::Suspending {

// Blocks all input for as long as somebody holds it. A holder is told apart by its address and counts once.
class ISuspender {
 public:
  virtual ~ISuspender() = default;
  virtual bool IsSilent() const = 0;  // no holder wants the busy indicator
  virtual void Delay(const void* delayer, bool silentMode) = 0;
  virtual void Finish(const void* delayer) = 0;  // harmless for one that doesn't hold it
};

}  // namespace Qel::Suspending
