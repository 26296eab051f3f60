#pragma once

#include <memory>

#include "base/signals/Signal.h"
#include "cards/composedcardrenderer/Resolution.h"
#include "cards/composedcardrenderer/services/ICardTextureService.h"
#include "core/models/Card.h"
#include "engine/animation/Tweens.h"
#include "engine/mediation/View.h"
#include "engine/templates/Field.h"
#include "engine/ui/RawImage.h"

namespace ComposedCardRenderer::Behaviours {

// Shows a card on the raw image of its object:
//
//   row.CardImage->SetCard(repository->Get(17));
//
// Until the picture is there, the image shows what the template gave it. However often the card changes within a frame,
// only the last one is loaded.
class EngineUICardImage : public Qel::Mediation::View, public Services::IRenderIdentifier {
 public:
  using CardPointer = std::shared_ptr<const Core::Models::Card>;
  using SlicePointer = std::shared_ptr<const Core::Models::CardImage>;

  Field<Resolution::Quality> ComposedQuality{this, "ComposedQuality", Resolution::Quality::Medium};
  // Shows the picture as it was downloaded, never a composed one.
  Field<bool> forceOriginal{this, "forceOriginal", false};
  // For an image that is never shown larger than it is laid out, and so needs no finer picture.
  Field<bool> NeverGrows{this, "NeverGrows", false};
  Signal<> TextureReadySignal;  // each time a card's picture has come

  const CardPointer& Card() const { return card; }
  void SetCard(CardPointer value);  // shows the card's front; null clears the image
  const SlicePointer& Slice() const { return slice; }
  void SetSlice(SlicePointer value);  // a picture without a card is never a composed one
  void Clear() { SetCard(nullptr); }

  float Alpha() const { return Picture().GetColor().a; }
  void SetAlpha(float value) { Picture().SetColor(Picture().GetColor().WithAlpha(value)); }

  std::string SliceKey() const override;
  bool IsDestroyed() const override { return View::IsDestroyed; }
  int Resolution() const override { return resolution; }

  void PostConstruct() override;
  void Update() override;
  void OnResized() override { isResized = true; }
  void OnDestroy() override;

 private:
  RawImage& Picture() const { return *Get<RawImage>(); }
  void Show(SlicePointer value);
  void Release();
  int FindResolution() const;

  Injected<Services::ICardTextureService> TextureService{this};
  CardPointer card;
  SlicePointer slice;
  std::shared_ptr<Texture> defaultTexture;
  int resolution = 0;  // of the picture that it shows or waits for
  int screenWidth = 0;
  bool isResized = false;  // since the last frame
  bool isTextured = true;  // otherwise a load is due
};

inline auto DoFade(EngineUICardImage& picture, float endValue, float duration) {
  return Tweens::To(picture, &EngineUICardImage::Alpha, &EngineUICardImage::SetAlpha, endValue, duration);
}

// The key under which the pictures of a slice are downloaded and shared; empty without a slice.
std::string KeyOf(const Core::Models::CardImage* slice);

}  // namespace ComposedCardRenderer::Behaviours
