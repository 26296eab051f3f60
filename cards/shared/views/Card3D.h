#pragma once

#include "cards/composedcardrenderer/behaviours/CardTexture.h"
#include "core/models/Card.h"
#include "core/models/CardBoost.h"
#include "engine/mediation/Mapped.h"

namespace Shared::Views {

// Stands on the mark that only trained cards show.
struct TrainedCardMapping : Qel::Mediation::ViewMapping {};

class TrainedCardView : public Qel::Mediation::Mapped<TrainedCardMapping> {
 public:
  void UpdateTrainedView(const Core::Models::CardBoost* boost) {  // or none
    GetObject().SetActive(boost && boost->trained());
  }
};

namespace Card3D {

struct Card3DMapping : Qel::Mediation::ViewMapping {
  Field<ComposedCardRenderer::Behaviours::CardTexture> CardTexture{this, "CardTexture"};
  Field<ComposedCardRenderer::Behaviours::CardTexture> PitchFace{this, "PitchFace", Optional};
  Field<TrainedCardMapping> IsTrained{this, "IsTrained"};
};

// A card that lies or stands in the 3D scene.
class Card3DView : public Qel::Mediation::Mapped<Card3DMapping> {
 public:
  using SlicePointer = ComposedCardRenderer::Behaviours::CardTexture::SlicePointer;

  void PostConstruct() override {
    trainedView = ui->IsTrained->AddView<TrainedCardView>();
    ShowPitchFace(false);
  }
  void Render(const std::shared_ptr<const Core::Models::Card>& card, const Core::Models::CardBoost* boost) {
    Render(card->front(), Core::Models::CardRenderInfo(card), boost);
  }
  void Render(SlicePointer slice, const Core::Models::CardRenderInfo& info,
              const Core::Models::CardBoost* boost) {
    if (ui->PitchFace) ui->PitchFace->Fill(slice, info);
    ui->CardTexture->Fill(std::move(slice), info);
    trainedView->UpdateTrainedView(boost);
  }
  // Shows the face for the pitch in place of the whole print. Both are kept ready, so that a card that is lifted
  // doesn't blink.
  void ShowPitchFace(bool shows) {
    if (!ui->PitchFace) return;
    ui->PitchFace->SetShown(shows);
    ui->CardTexture->SetShown(!shows);
  }
  void ReleaseRenderTexture(bool isDestroyed) {
    if (ui->PitchFace) ui->PitchFace->ReleaseRenderTexture(isDestroyed);
    ui->CardTexture->ReleaseRenderTexture(isDestroyed);
  }

 private:
  Ref<TrainedCardView> trainedView;
};

}  // namespace Card3D
}  // namespace Shared::Views
