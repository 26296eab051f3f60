#include "framework/async/EngineDebounce.h"

#include <algorithm>

#include "engine/runtime/Runtime.h"
#include "framework/async/ITiming.h"

namespace Qel::Async {

namespace {

double Now() { return Runtime::Current().clock.UnscaledTime(); }

// The sum of the frames' times may be slightly below the intended time.
bool HasPassed(double time, double wanted) { return time >= wanted - 1e-6; }

}  // namespace

EngineDebounceBase::EngineDebounceBase(ITiming& timing, float wait, std::optional<float> maxWait,
                                       bool leading, bool trailing)
    : timing(timing),
      wait(std::max(wait, 0.0f)),
      maxWait(maxWait ? std::optional<double>(std::max<double>(*maxWait, this->wait)) : std::nullopt),
      leading(leading),
      trailing(trailing) {}

void EngineDebounceBase::DebouncedCall() {
  const double time = Now();
  const bool isInvoking = ShouldInvoke(time);
  debounced = true;
  lastCallTime = time;
  if (isInvoking && !deferred) {
    LeadingEdge(time);
  } else if (isInvoking && maxWait) {
    StartTimer(*maxWait);
    Invoke(time);
  } else if (!deferred) {
    StartTimer(wait);
  }
}

bool EngineDebounceBase::ShouldInvoke(double time) const {
  if (!lastCallTime || time < *lastCallTime || HasPassed(time - *lastCallTime, wait)) return true;
  return maxWait && HasPassed(time - lastInvokeTime.value_or(0), *maxWait);
}

void EngineDebounceBase::StartTimer(double seconds) {
  // Never within this call, even without a time to wait.
  deferred = timing.After(*timers, std::max(static_cast<float>(seconds), 1e-4f), [this] { OnTimer(); });
}

void EngineDebounceBase::OnTimer() {
  const double time = Now();
  if (ShouldInvoke(time)) return TrailingEdge(time);
  double left = wait - (time - lastCallTime.value_or(0));
  if (maxWait) left = std::min(left, *maxWait - (time - lastInvokeTime.value_or(0)));
  StartTimer(left);
}

void EngineDebounceBase::LeadingEdge(double time) {
  lastInvokeTime = time;
  StartTimer(wait);
  if (leading) Invoke(time);
}

void EngineDebounceBase::TrailingEdge(double time) {
  deferred = nullptr;
  if (trailing && debounced) return Invoke(time);
  debounced = false;
  DoResetArgs();
}

void EngineDebounceBase::Invoke(double time) {
  lastInvokeTime = time;
  debounced = false;
  DoInvokeFunc();
}

void EngineDebounceBase::FlushCall() {
  if (deferred) TrailingEdge(Now());
}

void EngineDebounceBase::AbortCall() {
  timers = std::make_unique<Lifetime>();  // a replaced timer may still run beside the last one
  deferred = nullptr;
  lastInvokeTime = 0;
  lastCallTime.reset();
  debounced = false;
  DoResetArgs();
}

}  // namespace Qel::Async
