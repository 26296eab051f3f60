#pragma once

#include <functional>
#include <memory>

#include "base/Lifetime.h"
#include "base/collections/List.h"

namespace Qel::Hooks {

// Does its work, possibly over many frames and screens, and then calls `onFinishCallback`, which lets the chain go on.
using HookAction = std::function<void(std::function<void()> onFinishCallback)>;

// Actions that run one after another at one moment of the program's flow. An action that never finishes stops the
// chain; one whose lifetime has ended is passed over.
class IHook {
 public:
  virtual ~IHook() = default;
  virtual void Add(Lifetime& lifetime, HookAction action) = 0;
  virtual void Prepend(Lifetime& lifetime, HookAction action) = 0;  // runs before all others
  // Calls back once the last action has finished, at once when there is none.
  virtual void Run(Lifetime& lifetime, std::function<void()> onFinishCallback) = 0;
};

class Hook : public IHook {
 public:
  void Add(Lifetime& lifetime, HookAction action) override;
  void Prepend(Lifetime& lifetime, HookAction action) override;
  void Run(Lifetime& lifetime, std::function<void()> onFinishCallback) override;

 private:
  struct Step {
    Lifetime::Watch watch;
    HookAction action;
  };
  static void RunFrom(std::shared_ptr<const List<Step>> steps, int index);
  List<Step> actions;
};

}  // namespace Qel::Hooks
