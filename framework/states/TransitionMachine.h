#pragma once

#include <deque>

#include "base/signals/Signal.h"
#include "framework/states/IState.h"
#include "framework/states/paths/PathResolver.h"

namespace Qel::States {

// Moves through trees of states: leaves what lies between the current state and the common ancestor, then
// enters what lies between that and the target.
//
// Whoever asks for another state from within a transition gets it right after this one.
class TransitionMachine {
 public:
  TransitionMachine() = default;
  explicit TransitionMachine(const List<StatePtr>& roots) {
    for (const StatePtr& root : roots) AddState(root);
  }
  virtual ~TransitionMachine() = default;

  Signal<> StateChangeSignal;

  void AddState(const StatePtr& root) { pathResolver.AddState(root); }
  virtual void To(const StatePtr& target);

  const StatePtr& Current() const { return current; }
  void SetCurrent(const StatePtr& state);  // without leaving or entering anything

 private:
  void Change(const StatePtr& target);

  Paths::PathResolver pathResolver;
  StatePtr current;
  std::deque<StatePtr> waiting;
  bool isChanging = false;
};

}  // namespace Qel::States
