#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "base/Lifetime.h"
#include "engine/runtime/Runtime.h"

// What a control tells the app. Listeners are called in the order in which they were added, each guarded by
// itself; one that was removed or whose lifetime has ended is not called any more, also in the middle of a
// round.
template <class... Values>
class ControlEvent {
 public:
  using Callback = std::function<void(Values...)>;

  // The number takes the listener back with `Remove`.
  std::uint64_t Add(Lifetime& lifetime, Callback callback) {
    std::erase_if(listeners, [](const auto& listener) { return !listener->lifetime.Alive(); });
    listeners.push_back(std::make_shared<Listener>(++last, lifetime.Watched(), std::move(callback)));
    return last;
  }
  void Remove(std::uint64_t number) {
    std::erase_if(listeners, [number](const auto& listener) {
      if (listener->number != number) return false;
      listener->lifetime = Ended();
      return true;
    });
  }
  void RemoveAll() {
    for (const auto& listener : listeners) listener->lifetime = Ended();
    listeners.clear();
  }
  bool HasListeners() const { return !listeners.empty(); }

  void Raise(const Values&... values) const {
    if (listeners.empty()) return;
    const auto now = listeners;
    for (const auto& listener : now) {
      if (listener->lifetime.Alive()) Guarded([&] { listener->callback(values...); });
    }
  }

 private:
  struct Listener {
    std::uint64_t number;
    Lifetime::Watch lifetime;
    Callback callback;
  };
  static Lifetime::Watch Ended() { return Lifetime::Watch(std::weak_ptr<const char>()); }

  std::vector<std::shared_ptr<Listener>> listeners;
  std::uint64_t last = 0;
};
