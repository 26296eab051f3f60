/*
 * Runs the subclass's hook first and dispatches the signals after it, so listeners find the
 * state's own work done; a hook that throws keeps its signals from going out.
 */
#include "framework/states/SignalingState.h"

#include "base/TypeName.h"

namespace Qel::States {

std::string SignalingState::Name() const { return name.empty() ? ShortTypeName(typeid(*this)) : name; }

void SignalingState::OnEnter() {
  Enter();
  EnterSignal.Dispatch();
  EnterOrReenterSignal.Dispatch();
}

void SignalingState::OnExit() {
  Exit();
  ExitSignal.Dispatch();
}

void SignalingState::OnReentrant() {
  Reentrant();
  ReentrantSignal.Dispatch();
  EnterOrReenterSignal.Dispatch();
}

}  // namespace Qel::States
