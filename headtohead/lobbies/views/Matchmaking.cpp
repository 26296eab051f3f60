/*
 * Links the three matchmaking panels to the states of the search. Each mediator calls ForState
 * with its own state, which shows or hides the panel at once and again at each change, and turns
 * the panel's button into a request to the controller. A click doesn't switch panels by itself:
 * that waits for the server's next state.
 */
#include "headtohead/lobbies/views/Matchmaking.h"

#include "framework/ui/UIHelper.h"

namespace Lobbies::Views::Matchmaking {

void PanelView::InitPanel(Button& button, Signal<>& clicked) {
  // Has to run before the first Show or Hide, both of which use `pop`.
  pop.emplace(*ui->Widget);
  UIHelper::DetectClick(button, {lifetime, clicked});
}

void NotParticipatingView::RenderHint(bool hasMissedMatch) {
  ui->Hint->SetActive(!hasMissedMatch);
  ui->MissedHint->SetActive(hasMissedMatch);
}

void SearchingMatchView::Render(const Models::Matchmaking::SearchingMatch& info) {
  ui->MessageLabel->SetText(info.message());
  Show();
}

void MatchFoundView::Render(const Models::Matchmaking::MatchFound& info) {
  Show();
  ui->ConfirmHolder->SetActive(info.requires_confirmation());
  ui->Countdown->Init(info.cd);
}

void StateMediator::ForState(const std::shared_ptr<Qel::States::SignalingState>& state) {
  // Reentry counts as well, so a new message for the same state redraws the panel with fresh
  // `Info`.
  earlyListeners.Register(state->EnterOrReenterSignal, [this] { OnEnterState(); })
      .Register(state->ExitSignal, [this] { OnExitState(); });
  // The signals tell only of later changes. A player who returns to the lobby during a search
  // needs the right panel straight away.
  Controller->States.Current() == state ? OnEnterState() : OnExitState();
}

void NotParticipatingMediator::Init() {
  ForState(Controller->States.NotParticipating);
  const auto& states = Controller->States;
  // Leaving a match that had to be confirmed, with 0 seconds left on a relevant countdown, brings
  // up the missed hint. `Info` still describes that match, as a message without `match_found`
  // doesn't touch it. Leaving a later search restores the usual hint.
  earlyListeners.Register(states.SearchingMatch->ExitSignal, [this] { View->RenderHint(false); })
      .Register(states.MatchFound->ExitSignal,
                [this] { View->RenderHint(Controller->States.MatchFound->Info.IsMissed()); });
  listeners.Register(View->ParticipateSignal, [this] {
    if (Controllers::MaySearch(*GameConfigController, *Notifier)) Controller->Request();
  });
}

void SearchingMatchMediator::Init() {
  ForState(Controller->States.SearchingMatch);
  listeners.Register(View->AbortSignal, [this] { Controller->Abort(); });
}

// The panel redraws on reentry, but the sound is tied to `EnterSignal`, so that further messages
// about the same match don't repeat it.
void MatchFoundMediator::Init() {
  ForState(Controller->States.MatchFound);
  // The sound calls a player back who has looked away during the search.
  earlyListeners.Register(Controller->States.MatchFound->EnterSignal,
                          [this] { Sound->Effect().Play(Utils::Sound::Effect::Biiing); });
  listeners.Register(View->ConfirmSignal, [this] { Controller->Confirm(); });
}

}  // namespace Lobbies::Views::Matchmaking
