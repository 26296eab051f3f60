#pragma once

#include "core/views/emblem/EmblemView.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ParticleSystem.h"
#include "engine/mediation/Mapped.h"
#include "match/models/Finished.h"

namespace Match::Views::MatchFinished::Crown {

struct CrownMapping : Qel::Mediation::ViewMapping {
  // The crown of one game type. The first entry also serves the types that have none.
  struct Kind : Record {
    Field<std::string> GameType{this, "GameType"};
    Field<Sprite> Crown{this, "Crown"};
    Field<ParticleSystem> MoveDecor{this, "MoveDecor"};
    Field<ParticleSystem> EndDecor{this, "EndDecor"};
  };
  Fields<Kind> Kinds{this, "Kinds"};

  Field<Image> CrownImage{this, "CrownImage"};
  Field<::Animator> Animator{this, "Animator"};
  Field<Object> CrownHolder{this, "CrownHolder"};
  Field<Transform> UserAMarker{this, "UserAMarker"};
  Field<Transform> UserBMarker{this, "UserBMarker"};
  Field<Core::Views::Emblem::EmblemMapping> UserAEmblem{this, "UserAEmblem"};
  Field<Core::Views::Emblem::EmblemMapping> UserBEmblem{this, "UserBEmblem"};

  Field<Ease> EaseMove{this, "EaseMove", Ease::InOutCubic};
  Field<float> TimeoutMove{this, "TimeoutMove", 0.55f};
  Field<float> DurationMove{this, "DurationMove", 1.25f};
  Field<float> TimeoutShrinking{this, "TimeoutShrinking", 1};
  Field<float> DurationShrinking{this, "DurationShrinking", 0.5f};
  Field<float> TimeoutDecoIn{this, "TimeoutDecoIn", 0.1f};
  Field<float> DurationDecoFade{this, "DurationDecoFade", 0.1f};
};

// A crown that has changed hands flies from one emblem to the other. Their decorations wait until it has landed.
class CrownView : public Qel::Mediation::Mapped<CrownMapping> {
 public:
  void PostConstruct() override;
  void Render(const Models::Finished& finished);
  void Animate();

 private:
  float DecoAlpha() const { return decoAlpha; }
  void SetDecoAlpha(float alpha);

  const CrownMapping::Kind* kind = nullptr;
  Ref<Transform> giver, receiver;  // none when no crown moves
  float decoAlpha = 1;
};

}  // namespace Match::Views::MatchFinished::Crown
