/*
 * Shows a card's face on a renderer in the scene, asking the texture service for its picture.
 * `Fill` gives up the old slice, requests the new one and counts the load, and the reply ends that
 * load and turns the renderer on. Each load delays the suspender once and must finish it once,
 * whether it succeeds, fails or is cut off by destruction.
 */
#include "cards/composedcardrenderer/behaviours/CardTexture.h"

#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"

namespace ComposedCardRenderer::Behaviours {

void CardTexture::Wake() {
  myRenderer = Get<RawImage>();
  myRenderer->SetEnabled(false);
  const int memory = Runtime::Current().System<Machine>().memory;
  resolution = Resolution::ResolutionResolver{memory}.Resolve(ComposedQuality);
  // With 4096 MB and medium quality the resolver gives 1024, which becomes 512 on the pitch.
  if (IsPitchFace) resolution /= 2;  // cards on the pitch stay small on the screen
}

void CardTexture::Fill(SlicePointer slice, const Core::Models::CardRenderInfo& info) {
  // Every message of the server brings new slices for the same pictures, and no card may blink.
  if (KeyOf(slice.get()) == SliceKey()) return;
  // This must come before the new slice is stored, because the service is handed this object and
  // `SliceKey` has to name the old slice still.
  ReleaseRenderTexture(false);
  currentSlice = std::move(slice);
  if (!currentSlice) return;
  ++loads;
  TextureSuspender->Delay(this);
  TextureService->Request(info, *this, false)
      .Then(
          lifetime,
          [this](const std::shared_ptr<Texture>& texture) {
            EndLoad();
            myRenderer->SetTexture(texture);
            hasPicture = true;
            myRenderer->SetEnabled(isShown);
          },
          [this](const std::exception&) { EndLoad(); });  // it shows another slice by now
}

void CardTexture::ReleaseRenderTexture(bool isDestroyed) {
  // Set before the service is called, which can ask this object through `IsDestroyed`.
  View::IsDestroyed = isDestroyed;
  hasPicture = false;
  if (myRenderer) myRenderer->SetEnabled(false);
  if (currentSlice) TextureService->ReleaseRenderTexture(*this);
  currentSlice = nullptr;
}

void CardTexture::SetShown(bool value) {
  isShown = value;
  // Being shown isn't enough: without a picture the renderer stays off until the reply turns it
  // on.
  if (myRenderer) myRenderer->SetEnabled(isShown && hasPicture);
}

void CardTexture::EndLoad() {
  --loads;
  TextureSuspender->Finish(this);
}

void CardTexture::OnDestroy() {
  View::OnDestroy();
  // Loads still open are ended here, so that the suspender isn't left waiting for a view that is
  // gone.
  ReleaseRenderTexture(true);
  while (loads > 0) EndLoad();
}

std::string CardTexture::SliceKey() const { return KeyOf(currentSlice.get()); }

}  // namespace ComposedCardRenderer::Behaviours
