#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"

#include "engine/device/Machine.h"
#include "engine/runtime/Runtime.h"

namespace ComposedCardRenderer::Behaviours {

std::string KeyOf(const Core::Models::CardImage* slice) {
  if (!slice) return "";
  return slice->slice_uid() + "/" + std::to_string(slice->slice_x_index()) + "_" +
         std::to_string(slice->slice_y_index());
}

void EngineUICardImage::PostConstruct() {
  defaultTexture = Picture().GetTexture();
  const int memory = Runtime::Current().System<Machine>().memory;
  resolution = Resolution::ResolutionResolver{memory}.Resolve(ComposedQuality);
}

void EngineUICardImage::SetCard(CardPointer value) {
  card = std::move(value);
  Show(card ? card->front() : nullptr);
}

void EngineUICardImage::SetSlice(SlicePointer value) {
  card = nullptr;
  Show(std::move(value));
}

void EngineUICardImage::Show(SlicePointer value) {
  const bool isSame = KeyOf(value.get()) == SliceKey();
  if (!isSame) Release();
  slice = std::move(value);
  isTextured = !slice || (isTextured && isSame);
}

// While the old slice is still held. What it showed may be drawn over from now on.
void EngineUICardImage::Release() {
  if (!TextureService || !slice) return;
  Picture().SetTexture(defaultTexture);
  TextureService->ReleaseRenderTexture(*this);
}

void EngineUICardImage::Update() {
  if (isTextured) return;
  isTextured = true;
  TextureService->Request(Core::Models::CardRenderInfo(card), *this, forceOriginal)
      .Then(
          lifetime,
          [this](const std::shared_ptr<Texture>& texture) {
            Picture().SetTexture(texture);
            TextureReadySignal.Dispatch();
          },
          [](const std::exception&) {});  // it shows something else by now
}

void EngineUICardImage::OnDestroy() {
  View::OnDestroy();
  Release();
}

std::string EngineUICardImage::SliceKey() const { return KeyOf(slice.get()); }

}  // namespace ComposedCardRenderer::Behaviours
