#pragma once

#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"
#include "tournament/cups/models/RunningCup.h"

namespace Tournament::Controllers {

namespace States {

// A state with a model, which holds data only while the state is the current one.
template <class Data>
class Situation : public Qel::States::SignalingState {
 public:
  using SignalingState::SignalingState;
  Data Model;

 private:
  void Exit() override { Model.Clear(true); }
};
using CupFinished = Situation<Models::States::CupFinished>;
using DroppedOut = Situation<Models::States::DroppedOut>;
using Wait = Situation<Models::States::Wait>;
using WaitForMatch = Situation<Models::States::WaitForMatch>;

}  // namespace States

// Where the player stands in his cup. The state is `Ready` until the server has told it, and `Reset` once he has left.
class CupMachine : public Qel::States::TransitionMachine {
  using State = Qel::States::SignalingState;

 public:
  CupMachine() {
    for (const auto& state : std::initializer_list<Qel::States::StatePtr>{CupFinished, DroppedOut, Wait,
                                                                          WaitForMatch, Reset, Ready})
      AddState(state);
  }

  const std::shared_ptr<States::CupFinished> CupFinished =
      std::make_shared<States::CupFinished>("CupFinished");
  const std::shared_ptr<States::DroppedOut> DroppedOut = std::make_shared<States::DroppedOut>("DroppedOut");
  const std::shared_ptr<States::Wait> Wait = std::make_shared<States::Wait>("Wait");
  const std::shared_ptr<States::WaitForMatch> WaitForMatch =
      std::make_shared<States::WaitForMatch>("WaitForMatch");
  const std::shared_ptr<State> Reset = std::make_shared<State>("Reset");
  const std::shared_ptr<State> Ready = std::make_shared<State>("Ready");

  bool HasEnded() const { return Current() == DroppedOut || Current() == CupFinished; }  // for this player
};

}  // namespace Tournament::Controllers
