/*
 * Turns the realtime messages of one match into states and signals, and sends gestures and chat
 * back. `Prepare` opens the match's scope and registers the handlers. From then on, `Phase`
 * messages choose the state through `GameMachine::FindState`, until the finished message leads to
 * the last one. Gestures and chat go out only while `IsAnswered` holds.
 */
#include "headtohead/game/GameController.h"

#include "match/chat/models/ChatMessages.h"

namespace HeadToHead::Game::Controllers {

using Event = const ServerEvent&;

namespace {

template <class Model>
auto Raising(Signal<std::shared_ptr<Model>>& signal) {
  // Holds the signal by reference, so the signal has to outlive the handler.
  return [&signal](Event event) { signal.Dispatch(Make<Model>(event.o)); };
}

}  // namespace

GameMachine::GameMachine() {
  for (const auto& root : {Prepare, Initialize, Initialized, Ready}) AddState(root);
}

// The first key that matches wins, and a state with an `Info` gets it before it is entered. A
// phase with nothing but a countdown gives `Playing`.
Qel::States::StatePtr GameMachine::FindState(const ApiObject& phase) {
  if (const auto* data = phase.Get("reveal_card_value_type").If<ApiObject>()) {
    RevealCardValueType->Info.Update(*data);
    return RevealCardValueType;
  }
  if (phase.Has("play_card")) return PlayCard;
  if (const auto* data = phase.Get("reveal_cards").If<ApiObject>()) {
    RevealCards->Info.Update(*data);
    return RevealCards;
  }
  return phase.Has("wait") ? Wait : Playing;
}

void GameController::Prepare(const std::string& matchUid) {
  // Has to come first, as the handlers below go to the scoped api's dispatcher.
  InitForScope("match_" + matchUid);
  const auto on = [this](const char* message, auto handler) {
    listeners.Register(ScopedRealtimeApi->dispatcher, message, std::move(handler));
  };
  const auto entering = [this](Qel::States::StatePtr state) {
    return [this, state](Event) {
      Suspender->Finish(this);
      ChangeState(state);
    };
  };
  on(Message::Initialize, entering(States.Initialize));
  on(Message::Initialized, entering(States.Initialized));
  on(Message::Ready, entering(States.Ready));
  on(Message::Table, Raising(TableSignal));
  on(Message::Gamer, Raising(GamerSignal));
  on(Message::RoundStart, Raising(RoundStartSignal));
  on(Message::Timeout, Raising(TimeoutSignal));
  on(Message::InteractWithHand, Raising(InteractWithHandSignal));
  on(Message::Phase, [this](Event event) {
    ChangeState(States.FindState(event.o));
    const auto* countdown = event.o.Get("countdown").If<ApiObject>();
    // Listeners get null for a phase without a countdown and have to accept it.
    CountdownSignal.Dispatch(countdown ? Make<Core::Models::Countdown>(*countdown) : nullptr);
  });
  // Only finishes the suspension; the state stays until another message changes it.
  on(Message::PlayCard, [this](Event) { Suspender->Finish(this); });
  on(Message::Surrender, [this](Event) {
    SurrenderSignal.Dispatch();
    Suspender->Finish(this);
  });
  on(Message::PublicChat::Receive, [this](Event event) {
    const auto message = Make<Models::ChatMessage>(event.o);
    if (Chat::Models::ChatMessages::IsValid(message->msg())) ChatSignal.Dispatch(message);
  });
  on("Match.GameFinished", [this](Event event) {
    FallSilent();
    States.Finished->Info = event.o;
    ChangeState(States.Finished);
  });
  listeners.AddAll();
}

void GameController::ChangeState(const Qel::States::StatePtr& target) {
  logger.Log([&] { return "New state: " + target->ToString(); });
  States.To(target);
}

void GameController::CleanUp() {
  Deactivate();
  // The handlers hold `this`, so they must not outlive the controller.
  listeners.Clear();
}

void GameController::TellInteractWithHand(const std::string& cardIuid, const std::string& interaction) {
  ApiObject payload;
  // Empty arguments are left out of the payload instead of being sent as empty strings.
  if (!cardIuid.empty()) payload["card_iuid"] = cardIuid;
  if (!interaction.empty()) payload["interaction"] = interaction;
  if (IsAnswered()) ScopedRealtimeApi->Send(Message::InteractWithHand, std::move(payload));
}

void GameController::Say(int msg) {
  if (IsAnswered() && Chat::Models::ChatMessages::IsValid(msg))
    ScopedRealtimeApi->Send(Message::PublicChat::Send, {{"msg", msg}});
}

}  // namespace HeadToHead::Game::Controllers
