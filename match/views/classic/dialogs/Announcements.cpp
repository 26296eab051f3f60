/*
 * Opens and closes the dialogs that announce events of the match. The mediators wait for the match
 * to be ready, then listen to its states, its store or its events, and hand the data to their
 * views. The coin and the revealed card are animated by routines with one trick in common: the
 * thing is turned to its edge, gets its new picture there, and turns on from the opposite edge.
 */
#include "match/views/classic/dialogs/Announcements.h"

namespace Match::Views::Classic::Dialogs {

namespace {

// Seen from their edges, a coin or a card can change its picture.
const Quaternion RotFlipped1 = Quaternion::FromEuler({0, 90, 0});
const Quaternion RotFlipped2 = Quaternion::FromEuler({0, -90, 0});
// The pose in which coin and card come to rest.
const Quaternion RotRevealed;

}  // namespace

void CoinFlipView::PostConstruct() {
  DialogView::PostConstruct();
  emblem = ui->Emblem->AddView<Core::Views::Emblem::EmblemView>();
  ShowSide(nullptr);
}

void CoinFlipView::Show(const std::string& type, User winner, User loser) {
  ui->TitleLabel->SetText(Babel->Get("match.classic.coinflip." + type));
  // While a flip runs, another Show only renews the title and doesn't start the coin again.
  if (!flip.IsRunning()) flip = Run(Flip(std::move(winner), std::move(loser)));
  Open();
}

Routine CoinFlipView::Flip(User winner, User loser) {
  // The turns show winner and loser by turns and take 1.875 seconds, slowing down at the end.
  // Their number has to be even: the sixth shows the loser, so that the last, slow turn of 1.25
  // seconds can bring the winner.
  static constexpr float Turns[] = {0.25f, 0.25f, 0.25f, 0.25f, 0.375f, 0.5f};  // seconds
  // The name stays empty until the last turn begins, or it would give away the result.
  ui->WinnerLabel->SetText("");
  Sequence line;
  for (std::size_t i = 0; i < std::size(Turns); ++i) {
    line.Append([this, side = i % 2 == 0 ? winner : loser] { ShowSide(side); })
        .Append(Tweens::Rotate(*ui->Coin, RotFlipped2, Turns[i]).From(RotFlipped1));
  }
  line.Append([this, winner] {
        ShowSide(winner);
        ui->WinnerLabel->SetText(UserLocalizer->Label(winner.get()));
      })
      .Append(Tweens::Rotate(*ui->Coin, RotRevealed, 1.25f).From(RotFlipped1).SetEase(Ease::OutCubic))
      .EndWith(lifetime);
  // The line is a local of this routine, so the routine has to last until the line is through.
  co_await Until([&line] { return line.IsComplete(); });
  Sound->Effect().Play(Utils::Sound::Effect::StartGame);
}

void CoinFlipView::ShowSide(const User& user) {
  emblem->SetEmblemFrom(user);
  ui->Coin->SetLocalRotation(RotFlipped1);
}

void CoinFlipMediator::OnMatchReady() {
  ListenTo(GameController->States.CoinFlip, [this] { Show(); }, [this] { View->Hide(); });
}

void CoinFlipMediator::Show() {
  // A team is represented by its first player.
  const auto userOf = [this](bool teamA) {
    const auto& team = teamA ? GameController->Teams.TeamA : GameController->Teams.TeamB;
    return GameController->Users.Find(team->players().First()->user_uid());
  };
  const auto& flip = GameController->States.CoinFlip->CoinFlipModel;
  // If team A won, the flags are true and false, which gives A as winner and B as loser. If B won
  // they are false and true, which gives B and then A.
  View->Show(flip.type(), userOf(flip.team_a_won()), userOf(flip.team_b_won()));
}

void RevealCardView::PostConstruct() {
  values = ui->CardValues->AddView<Shared::Views::CardValuesView>();
  emblem = ui->Owner->AddView<Core::Views::Emblem::EmblemView>();
  DialogView::PostConstruct();
  valuesWidget.emplace(*ui->CardValuesWidget);
  // This is one of two ways to end the waiting in Reveal; ShowSide is the other.
  ui->Texture->TextureReadySignal.AddListener(lifetime, [this] { hasPicture = true; });
}

void RevealCardView::Show(const Models::RevealCard& model, const std::shared_ptr<Core::Models::User>& owner) {
  const auto card = CardRepository->Get(model.card_id());
  const auto boost = model.boost()->boost();
  values->Render(&boost, true);
  valuesWidget->Out(true);
  ui->TitleLabel->SetText(Babel->Get("match.classic.reveal_card." + model.reveal_type()));
  ui->TypeScout->SetActive(model.reveal_type() == Models::RevealType::Scout);
  ui->Owner->SetActiveSelf(owner != nullptr);
  emblem->SetEmblemFrom(owner);
  // Helped players take precedence over the owner's name, and with neither the note is empty.
  const auto helped = model.helped();
  ui->NoteLabel->SetText(helped  ? Babel->Get("match.classic.reveal_card.helped", "players", *helped)
                         : owner ? Babel->Get("match.classic.reveal_card.owner", "name", owner->label())
                                 : "");
  // A turn left from an earlier reveal would go on rotating the card under the new routine.
  turn.Stop();
  // The values come in at the end only for a known card with a boost that isn't empty.
  Open(Reveal(card, card && !boost.IsEmpty()));
}

Routine RevealCardView::Reveal(Card card, bool withValues) {
  const auto isThere = [this] { return hasPicture; };
  const auto isTurned = [this] { return turn.IsComplete(); };
  // The overlay gets its card only after the last turn, when the front is in full view.
  ui->CardOverlay->Card = nullptr;
  ui->Card->SetLocalRotation(RotRevealed);
  ShowSide(card, false);
  // The back has to be there before the second of rest begins, so slow loading doesn't shorten it.
  co_await Until(isThere);
  co_await Seconds(1);
  Sound->Effect().Play(Utils::Sound::Effect::CardFlipOver);
  turn = Tweens::Rotate(*ui->Card, RotFlipped1, 0.25f).SetEase(Ease::InCubic);
  co_await Until(isTurned);

  // The jump from one edge to the other can't be seen, and lets the card go on turning in the same
  // direction.
  ui->Card->SetLocalRotation(RotFlipped2);
  ShowSide(card, true);
  // The card waits on its edge until the front has loaded, so no old picture is turned into view.
  co_await Until(isThere);
  turn = Tweens::Rotate(*ui->Card, RotRevealed, 0.25f).SetEase(Ease::OutCubic);
  co_await Until(isTurned);
  ui->CardOverlay->Card = card;
  if (withValues) valuesWidget->In(false);
}

// The picture reports neither one that it has already, nor an empty one.
void RevealCardView::ShowSide(const Card& card, bool front) {
  auto& picture = *ui->Texture;
  // The key is copied before the picture changes. If it is the same afterwards, or empty, no
  // signal will come, and Reveal would wait for ever without the flag set here.
  const std::string before = picture.SliceKey();
  front ? picture.SetCard(card) : picture.SetSlice(card ? card->back() : nullptr);
  hasPicture = picture.SliceKey().empty() || picture.SliceKey() == before;
}

void RevealCardMediator::OnMatchReady() {
  const auto& state = GameController->States.RevealCard;
  const auto show = [this, &state] {
    // The model is read on entering the state, not when the match gets ready.
    const auto& model = state->RevealCardModel;
    View->Show(model, GameController->Users.Find(model.user_uid()));
  };
  ListenTo(state, show, [this] { View->Hide(); });
}

void TurnIndicatorMediator::OnMatchReady() {
  ListenTo(
      GameController->States.OwnMakeAPickOnYourField, [this] { View->Show(GameController->Round.is_last()); },
      [this] { View->Hide(); });
  // Whoever has played his card needs no call to do so, and wants to see the values that it would lie on.
  listeners.Register(Store->ChangeSignal, [this] {
    const Stores::PickCardInfo& pick = Store->State().PickCard;
    if (!pick.IsPicking && pick.PickedSlotNumber >= 0) View->Hide();
  });
}

void TimeoutNotificationMediator::OnMatchReady() {
  // This comes as an event and not as a state, so there is no exit here on which to hide the
  // dialog.
  listeners.Register(GameController->dispatcher, Controllers::GameEvent::NOTIFICATION_TIMEOUT,
                     [this] { View->Show(); });
}

}  // namespace Match::Views::Classic::Dialogs
