#pragma once

#include "core/models/Countdown.h"
#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"
#include "match/models/Evaluation.h"
#include "match/models/Finished.h"
#include "match/models/PickAoD.h"

// The states that carry data. Each is filled from the message that leads into it, before it is entered.
namespace Match::Controllers::Classic::States {

using Qel::States::SignalingState;

// The player must act before the time is up.
struct CountdownState : SignalingState {
  using SignalingState::SignalingState;
  const std::shared_ptr<Core::Models::Countdown> Countdown = Make<Core::Models::Countdown>();

  virtual void Update(const ApiObject& data);
  void Exit() override { Countdown->Clear(true); }
};

namespace Playing {

struct PickCard : CountdownState {
  std::string RestrictedAoD;  // empty when any letter will do
  bool CanSubstitute = false;

  void Update(const ApiObject& data) override;
  void Exit() override { Update({}); }
};

struct PickAoD : CountdownState {
  Models::PickAoDInfo Info;
  Models::PreviewPickEffectInfo EffectInfo;

  void Update(const ApiObject& data) override;
  void Exit() override;
};

struct PickOpponentCard : CountdownState {
  std::string Type;

  void Update(const ApiObject& data) override;
  void Exit() override { Update({}); }
};

}  // namespace Playing

struct CoinFlip : SignalingState {
  Models::CoinFlip CoinFlipModel;

  void Update(const ApiObject& data) { CoinFlipModel.Update(data); }
  void Exit() override { CoinFlipModel.Clear(true); }
};

struct RevealCard : SignalingState {
  Models::RevealCard RevealCardModel;

  void Update(const ApiObject& data) { RevealCardModel.Update(data); }
  void Exit() override { RevealCardModel.Clear(true); }
};

struct EvalRegular : SignalingState {
  Models::RegularEvalSetup Setup;
  Models::RegularEvalRevealList Reveals;
  Models::RegularEvalResult Result;

  void Update(const ApiObject& data);
  void Exit() override;
  int Lead() const;  // by how much the winner's value is higher in the end
};

struct EvalFoul : SignalingState {
  Models::FoulEvalResult Result;  // stays after the exit

  void Update(const ApiObject& data) { Result.Update(data); }
};

struct Finished : SignalingState {
  const std::shared_ptr<Models::Finished> FinishedModel = Make<Models::Finished>();

  void Update(const ApiObject& data);
};

}  // namespace Match::Controllers::Classic::States

namespace Match::Controllers::Classic {

// Where a match stands. Only the game controller moves it; everybody else follows its signals and those of its states.
class GameMachine : public Qel::States::TransitionMachine {
  template <class State = States::SignalingState>
  using Ptr = const std::shared_ptr<State>;

  template <class State>
  static std::shared_ptr<State> New() {
    return std::make_shared<State>();
  }
  static std::shared_ptr<States::SignalingState> Named(const char* name,
                                                       List<Qel::States::StatePtr> children = {}) {
    return std::make_shared<States::SignalingState>(name, std::move(children));
  }

 public:
  GameMachine();

  // Children stand before their parents.
  Ptr<States::Playing::PickCard> OwnPickCard = New<States::Playing::PickCard>();
  Ptr<States::Playing::PickAoD> OwnPickAoD = New<States::Playing::PickAoD>();
  Ptr<States::CountdownState> OwnPickPenaltyShooter =
      std::make_shared<States::CountdownState>("PickPenaltyShooter");
  Ptr<States::Playing::PickOpponentCard> OwnPickOpponentCard = New<States::Playing::PickOpponentCard>();
  Ptr<> OwnMakeAPickOnYourField =
      Named("OwnMakeAPickOnYourField", {OwnPickCard, OwnPickAoD, OwnPickPenaltyShooter, OwnPickOpponentCard});
  Ptr<> Wait = Named("Wait");
  Ptr<> Turn = Named("Turn", {Wait, OwnMakeAPickOnYourField});

  Ptr<States::EvalRegular> RegularEval = New<States::EvalRegular>();
  Ptr<States::EvalFoul> FoulEval = New<States::EvalFoul>();
  Ptr<> Eval = Named("Eval", {RegularEval, FoulEval});
  Ptr<> AfterEval = Named("AfterEval");

  Ptr<States::RevealCard> RevealCard = New<States::RevealCard>();
  Ptr<States::CoinFlip> CoinFlip = New<States::CoinFlip>();
  Ptr<> Playing = Named("Playing", {RevealCard, CoinFlip, Turn, Eval, AfterEval});

  Ptr<States::Finished> Finished = New<States::Finished>();
  Ptr<> Initialized = Named("Initialized");
  Ptr<> Prepared = Named("Prepared");
  Ptr<> Reset = Named("Reset");

  bool IsIn(const Qel::States::StatePtr& state) const { return Current() == state; }  // not in a child state

  // The state for the pick that a required action asks of the player, filled with its data; `Turn` without such a pick.
  Qel::States::StatePtr FindState(const ApiObject& requiredAction);
};

}  // namespace Match::Controllers::Classic
