/*
 * Carries one match between server and client: incoming messages become state changes or typed
 * signals, and the player's moves go out as named messages. A phase message selects a state
 * through `FindState`, which leaves the data in that state's `Info` for whoever listens to the
 * state's signals. `Prepare` needs the match uid and opens the use of the controller; `CleanUp`
 * ends it.
 */
#pragma once

#include "base/signals/Listeners.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/Countdown.h"
#include "framework/logging/Logger.h"
#include "framework/states/SignalingState.h"
#include "framework/states/TransitionMachine.h"
#include "headtohead/game/Protocol.h"

namespace HeadToHead::Game::Controllers {

class GameMachine : public Qel::States::TransitionMachine {
  using State = Qel::States::SignalingState;
  // `Info` is one object per state and is filled again when the phase comes back, so a listener
  // that needs the data for longer has to copy it.
  template <class Model>
  struct StateWith : State {
    using State::State;
    Model Info;
  };
  // The arguments can't tell the compiler what `S` is. Without an explicit type, as in
  // `Named("Wait")`, the result is a plain state that has no `Info`.
  template <class S = State>
  static std::shared_ptr<S> Named(std::string name, List<Qel::States::StatePtr> children = {}) {
    return std::make_shared<S>(std::move(name), std::move(children));
  }
  using ValueTypeState = StateWith<Models::PhaseRevealCardValueType>;
  using RevealState = StateWith<Models::PhaseRevealCards>;
  using FinishedState = StateWith<ApiObject>;

 public:
  GameMachine();
  // The state that a "phase" message describes. Also stores the message's data in it.
  Qel::States::StatePtr FindState(const ApiObject& phase);

  const std::shared_ptr<State> Prepare = Named("Preparing"), Initialize = Named("Initialize"),
                               Initialized = Named("Initialized");
  const std::shared_ptr<ValueTypeState> RevealCardValueType = Named<ValueTypeState>("RevealCardValueType");
  const std::shared_ptr<RevealState> RevealCards = Named<RevealState>("RevealCards");
  const std::shared_ptr<FinishedState> Finished = Named<FinishedState>("Finished");
  const std::shared_ptr<State> PlayCard = Named("PlayCard"), Wait = Named("Wait");
  // Members are initialized in the order of their declaration, so children must stand above their
  // parent. Declared before `PlayCard`, this would copy a pointer that hasn't been constructed
  // yet.
  const std::shared_ptr<State> Playing = Named("Playing", {RevealCardValueType, PlayCard, RevealCards, Wait});
  const std::shared_ptr<State> Ready = Named("Ready", {Playing, Finished});
};

// The realtime side of one game. It has no timer and no rule: only the server's messages move it.
class GameController : public Core::Controllers::Base::ScopedApiController {
 public:
  GameMachine States;
  Signal<std::shared_ptr<Models::Table>> TableSignal;
  Signal<std::shared_ptr<Models::Gamer>> GamerSignal;
  Signal<std::shared_ptr<Models::RoundStart>> RoundStartSignal;
  Signal<std::shared_ptr<Models::Timeout>> TimeoutSignal;
  Signal<std::shared_ptr<Core::Models::Countdown>> CountdownSignal;  // null for a phase without a countdown
  Signal<std::shared_ptr<Models::InteractWithHand>> InteractWithHandSignal;
  Signal<std::shared_ptr<Models::ChatMessage>> ChatSignal;
  Signal<> SurrenderSignal;

  void Prepare(const std::string& matchUid);
  void CleanUp();

  // These block input until they are answered.
  void TellInitialize() { Ask(Message::Initialize); }
  void TellInitialized() { Ask(Message::Initialized); }
  void TellReady() { Ask(Message::Ready); }
  void TellPlayCard(const std::string& cardIuid) { Ask(Message::PlayCard, {{"card_iuid", cardIuid}}); }
  void TellSurrender() { Ask(Message::Surrender); }

  // An empty `cardIuid` says that no card is touched any more. Runtime calls this through a
  // throttle, because gestures can follow each other faster than they are worth sending.
  void TellInteractWithHand(const std::string& cardIuid, const std::string& interaction);
  void Say(int msg);

 private:
  void PostConstruct() override { ChangeState(States.Prepare); }
  void ChangeState(const Qel::States::StatePtr& target);

  Listeners listeners;
  const Qel::Logging::Logger logger{"GameController"};
};

}  // namespace HeadToHead::Game::Controllers
