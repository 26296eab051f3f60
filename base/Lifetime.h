#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

// A list of callbacks that run in reverse order when the lifetime ends. Code that keeps a callback for later also takes
// the `Lifetime` with which the callback dies, so that nothing is called on an object that is gone.
class Lifetime {
 public:
  using Callback = std::function<void()>;

  // Tells, also after the lifetime has been destroyed, whether it still runs.
  class Watch {
   public:
    Watch() = default;  // watches nothing and never ends
    explicit Watch(std::weak_ptr<const char> alive) : alive(std::move(alive)), bound(true) {}
    bool Alive() const { return !bound || !alive.expired(); }

   private:
    std::weak_ptr<const char> alive;
    bool bound = false;
  };

  Lifetime() : alive(std::make_shared<const char>()) {}
  ~Lifetime() { End(); }
  Lifetime(const Lifetime&) = delete;
  Lifetime& operator=(const Lifetime&) = delete;

  // Runs the callback when this lifetime ends, or at once if it has ended already. `Forget` drops the callback of the
  // returned number.
  std::uint64_t OnEnd(Callback callback);
  void Forget(std::uint64_t number);

  void End();  // a second call does nothing
  bool Ended() const { return !alive; }
  Watch Watched() const { return Watch(alive); }

 private:
  std::shared_ptr<const char> alive;
  std::vector<std::pair<std::uint64_t, Callback>> callbacks;
  std::uint64_t last = 0;
};
