/*
 * Runs one transition at a time. `To` queues its target, and the outermost call drains the queue
 * through `Change`, which exits and enters along the resolver's path and then makes the target
 * current.
 */
#include "framework/states/TransitionMachine.h"

#include <exception>

namespace Qel::States {

namespace {

// A listener that throws doesn't leave the machine halfway: its error reaches the caller once all is done.
class FirstError {
 public:
  template <class Call>
  void Catch(const Call& call) {
    try {
      call();
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  }
  void Rethrow() const {
    if (error) std::rethrow_exception(error);
  }

 private:
  std::exception_ptr error;
};

}  // namespace

void TransitionMachine::To(const StatePtr& target) {
  waiting.push_back(target);
  // A call from within a listener returns before its change has happened; the loop of the outer
  // call does it.
  if (isChanging) return;
  isChanging = true;
  FirstError error;
  while (!waiting.empty()) {
    const StatePtr next = waiting.front();
    waiting.pop_front();
    error.Catch([&] { Change(next); });
  }
  // Cleared before the rethrow, or later calls would only queue.
  isChanging = false;
  error.Rethrow();
}

void TransitionMachine::Change(const StatePtr& target) {
  if (target && target == current) return target->OnReentrant();
  FirstError error;
  const auto exit = [&](const StatePtr& state) { error.Catch([&] { state->OnExit(); }); };
  const auto enter = [&](const StatePtr& state) { error.Catch([&] { state->OnEnter(); }); };
  if (current) {
    // An unknown or null target throws before any state is exited, and `current` stays as it was.
    pathResolver.CallFromTo(current, target, exit, enter);
  } else {
    const Paths::StatePath path = pathResolver.PathFor(target);
    for (int i = 0; i < path.Count(); ++i) enter(path[i]);
  }
  // Comes after the enter calls, so during them `Current` still gives the old state.
  SetCurrent(target);
  error.Rethrow();
}

void TransitionMachine::SetCurrent(const StatePtr& state) {
  if (state == current) return;
  current = state;
  StateChangeSignal.Dispatch();
}

}  // namespace Qel::States
