/*
 * Shows a crown passing between the two teams of a finished match. Render decides whether it moves
 * and in which direction, and puts it on the giver's marker. Animate plays the flight from the
 * giver, receiver and kind that Render has stored, so Render has to come first.
 */
#include "match/views/matchfinished/Crown.h"

#include "engine/animation/Tweens.h"
#include "engine/ui/CanvasGroup.h"

namespace Match::Views::MatchFinished::Crown {

namespace {

// Looks at the team's first user only. Without a team or a user the empty crown stands in, so that
// Render can query both sides alike.
std::shared_ptr<Models::FinishedCrown> CrownOf(const std::shared_ptr<Models::FinishedTeam>& team) {
  const auto player = team ? team->users().First() : nullptr;
  return player ? player->crown() : Models::FinishedCrown::Empty();
}

}  // namespace

void CrownView::PostConstruct() { ui->CrownHolder->SetActive(false); }

void CrownView::Render(const Models::Finished& finished) {
  const auto a = CrownOf(finished.TeamA()), b = CrownOf(finished.TeamB());
  // One side must have given and the other received: if A gave and B received, it flies to B, but
  // if both gave, nothing moves.
  const bool toB = a->given() && b->received(), moves = toB || (a->received() && b->given());
  SetDecoAlpha(moves ? 0 : 1);
  ui->CrownHolder->SetActive(moves);
  if (!moves) return;

  giver = toB ? ui->UserAMarker : ui->UserBMarker;
  receiver = toB ? ui->UserBMarker : ui->UserAMarker;
  // Needs at least one entry. If several entries match the game type, the last one wins.
  kind = &ui->Kinds[0];
  for (const auto& entry : ui->Kinds)
    if (*entry.GameType == finished.matchInfo()->config()->game_type()) kind = &entry;
  ui->CrownImage->SetSprite(kind->Crown);
  ui->CrownHolder->transform.SetPosition(giver->Position());
}

void CrownView::Animate() {
  // Stays null until Render has found a crown that moves.
  if (!giver) return;
  Transform& crown = ui->CrownHolder->transform;
  crown.SetPosition(giver->Position());
  ui->Animator->SetTrigger("jump");
  ui->Animator->SetTrigger(giver.Get() == ui->UserAMarker.Get() ? "rotate right" : "rotate left");
  kind->MoveDecor->Play();

  // With the default timings the flight runs from 0.55 to 1.8, the shrinking from 2.8 to 3.3 and
  // the return of the decorations from 2.9 to 3.0.
  const float landed = ui->TimeoutMove + ui->DurationMove, shrinks = landed + ui->TimeoutShrinking;
  Sequence()
      .Insert(ui->TimeoutMove,
              Tweens::MoveInWorld(crown, receiver->Position(), ui->DurationMove).SetEase(ui->EaseMove))
      .Insert(landed, [this] { kind->EndDecor->Play(); })
      .Insert(shrinks, Tweens::Scale(crown, {0, 0, 0}, ui->DurationShrinking).SetEase(Ease::OutCubic))
      .Insert(shrinks, Tweens::Fade(*ui->CrownImage, 0, ui->DurationShrinking).SetEase(Ease::OutCubic))
      .Insert(shrinks + ui->TimeoutDecoIn,
              Tweens::To(*this, &CrownView::DecoAlpha, &CrownView::SetDecoAlpha, 1.0f, ui->DurationDecoFade))
      .Append([this] { kind->MoveDecor->Stop(); })
      .EndWith(lifetime);
}

// The alpha is set on a group, because a layer resets the colour of its images when their pictures have loaded.
void CrownView::SetDecoAlpha(float alpha) {
  decoAlpha = alpha;
  for (const auto* emblem : {&ui->UserAEmblem, &ui->UserBEmblem}) {
    Object& layer = (*emblem)->LayerDeco->GetObject();
    (layer.Get<CanvasGroup>() ? layer.Get<CanvasGroup>() : layer.Add<CanvasGroup>())->SetAlpha(alpha);
  }
}

}  // namespace Match::Views::MatchFinished::Crown
