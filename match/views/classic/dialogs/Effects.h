#pragma once

#include "cards/shared/views/FlatCards.h"
#include "cards/sound/SoundManager.h"
#include "core/services/ICardRepository.h"
#include "engine/animation/Animator.h"
#include "engine/mediation/Mapped.h"
#include "framework/particles/decors/Decor.h"
#include "match/models/Evaluation.h"

// How the outcome of a round is dressed. The winner's cards choose one of seven effects.
namespace Match::Views::Classic::Dialogs::RegularRoundEval {

enum class SFXType { Default, Burn, BlueMagic, RedSniper, PurpleBullet, GoldenBall, SpecialArrow };

constexpr auto NamesOf(SFXType) {
  using enum SFXType;
  return NamedValues<SFXType>({{"Default", Default},
                               {"Burn", Burn},
                               {"BlueMagic", BlueMagic},
                               {"RedSniper", RedSniper},
                               {"PurpleBullet", PurpleBullet},
                               {"GoldenBall", GoldenBall},
                               {"SpecialArrow", SpecialArrow}});
}

// The effect of the winner's first card that has one, or of team B's cards after a draw.
SFXType ChooseSFX(const Models::RegularEvalResult& result, const std::vector<int>& cardsOfA,
                  const std::vector<int>& cardsOfB, const Core::Services::ICardRepository& cards);
Utils::Sound::Effect SoundOf(SFXType type);

struct EvalSFXComponents : Record {
  Field<SFXType> Name{this, "Name"};
  Field<Template> CardSFX{this, "CardSFX"};      // has a `CardSFXMapping`
  Field<Template> CenterSFX{this, "CenterSFX"};  // has a `Decor` and a `ClipPlayer`; it flies to the right
  Field<float> soundTimeout{this, "soundTimeout", 0};
};

// A picture that parts into strips, which slide along the slope. Its edges stay smooth when it is tilted.
class DissolvingImage : public RawImage {
 public:
  Field<float> Dissolve{this, "dissolve", 0};  // 0 to 1, for clips to move
  bool IsTurned = false;                       // by 180 degrees: the strips go the other way

  void LateUpdate() override;
  void Build(Mesh& mesh, const Rect& rect) override;

 private:
  float shown = 0;
};

// What a card does when it has won, or lost.
struct CardSFXComponents : Component {
  Field<::Animator> Animator{this, "Animator", Optional};
  Field<Qel::Particles::Decors::Decor> Decor{this, "Decor", Optional};

  Qel::Queues::Step Build(float wait, bool withDecor);
  Qel::Queues::Step BuildDefault();
  void Enable(bool on) { GetObject().SetActive(on); }
};

struct CardSFXMapping : Qel::Mediation::ViewMapping {
  Field<::Animator> Animator{this, "Animator"};
  Field<DissolvingImage> CardImage{this, "CardImage"};
  Field<Shared::Views::Card2D::Card2DMapping> Card2D{this, "Card2D"};
  Field<CardSFXComponents> Win{this, "Win"};
  Field<CardSFXComponents> Loose{this, "Loose"};
  Field<float> LooseTimeout{this, "LooseTimeout", 0};
  Field<bool> FlipDissolve{this, "FlipDissolve", false};
};

class CardSFXView : public Qel::Mediation::Mapped<CardSFXMapping> {
 public:
  Qel::Queues::Step BuildWin(bool withDecor);
  Qel::Queues::Step BuildLoose(bool flip, float extraSeconds);
  Qel::Queues::Step BuildDefault();  // back to how the card looked before the other two
  void Enable(bool on) { GetObject().SetActive(on); }
  void SetAsWinner(bool won);  // shows the winner's effects, or else the loser's
  void SetCardImage(std::shared_ptr<Texture> texture) { ui->CardImage->SetTexture(std::move(texture)); }
};

}  // namespace Match::Views::Classic::Dialogs::RegularRoundEval
