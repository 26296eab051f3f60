/*
 * Binds each half of the scoreboard to a team and that team's first player. The mediator draws a
 * panel once when the match is ready, and afterwards the listeners on the models redraw it.
 * BusyView and TrainerView do no listening of their own: they show whatever the player's listener
 * hands them.
 */
#include "match/views/classic/hud/Teams.h"

namespace Match::Views::Classic::Hud {

void BusyView::Render(const Models::Busy* busy) {
  if (busy) {
    ui->Label->SetText(Localizer->BusyInfo(busy->type()));
    ui->Countdown->Init(busy->cd());
  }
  // Without a busy state the label and the countdown keep their last content, and only the widget
  // is switched off.
  pop->Set(busy != nullptr);
}

void TrainerView::Render(int trainerId) {
  const auto card = CardRepository->Get(trainerId);
  ui->Texture->SetCard(card);
  ui->Overlay->Card = card;
  fade->Set(card != nullptr);
}

void TeamsMediator::OnMatchReady() {
  // A repeated ready event must not add the views and register the listeners a second time.
  if (std::exchange(isBound, true)) return;
  const auto bind = [this](TeamMapping& panel, Models::Team& team) {
    BindScore(panel, team);
    BindPlayer(panel, *team.players().First());
  };
  bind(*ui->TeamA, *GameController->Teams.TeamA);
  bind(*ui->TeamB, *GameController->Teams.TeamB);
}

void TeamsMediator::BindScore(TeamMapping& ui, Models::Team& team) {
  // The listener keeps references to panel and team, so both must outlive it.
  const auto render = [this, &ui, &team] { ui.ScoreLabel->SetText(Localizer->TeamScore(team.score())); };
  listeners.Register(team, render);
  render();
}

void TeamsMediator::BindPlayer(TeamMapping& ui, Models::Player& player) {
  ui.User->AddView<Core::Views::Users::UserItemView>()->SetUser(
      GameController->Users.Find(player.user_uid()));
  ui.ChatBubble->AddView<ChatBubbleView>()->Bind(player.user_uid());
  // Compares addresses, not ids: the object is inactive only for the very player that Me holds.
  ui.MuteRoom->SetActive(&player != Me.get());
  const auto render =
      [&player, busy = Ref(ui.Busy->AddView<BusyView>()),
       trainer = Ref(ui.Trainer->AddView<TrainerView>())](const Qel::Models::ChangedAttributes& changed) {
        if (changed.Has("busy")) busy->Render(player.busy().get());
        if (changed.Has("trainer_id")) trainer->Render(player.trainer_id());
      };
  listeners.Register(player, render);
  // The first draw names both attributes, so it takes the same path as a later change.
  render({"busy", "trainer_id"});
}

}  // namespace Match::Views::Classic::Hud
