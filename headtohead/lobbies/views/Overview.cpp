/*
 * Builds the lobby's main screen around the matchmaking panels: the game mode, the rating period,
 * and a half that shows strangers during a search and a rival once a match is found. The mediator
 * draws everything once in Init and then redraws the period or the other half when the controller
 * reports a change. The panels have mediators of their own and need nothing further from here.
 */
#include "headtohead/lobbies/views/Overview.h"

#include "headtohead/lobbies/controllers/GameLobbiesController.h"

namespace Lobbies::Views::Overview {

void OverviewView::Init() {
  gameMode = ui->GameMode->AddView<Core::Views::Users::GameModeView>();
  // The two animations are made here because they need their widgets; RenderOtherHalf uses them
  // unchecked.
  strangers.emplace(*ui->Strangers);
  rival.emplace(*ui->Rival);
  ui->Matchmaking->NotParticipating->AddView<Matchmaking::NotParticipatingView>();
  ui->Matchmaking->SearchingMatch->AddView<Matchmaking::SearchingMatchView>();
  ui->Matchmaking->MatchFound->AddView<Matchmaking::MatchFoundView>();
}

void OverviewView::RenderGameMode(const std::string& gameType) {
  gameMode->Render(gameType);
  ui->Title->SetText(Localizer->GameType(gameType));
}

void OverviewView::RenderPeriodInfo(const Models::Matchmaking::PeriodInfo& period) {
  // The text is set only when it will be seen; in a competitive period the old text stays, hidden.
  if (!period.competitive()) ui->NonCompetitivePeriodInfoText->SetText(period.info());
  ui->CompetitivePeriodInfo->SetActive(period.competitive());
  ui->NonCompetitivePeriodInfo->SetActive(!period.competitive());
}

// Both are set each time, so moving from search to match swaps them, and any other state hides
// both.
void OverviewView::RenderOtherHalf(const Controllers::MatchmakingMachine& states) {
  strangers->Set(states.Current() == states.SearchingMatch);
  rival->Set(states.Current() == states.MatchFound);
}

void OverviewMediator::Init(const Value& data) {
  lobby = data.As<std::shared_ptr<Models::GameLobby>>();
  // Each lambda serves as listener and as first drawing, so the two can't drift apart.
  const auto renderPeriod = [this] { View->RenderPeriodInfo(MatchmakingController->Period); };
  const auto renderOtherHalf = [this] { View->RenderOtherHalf(MatchmakingController->States); };
  earlyListeners.Register(MatchmakingController->Period, renderPeriod)
      .Register(MatchmakingController->States.StateChangeSignal, renderOtherHalf);
  View->RenderGameMode(lobby->game_type());
  // Period and state may have been set before this screen opened, and no signal would announce
  // them again.
  renderPeriod();
  renderOtherHalf();
}

void OverviewMediator::OnDoorError() {
  // Leaves the lobby only when the player has dismissed the message, and not if this mediator is
  // gone by then.
  Notifier->ShowError(Babel->Get(Controllers::CantJoinLobby), "", lobby->room_name(),
                      {lifetime, [this] { Switcher->Back(); }});
}

}  // namespace Lobbies::Views::Overview
