#pragma once

#include "cards/composedcardrenderer/Resolution.h"
#include "cards/composedcardrenderer/services/ICardTextureService.h"
#include "cards/composedcardrenderer/services/TextureSuspender.h"
#include "core/models/CardImage.h"
#include "engine/mediation/View.h"
#include "engine/templates/Field.h"
#include "engine/ui/RawImage.h"

namespace ComposedCardRenderer::Behaviours {

// A face of a card that lies or stands in the 3D scene. It is hidden until its picture is there.
class CardTexture : public Qel::Mediation::View, public Services::IRenderIdentifier {
 public:
  using SlicePointer = std::shared_ptr<const Core::Models::CardImage>;

  Field<Resolution::Quality> ComposedQuality{this, "ComposedQuality", Resolution::Quality::Medium};
  Field<bool> IsPitchFace{this, "IsPitchFace", false};

  // Does nothing when it has this slice already.
  void Fill(SlicePointer slice, const Core::Models::CardRenderInfo& info);
  void ReleaseRenderTexture(bool isDestroyed);  // it shows nothing until it is filled again
  void SetShown(bool value);                    // it keeps its picture meanwhile

  std::string SliceKey() const override;
  bool IsDestroyed() const override { return View::IsDestroyed; }
  int Resolution() const override { return resolution; }
  Services::CardFace Face() const override {
    return IsPitchFace ? Services::CardFace::Pitch : Services::CardFace::Print;
  }

  void Wake() override;
  void OnDestroy() override;

 private:
  void EndLoad();

  Injected<Services::ITextureSuspender> TextureSuspender{this};
  Injected<Services::ICardTextureService> TextureService{this};
  Ref<RawImage> myRenderer;
  SlicePointer currentSlice;
  bool isShown = true, hasPicture = false;
  int resolution = 0;
  int loads = 0;  // that are under way; only the latest can be for the present slice
};

}  // namespace ComposedCardRenderer::Behaviours
