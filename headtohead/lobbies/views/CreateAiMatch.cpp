/*
 * Fills the screen on which the player picks a computer opponent. The mediator requests the
 * opponents for the lobby's game type, the view spreads them over its fixed places, and a click
 * travels back as a signal from place to view to mediator, which asks for the match. A second
 * mediator shows the introduction for new players.
 */
#include "headtohead/lobbies/views/CreateAiMatch.h"

#include "framework/ui/UIHelper.h"
#include "headtohead/lobbies/models/GameLobby.h"

namespace Lobbies::Views::CreateAiMatch {

void AiOpponentView::PostConstruct() {
  emblem = ui->Emblem->AddView<Core::Views::Emblem::EmblemView>();
  // The click reads `ai` when it happens, so one handler serves whichever opponent was rendered
  // last.
  UIHelper::DetectClick(*ui->ChallengeButton, {lifetime, [this] { ChallengeSignal.Dispatch(ai); }});
  // Keeps the place hidden until the list of opponents arrives.
  Render(nullptr);
}

void AiOpponentView::Render(Opponent opponent) {
  ai = std::move(opponent);
  ui->SetActiveSelf(ai != nullptr);
  ui->Title->SetText(ai ? Localizer->TitleLabel(*ai) : "");
  ui->Description->SetText(ai ? Localizer->DescriptionLabel(*ai) : "");
  emblem->SetEmblemFrom(ai ? ai->emblem() : nullptr);
}

void CreateAiMatchView::Init() {
  for (const auto& place : ui->AiOpponents) {
    opponents.Add(place->AddView<AiOpponentView>());
    // Passes each place's signal on to the screen's own, so the mediator needs a single listener.
    opponents.Last()->ChallengeSignal.AddListener(lifetime, CreateMatchSignal);
  }
  ui->Onboarding->AddView<OnboardingView>();
}

void CreateAiMatchView::InitAis(const Qel::Models::Collection<Models::AI>& ais) {
  // The loop counts places, not opponents: with 3 places and 5 opponents, the last 2 aren't shown.
  for (int i = 0; i < opponents.Count(); ++i) opponents[i]->Render(ais[i]);
}

void CreateAiMatchMediator::Init(const Value& data) {
  // Prepare sends this game type with its request, so it has to be set here first. The section's
  // data must be a shared GameLobby.
  gameType = data.As<std::shared_ptr<Models::GameLobby>>()->game_type();
  earlyListeners.Register(Controller->AvailableAIs, [this] { View->InitAis(Controller->AvailableAIs); });
  listeners.Register(View->CreateMatchSignal, [this](const Opponent& ai) {
    // A place without an opponent signals null, which has no uid to send.
    if (ai) Controller->CreateAIMatch(gameType, ai->ai_uid());
  });
}

void OnboardingMediator::ListenForStart() {
  earlyListeners.Register(Switcher->Signals.ToFinish, [this] {
    // The check is made when the signal fires, not on registration, so the world the player is in
    // at that moment counts.
    if (!WorldResolver->InClassic()) return;
    ShowOnce(Onboarding::Phases::PhaseManagerIDs::CreateClassicAIMatch,
             {.Title = Babel->Get("match.create_vs_ai.onboarding.title"),
              .Instruction = Babel->Get("match.create_vs_ai.onboarding.instruction"),
              .Gravity = Onboarding::Views::Gravity::Left,  // beside the opponents whom it introduces
              .WithSkip = true,
              .Target = "choose_opponent_button"},
             "StartMatch");
  });
}

}  // namespace Lobbies::Views::CreateAiMatch
