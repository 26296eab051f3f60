/*
 * Ties a mediator to the course of a match. OnRegister looks up the two players and follows the
 * milestones INIT, READY and FINISH. Subclasses name their states through ListenTo, and those
 * listeners run from Initialize until Finish or the end of the lifetime.
 */
#include "match/views/classic/base/GameMediator.h"

namespace Match::Views::Classic::Base {

void GameMediator::OnRegister() {
  const std::string uid = GameController->CurrentUserUid();
  Me = GameController->Teams.FindPlayer(uid);
  Other = GameController->Teams.OtherPlayersFor(uid).First();

  using enum Controllers::GameEvent;
  milestones.Register(GameController->dispatcher, INIT, this, &GameMediator::Initialize)
      .Register(GameController->dispatcher, READY, this, &GameMediator::OnMatchReady)
      .Register(GameController->dispatcher, FINISH, this, &GameMediator::Finish)
      .AddAll();
  lifetime.OnEnd([this] {
    milestones.Clear();
    listeners.Clear();
  });

  // A mediator registered in mid-match has missed these events, so they are made up for here in
  // the same order.
  if (GameController->IsInitialized) Initialize();
  if (GameController->IsReady) OnMatchReady();
}

void GameMediator::ListenTo(const std::shared_ptr<Qel::States::SignalingState>& state,
                            std::function<void()> onEnter, std::function<void()> onExit) {
  // The state counts as relevant even when neither callback is given.
  relevantStates.Add(state);
  if (onEnter) listeners.Register(state->EnterSignal, std::move(onEnter));
  if (onExit) listeners.Register(state->ExitSignal, std::move(onExit));
}

bool GameMediator::InRelevantState() const {
  return relevantStates.Contains(GameController->States.Current());
}

void GameMediator::Initialize() {
  OnMatchInitialize();
  // Comes after OnMatchInitialize, so that listeners registered there are activated too.
  listeners.AddAll();
}

void GameMediator::Finish() {
  OnMatchFinish();
  listeners.Clear();
  relevantStates.Clear();
  milestones.Clear();
}

}  // namespace Match::Views::Classic::Base
