/*
 * Wires the parts of one game together. Server data flows from the controller's signals and states
 * into the store as actions, and the player's moves flow from the store back to the controller.
 * The constructor sets up both directions and starts the match; `CleanUp` has to take them apart
 * before the controller goes.
 */
#include "headtohead/game/Runtime.h"

#include "cards/sound/SoundManager.h"
#include "engine/inject/Injector.h"

namespace HeadToHead::Game::Helpers {

using Stores::Phase;
using Stores::Actions::PhaseChange;

// The lambdas only capture `this` here. `interactions` is declared after `Store` and is filled
// further down, so no gesture may be dispatched until then.
Runtime::Runtime(Injector& injector, const Core::Models::GameStart& start)
    : GameStart(start),
      Store(start.HeadToHead,
            {[this](const std::string& card) { Controller.TellPlayCard(card); },
             [this] { Controller.TellSurrender(); },
             [this](const std::string& card, const std::string& how) { interactions->Call(card, how); }}) {
  constexpr float InteractionThrottleSeconds = 0.5f;
  injector.Inject(Controller);
  Controller.Prepare(start.MatchInfo->uid());
  interactions = injector.Get<Qel::Async::ITiming>()->Throttle<std::string, std::string>(
      [this](std::string card, std::string how) { Controller.TellInteractWithHand(card, how); },
      InteractionThrottleSeconds, true, true);

  auto& states = Controller.States;
  const auto sound = injector.Get<Utils::Sound::ISoundManager>();
  sound->Ambient().Play(Utils::Sound::Track::Game);
  listeners.Register(states.Finished->EnterSignal,
                     [sound] { sound->Effect().Play(Utils::Sound::Effect::EndGame); });

  // These listeners are added before those of the views, which therefore find the store up to date.
  const auto pass = [this]<class Model>(Signal<std::shared_ptr<Model>>& signal) {
    listeners.Register(signal, [this](const std::shared_ptr<Model>& model) { Store.Dispatch(model); });
  };
  pass(Controller.TableSignal);
  pass(Controller.GamerSignal);
  pass(Controller.InteractWithHandSignal);
  const auto follow = [this, &states](Qel::States::SignalingState& state, Phase phase) {
    // Leaving a phase clears the store first. From `PlayCard` to `RevealCards` it therefore goes
    // through `None`, and views see two changes.
    listeners.Register(state.ExitSignal, [this] { Store.Dispatch(PhaseChange{}); });
    // Re-entering counts too, so that new data for a phase that is already active reaches the
    // store. `Info` must be filled by then, as it is copied into the action here.
    listeners.Register(state.EnterOrReenterSignal, [this, &states, phase] {
      PhaseChange change{phase};
      if (phase == Phase::RevealCardValueType)
        change.CardValueType = states.RevealCardValueType->Info.card_value_type();
      if (phase == Phase::RevealCards) change.Reveals = states.RevealCards->Info.reveals();
      Store.Dispatch(change);
    });
  };
  follow(*states.RevealCardValueType, Phase::RevealCardValueType);
  follow(*states.PlayCard, Phase::PlayCard);
  follow(*states.RevealCards, Phase::RevealCards);
  follow(*states.Wait, Phase::Wait);
  listeners.AddAll();
}

void Runtime::CleanUp() {
  // Goes first, so that nothing the controller still signals while closing reaches the store. The
  // throttle is aborted next, before a delayed gesture could use a closed controller.
  listeners.Clear();
  interactions->Abort();
  Controller.CleanUp();
}

}  // namespace HeadToHead::Game::Helpers
