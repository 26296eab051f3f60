#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <tuple>

#include "base/Lifetime.h"

namespace Qel::Async {

class ITiming;
class IDeferred;

// Gathers calls: see `ITiming::Debounce`, which creates it. It ends with its last owner.
template <class... Args>
class IDebounce {
 public:
  virtual ~IDebounce() = default;
  virtual void Call(Args... args) = 0;
  virtual void Flush() = 0;  // lets a call that is held back through now
  virtual void Abort() = 0;  // drops a call that is held back
};

class EngineDebounceBase {
 public:
  virtual ~EngineDebounceBase() = default;

 protected:
  EngineDebounceBase(ITiming& timing, float wait, std::optional<float> maxWait, bool leading, bool trailing);
  void DebouncedCall();
  void FlushCall();
  void AbortCall();

 private:
  virtual void DoResetArgs() = 0;
  virtual void DoInvokeFunc() = 0;  // takes the arguments and forgets them before the call

  bool ShouldInvoke(double time) const;
  void StartTimer(double seconds);
  void OnTimer();
  void LeadingEdge(double time);
  void TrailingEdge(double time);
  void Invoke(double time);

  ITiming& timing;
  const double wait;
  const std::optional<double> maxWait;
  const bool leading;
  const bool trailing;

  std::unique_ptr<Lifetime> timers = std::make_unique<Lifetime>();
  std::shared_ptr<IDeferred> deferred;  // of the current burst
  std::optional<double> lastCallTime;
  std::optional<double> lastInvokeTime;
  bool debounced = false;  // a call is held back
};

template <class... Args>
class EngineDebounce final : public EngineDebounceBase, public IDebounce<Args...> {
 public:
  EngineDebounce(ITiming& timing, std::function<void(Args...)> func, float wait, std::optional<float> maxWait,
                 bool leading, bool trailing)
      : EngineDebounceBase(timing, wait, maxWait, leading, trailing), func(std::move(func)) {}

  void Call(Args... args) override {
    lastArgs.emplace(std::move(args)...);
    DebouncedCall();
  }
  void Flush() override { FlushCall(); }
  void Abort() override { AbortCall(); }

 private:
  void DoResetArgs() override { lastArgs.reset(); }
  void DoInvokeFunc() override {
    std::tuple<Args...> args = std::move(*lastArgs);
    lastArgs.reset();
    std::apply(func, std::move(args));
  }

  const std::function<void(Args...)> func;
  std::optional<std::tuple<Args...>> lastArgs;
};

}  // namespace Qel::Async
