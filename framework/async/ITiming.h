#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

#include "base/Lifetime.h"
#include "framework/async/EngineDebounce.h"
#include "framework/async/IDeferred.h"

namespace Qel::Async {

// Timers for code that is no component itself:
//
//   timing->After(lifetime, 2, [this] { Hide(); });
//   search = timing->Throttle<std::string>([this](const auto& name) { Search(name); }, 0.666f, false, true);
class ITiming {
 public:
  using Callback = std::function<void()>;

  virtual ~ITiming() = default;
  // Calls back once, immediately when `seconds` is 0 or less.
  virtual std::shared_ptr<IDeferred> After(float seconds, Callback callback) = 0;
  // Calls back again and again, `seconds` after the end of each call; with 0 seconds in every frame.
  virtual std::shared_ptr<IDeferred> Every(float seconds, Callback callback) = 0;

  // The same until the lifetime ends.
  std::shared_ptr<IDeferred> After(const Lifetime& lifetime, float seconds, Callback callback);
  std::shared_ptr<IDeferred> Every(const Lifetime& lifetime, float seconds, Callback callback);

  // Gathers calls: passes the latest one on when none has come for `wait` seconds, at the latest after
  // `maxWait`. `leading` also passes the first one on at once.
  template <class... Args>
  std::shared_ptr<IDebounce<Args...>> Debounce(std::type_identity_t<std::function<void(Args...)>> func,
                                               float wait, std::optional<float> maxWait, bool leading,
                                               bool trailing) {
    return std::make_shared<EngineDebounce<Args...>>(*this, std::move(func), wait, maxWait, leading,
                                                     trailing);
  }
  // Passes at most one call on in `wait` seconds, always the latest.
  template <class... Args>
  std::shared_ptr<IDebounce<Args...>> Throttle(std::type_identity_t<std::function<void(Args...)>> func,
                                               float wait, bool leading, bool trailing) {
    return Debounce<Args...>(std::move(func), wait, wait, leading, trailing);
  }
};

}  // namespace Qel::Async
