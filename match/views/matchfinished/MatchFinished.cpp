/*
 * Fills the result dialog of a finished match and leads on to the next section. The mediator turns
 * its data into a model, reports it to tracking and renders the view, which passes the model on to
 * the team views and the crown. A click and the end of the countdown both dispatch ContinueSignal,
 * and the mediator then chooses where to go.
 */
#include "match/views/matchfinished/MatchFinished.h"

#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"

namespace Match::Views::MatchFinished {

using namespace Core::Views::Users;

void TeamView::PostConstruct() {
  friendship = ui->Friendship->AddView<Friends::Views::FriendshipView>();
  userItem = ui->User->AddView<UserItemView>();
  userLevelSelf = ui->UserLevelSelf->AddView<UserLevelView>();
  userLevelOther = ui->UserLevelOther->AddView<UserLevelView>();
  // These neutral values remain if Render gets no team, because it returns before touching them.
  ui->InfoSelf->SetActive(false);
  ui->InfoOther->SetActive(false);
  ui->ScoreLabel->SetText("");
  ShowWinner(std::nullopt);
}

void TeamView::Render(const Models::Finished& finished, const std::shared_ptr<Models::FinishedTeam>& team) {
  if (!team) return;
  ui->ScoreLabel->SetText(std::to_string(team->score()));
  ShowWinner(team->won());

  const auto player = team->users().First();
  const auto user = player ? finished.matchInfo()->FindUser(player->user_uid()) : nullptr;
  // These two get the user even when it is null, while the levels and info blocks below are left
  // alone without one.
  friendship->Show(user);
  userItem->SetUser(user);
  if (!user) return;
  const std::string mode = finished.matchInfo()->config()->game_type();
  userLevelSelf->Render(user, mode);
  userLevelOther->Render(user, mode);
  const bool isMe = UserController->IsMe(user);
  ui->InfoSelf->SetActive(isMe);
  ui->InfoOther->SetActive(!isMe);
}

// An empty optional equals neither true nor false, so nullopt hides both sets of marks.
void TeamView::ShowWinner(std::optional<bool> won) {
  for (const auto& mark : ui->IsWinner) mark->SetActive(won == true);
  for (const auto& mark : ui->NotWinner) mark->SetActive(won == false);
}

void MatchFinishedView::Init() {
  teamAView = ui->TeamA->AddView<TeamView>();
  teamBView = ui->TeamB->AddView<TeamView>();
  xpProgressView = ui->XpProgress->AddView<XpProgress::Views::ProgressView>();
  crownView = ui->Crown->AddView<Crown::CrownView>();
  UIHelper::DetectClick(*ui->FinishButton, {this, &MatchFinishedView::Continue});
}

void MatchFinishedView::Render(const Models::Finished& finished) {
  ui->FinishButtonLabel->SetText(Babel->Get("match.finished.btn_continue"));
  // Whatever is neither a win nor a loss for the player is shown as a draw.
  const bool won = finished.self_won() == true, lost = finished.self_lost() == true;
  ui->Won->SetActive(won);
  ui->Lost->SetActive(lost);
  ui->Draw->SetActive(!won && !lost);
  ui->MessageLabel->SetText(finished.message());
  ui->Message->SetActive(!finished.message().empty());
  teamAView->Render(finished, finished.TeamA());
  teamBView->Render(finished, finished.TeamB());
  crownView->Render(finished);
  ui->XpProgressHolder->SetActive(finished.xp_progress() != nullptr);
  if (finished.xp_progress()) {
    const std::string mode =
        Core::Views::Users::ResolveGameMode(finished.matchInfo()->config()->game_type(), *WorldResolver);
    // The flag is false for modes in which a division takes the place of the level.
    xpProgressView->Render(*finished.xp_progress(),
                           !Core::Views::Users::DivisionReplacesLevel(mode, *GameConfigController));
  }
  // Has to follow the plain label set above, because the countdown overwrites it.
  if (finished.has_back_to_cup_room()) CountDown(ui->CupCountdownInSec);
  Runtime::Current().System<KeyboardFocus>().Lead(ui->FinishButton->GetObject());
}

// Shows the number and calls itself a second later with one less. Starting from 10, the button
// reads 10 down to 1, and at 0 the signal goes out instead.
void MatchFinishedView::CountDown(int secondsLeft) {
  if (secondsLeft <= 0) return ContinueSignal.Dispatch();
  ui->FinishButtonLabel->SetText(Babel->Get("match.finished.btn_continue_w_timeout", "sec", secondsLeft));
  timer = Timing->After(lifetime, 1, [this, secondsLeft] { CountDown(secondsLeft - 1); });
}

void MatchFinishedView::Continue() {
  // Otherwise the countdown would run on after the click and could dispatch the signal a second
  // time.
  if (timer) timer->Abort();
  ContinueSignal.Dispatch();
}

void MatchFinishedMediator::Init(const Value& data) {
  const auto* payload = data.If<ApiObject>();
  // A raw payload is wrapped in a new model, anything else is tried as a finished one. If both
  // fail, an empty model is rendered and tracking hears nothing.
  finished = payload ? Make<Models::Finished>(*payload) : data.If<std::shared_ptr<Models::Finished>>();
  if (finished) {
    using Payload = Tracking::Models::MatchResultPayload;
    ScreenSignals->MatchResultScreenSignal.Dispatch({finished->matchInfo(), finished->self_won(),
                                                     finished->self_lost(),
                                                     Make<Payload::TrackingInfo>(finished->tracking)});
  } else {
    finished = Make<Models::Finished>();
  }
  View->Render(*finished);
  listeners.Register(View->ContinueSignal, this, &MatchFinishedMediator::Advance);
}

// The cup room takes precedence over the saga, and the home section serves when there is neither.
void MatchFinishedMediator::Advance() {
  if (finished->has_back_to_cup_room()) return Switcher->RootAndTo("Cup", finished->back_to_cup_room_uid());
  Switcher->RootAndTo(finished->has_back_to_saga() ? "SagaWorldmap" : "World.Home");
}

}  // namespace Match::Views::MatchFinished
