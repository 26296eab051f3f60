/*
 * Turns the outcome of a round into effects. ChooseSFX picks the effect from the cards and SoundOf
 * finds its sound, while CardSFXView and CardSFXComponents play nothing themselves but return
 * queue steps for the caller to play. DissolvingImage draws the card's picture, whole at first and
 * in sliding strips once its dissolve value has moved from 0.
 */
#include "match/views/classic/dialogs/Effects.h"

#include "engine/render/Mesh.h"
#include "engine/render/Shapes.h"
#include "engine/render/Theme.h"
#include "engine/runtime/Runtime.h"
#include "framework/animation/AnimatorCrossFade.h"
#include "framework/queues/Q.h"

namespace Match::Views::Classic::Dialogs::RegularRoundEval {

using Qel::Queues::Q;
using Qel::Queues::Step;

namespace {

Step CrossFade(Ref<Animator> animator, const char* state) {
  return std::make_shared<Qel::Animation::AnimatorCrossFade>(std::move(animator), state, 0, 0, false);
}

// In shares of the picture's width, from its middle.
constexpr struct {
  // Each strip begins where the one before it ends, so no gap shows between them. The outer two
  // run past the picture, which itself reaches from -0.5 to 0.5.
  float left, right;
  float drift, slide;  // sideways and up, when it has dissolved
} Strips[] = {{-1, -0.29f, -0.09f, -0.2f},
              {-0.29f, -0.1f, -0.04f, 0.1f},
              {-0.1f, 0.1f, 0, -0.11f},
              {0.1f, 0.31f, 0.04f, 0.06f},
              {0.31f, 1, 0.09f, -0.04f}};

}  // namespace

SFXType ChooseSFX(const Models::RegularEvalResult& result, const std::vector<int>& cardsOfA,
                  const std::vector<int>& cardsOfB, const Core::Services::ICardRepository& cards) {
  // Both flags have to be set; if either is missing, no card is looked up.
  if (!result.team_a_won().has_value() || !result.team_b_won().has_value()) return SFXType::Default;
  for (const auto& card : cards.GetMultiple(*result.team_a_won() ? cardsOfA : cardsOfB)) {
    // The strength is the number of the effect: 2 gives BlueMagic, and 9 is cut down to
    // SpecialArrow, which is 6. The two limits keep the result within the table in SoundOf.
    if (card && card->eval_sfx_strength() > 0)
      return std::min(static_cast<SFXType>(card->eval_sfx_strength()), SFXType::SpecialArrow);
  }
  return SFXType::Default;
}

Utils::Sound::Effect SoundOf(SFXType type) {
  using enum Utils::Sound::Effect;
  // Indexed by the value of SFXType without a check, so the order has to follow that enum and a
  // new effect needs its sound at the same place.
  constexpr Utils::Sound::Effect Sounds[] = {
      ClassicEvalDefault,      ClassicEvalBurn,       ClassicEvalBlueMagic,   ClassicEvalRedSniper,
      ClassicEvalPurpleBullet, ClassicEvalGoldenBall, ClassicEvalSpecialArrow};
  return Sounds[static_cast<int>(type)];
}

void DissolvingImage::LateUpdate() {
  // Clips change Dissolve without calling anything here, so it is compared with the value last
  // drawn. The exchange stores the new value and returns the old one, and the mesh is marked only
  // after a change.
  if (std::exchange(shown, *Dissolve) != *Dissolve) MarkChanged();
}

void DissolvingImage::Build(Mesh& mesh, const Rect& rect) {
  if (!GetTexture()) return;
  const float slope = Runtime::Current().System<Theme>().slope;
  const auto corners = Mesh::CornersOf(rect);
  const Outline whole(corners.begin(), corners.end());
  const auto draw = [&](Outline part, Vector2 shift) {
    for (Vector2& point : part) point += shift;
    // Takes the shift off again, so that the picture travels with its strip. With a rect from -50,
    // 100 wide, and a shift of 10, the point at 10 gets 0.4 + 0.1 = 0.5, the same as the point at
    // 0 without a shift.
    const Vector2 origin{-(rect.x + shift.x) / rect.width, (rect.Top() + shift.y) / rect.height};
    mesh.AddShape(part, GetTexture(), {origin, {1 / rect.width, 0}, {0, -1 / rect.height}}, GetColor());
  };
  if (shown == 0) return draw(whole, {});
  const float width = IsTurned ? -rect.width : rect.width;
  for (const auto& [left, right, drift, slide] : Strips) {
    // A negative width swaps the edges, hence the min and max: turned and 100 wide, the strip from
    // 0.1 to 0.31 becomes -31 to -10.
    const float from = std::min(left * width, right * width), to = std::max(left * width, right * width);
    // The slope's share is added to the drift, so a strip that moves up also moves along the
    // slant. At a width of 200 and half dissolved, the last strip goes 4 down and 9 - 4 * slope
    // sideways; a negative width reverses both.
    draw(ClipToSlope(whole, slope, from, to), Vector2{drift + slope * slide, slide} * (width * shown));
  }
}

Step CardSFXComponents::Build(float wait, bool withDecor) {
  const auto together = Q::Parallel(CrossFade(Animator, "Play"));
  // Decor is an optional field, so a card may have none even when the caller asks for it.
  if (withDecor && Decor) together->Add(Decor->Build());
  return Q::Script(Q::Timeout(wait), together);
}

Step CardSFXComponents::BuildDefault() { return CrossFade(Animator, "Default"); }

Step CardSFXView::BuildDefault() {
  return Q::Parallel(CrossFade(ui->Animator, "Default"), ui->Win->BuildDefault(), ui->Loose->BuildDefault());
}

void CardSFXView::SetAsWinner(bool won) {
  ui->Win->Enable(won);
  ui->Loose->Enable(!won);
}

Step CardSFXView::BuildWin(bool withDecor) {
  return Q::Parallel(CrossFade(ui->Animator, "Default"), ui->Win->Build(0, withDecor));
}

Step CardSFXView::BuildLoose(bool flip, float extraSeconds) {
  // Both branches below use this wait, so the card's own state and the loser's effects start
  // together: 0.4 and 0.2 extra make 0.6 seconds.
  const float wait = ui->LooseTimeout + extraSeconds;
  // Runs when the step is played, ahead of the wait. It doesn't mark the picture as changed; the
  // next change of Dissolve redraws it.
  const auto turn = [this, flip] { ui->CardImage->IsTurned = ui->FlipDissolve && flip; };
  return Q::Parallel(
      Q::Script(Q::Delegation(lifetime, turn), Q::Timeout(wait), CrossFade(ui->Animator, "Loose")),
      ui->Loose->Build(wait, true));
}

}  // namespace Match::Views::Classic::Dialogs::RegularRoundEval
