/*
 * Plays the evaluation of a penalty on a fixed timeline. Show opens the panel and fills both
 * teams; Play then pops in the goal or the miss with a sound, lets the cards react and dispatches
 * a signal, on which the mediator calls RoundEvalReady. That takes three times 1.5, or 4.5
 * seconds.
 */
#include "match/views/classic/dialogs/FoulRoundEval.h"

namespace Match::Views::Classic::Dialogs::FoulRoundEval {

namespace {

constexpr float BeforeGoalTimeout = 1.5f, AfterGoalTimeout = 1.5f, ReactionSeconds = 1.5f;

Tween Happy(Transform& card) {
  constexpr int Hops = 3;
  // 1.5 / 3 / 2 = 0.25 seconds each way, so the three hops just fill ReactionSeconds.
  constexpr float Half = ReactionSeconds / Hops / 2;
  const Vector3 ground = card.LocalPosition(), top = ground + Vector3{0, 10, 0};
  Sequence hops;
  for (int i = 0; i < Hops; ++i)
    hops.Append(Tweens::Move(card, top, Half)).Append(Tweens::Move(card, ground, Half).SetEase(Ease::InQuad));
  return hops;
}

}  // namespace

void TeamView::PostConstruct() {
  cardView = ui->PlayerCard->AddView<Shared::Views::Card2D::Card2DView>();
  goalMatrix = ui->GoalMatrix->AddView<Shared::Views::GoalMatrix::GoalMatrixView>();
  userItem = ui->UserItem->AddView<Core::Views::Users::UserItemView>();
}

void TeamView::Init(const Models::FoulEvalResult::Side& side, const Models::UserList& users) {
  // Happy takes the card's present position as its ground. Without this, a card caught in the
  // middle of a hop would keep that height from then on.
  if (reaction.IsPlaying()) reaction.Complete();
  // Without a side there is no user, and without a user no card is looked up, so the side is read
  // only when it is there.
  const auto user = side ? users.Find(side->user_uid()) : nullptr;
  const auto card = user ? CardRepository->Get(side->card_id()) : nullptr;
  userItem->SetUser(user);
  cardView->UpdateView(user ? user->uid() : "", card);
  // Undoes the loser's fade to 0.3. It has to follow Complete, which would bring the fade to its
  // end.
  ui->PlayerCard->CardImage->SetAlpha(1);
  goalMatrix->SetCard(card);
  won = side && side->won();
}

void TeamView::Perform() {
  const auto& card = *ui->PlayerCard;
  reaction = won ? Happy(card.GetTransform()) : Tween(DoFade(*card.CardImage, 0.3f, ReactionSeconds));
}

void FoulRoundEvalView::PostConstruct() {
  DialogView::PostConstruct();
  teamA = ui->TeamA->AddView<TeamView>();
  teamB = ui->TeamB->AddView<TeamView>();
  goal.emplace(*ui->GoalWidget);
  noGoal.emplace(*ui->NoGoalWidget);
}

void FoulRoundEvalView::Show(const Models::FoulEvalResult& result, const Models::UserList& users,
                             const std::string& viewer) {
  const auto isBeaten = [&](const Models::FoulEvalResult::Side& side) {
    return side && side->user_uid() == viewer && !side->won();
  };
  // A viewer who is on neither side counts as not having lost.
  const bool viewerHasLost = isBeaten(result.team_a()) || isBeaten(result.team_b());
  // Stops a former Play before the teams are filled anew. The new one begins with a wait, so it
  // doesn't touch them before Show is done.
  Open(Play(result.was_goal(), viewerHasLost));
  ui->Scored->SetActive(!viewerHasLost);
  ui->Conceded->SetActive(viewerHasLost);
  // The last penalty may have left either widget in.
  goal->Out(true);
  noGoal->Out(true);
  teamA->Init(result.team_a(), users);
  teamB->Init(result.team_b(), users);
}

Routine FoulRoundEvalView::Play(bool wasGoal, bool viewerHasLost) {
  using enum Utils::Sound::Effect;
  co_await Seconds(BeforeGoalTimeout);
  Sound->Effect().Play(wasGoal ? Goal : viewerHasLost ? Boo : GoalScreamMe);
  (wasGoal ? goal : noGoal)->In(false);
  co_await Seconds(AfterGoalTimeout);
  teamA->Perform();
  teamB->Perform();
  co_await Seconds(ReactionSeconds);
  AnimationsDoneSignal.Dispatch();
}

void FoulRoundEvalMediator::OnMatchReady() {
  // A reference to the controller's field, so the lambda reads the state as it is when it runs.
  const auto& state = GameController->States.FoulEval;
  const auto show = [this, &state] {
    View->Show(state->Result, GameController->Users, GameController->CurrentUserUid());
  };
  ListenTo(state, show, [this] { View->Hide(); });
  listeners.Register(View->AnimationsDoneSignal, [this] { GameController->Teller->RoundEvalReady(); });
}

}  // namespace Match::Views::Classic::Dialogs::FoulRoundEval
