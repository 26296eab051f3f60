/*
 * Puts a card's face on a picture of the user interface. `SetCard` and `SetSlice` only note what
 * to show; the next `Update` requests the texture, so several changes within one frame cost one
 * request. `isTextured` tells whether anything is left to request, and a wider screen can clear it
 * again.
 */
#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"

#include "engine/device/Machine.h"
#include "engine/render/Screen.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace ComposedCardRenderer::Behaviours {

// Slice "abc" at 2 and 3 gives "abc/2_3". Slices are compared by this key and not by pointer, so a
// new object for the same picture counts as the same.
std::string KeyOf(const Core::Models::CardImage* slice) {
  if (!slice) return "";
  return slice->slice_uid() + "/" + std::to_string(slice->slice_x_index()) + "_" +
         std::to_string(slice->slice_y_index());
}

void EngineUICardImage::PostConstruct() { defaultTexture = Picture().GetTexture(); }

// Where the picture never grows, its width in pixels limits the resolution. On a screen of 1600
// pixels and a canvas 800 wide, a width of 100 is 200 pixels, so 512 is halved to 256, but not to
// 128, which would be too small.
int EngineUICardImage::FindResolution() const {
  Runtime& runtime = Runtime::Current();
  const Resolution::ResolutionResolver resolver{runtime.System<Machine>().memory};
  const auto* canvas = GetInParents<Canvas>();
  if (!NeverGrows || !canvas) return resolver.Resolve(ComposedQuality);
  // Without this the width could be that from before the layout, and the picture too coarse or too
  // large.
  runtime.System<LayoutPass>().Run();  // which may not have placed it yet
  const float unit =
      static_cast<float>(runtime.System<Screen>().Width()) / canvas->Outermost().GetTransform().Width();
  return resolver.Resolve(ComposedQuality, GetTransform().Width() * unit);
}

void EngineUICardImage::SetCard(CardPointer value) {
  card = std::move(value);
  Show(card ? card->front() : nullptr);
}

void EngineUICardImage::SetSlice(SlicePointer value) {
  // A slice set directly belongs to no card, and the old card mustn't go into the next request.
  card = nullptr;
  Show(std::move(value));
}

void EngineUICardImage::Show(SlicePointer value) {
  const bool isSame = KeyOf(value.get()) == SliceKey();
  // The release has to come before the slice is replaced, since `SliceKey` tells the service which
  // one is given up.
  if (!isSame) Release();
  slice = std::move(value);
  // No slice means nothing to request. The same slice keeps its state, so a request already made
  // isn't repeated, and a different one is left to `Update`.
  isTextured = !slice || (isTextured && isSame);
}

// While the old slice is still held. What it showed may be drawn over from now on.
void EngineUICardImage::Release() {
  if (!TextureService || !slice) return;
  // The default texture goes in first, so that the picture no longer shows the one given back.
  Picture().SetTexture(defaultTexture);
  TextureService->ReleaseRenderTexture(*this);
}

void EngineUICardImage::Update() {
  const int width = Runtime::Current().System<Screen>().Width();
  if (std::exchange(screenWidth, width) != width) isResized = true;
  // Only a need for more pixels leads to a new request; when the screen shrinks, the larger
  // picture stays. From 256 to 512 it is asked for again, from 512 to 256 it isn't.
  if (std::exchange(isResized, false) && isTextured && slice && FindResolution() > resolution) {
    Release();
    isTextured = false;
  }
  if (isTextured) return;
  // Set before the reply is there, or each frame until then would send another request.
  isTextured = true;
  // Kept as the measure for the next change of size.
  resolution = FindResolution();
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
