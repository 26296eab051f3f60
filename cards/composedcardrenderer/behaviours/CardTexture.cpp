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
}

void CardTexture::Fill(SlicePointer slice, const Core::Models::CardRenderInfo& info) {
  if (slice == currentSlice) return;
  myRenderer->SetEnabled(false);
  TextureService->ReleaseRenderTexture(*this);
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
            myRenderer->SetEnabled(true);
          },
          [this](const std::exception&) { EndLoad(); });  // it shows another slice by now
}

void CardTexture::EndLoad() {
  --loads;
  TextureSuspender->Finish(this);
}

void CardTexture::OnDestroy() {
  View::OnDestroy();
  if (currentSlice) TextureService->ReleaseRenderTexture(*this);
  while (loads > 0) EndLoad();
}

std::string CardTexture::SliceKey() const { return KeyOf(currentSlice.get()); }

}  // namespace ComposedCardRenderer::Behaviours
