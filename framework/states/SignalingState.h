#pragma once

#include "base/signals/Signal.h"
#include "framework/states/IState.h"

namespace Qel::States {

// A state that tells what happens to it. A subclass may do its own part first, in the hooks.
class SignalingState : public IState {
 public:
  explicit SignalingState(List<StatePtr> children = {}) : children(std::move(children)) {}
  explicit SignalingState(std::string name, List<StatePtr> children = {})
      : name(std::move(name)), children(std::move(children)) {}

  Signal<> EnterSignal;
  Signal<> ExitSignal;
  Signal<> ReentrantSignal;
  Signal<> EnterOrReenterSignal;

  void OnEnter() override;
  void OnExit() override;
  void OnReentrant() override;
  const List<StatePtr>& Children() const override { return children; }

  std::string Name() const;  // the class's own, unless it was given one
  std::string ToString() const override { return Name(); }

 protected:
  virtual void Enter() {}
  virtual void Exit() {}
  virtual void Reentrant() {}

 private:
  std::string name;
  List<StatePtr> children;
};

}  // namespace Qel::States
