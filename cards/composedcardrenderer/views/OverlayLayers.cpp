/*
 * Sets up the foil over a card: Render picks the visible part of the foil and the mask, while Lift
 * and Lower move the overlay to another parent and back. PostConstruct has to run first, as it
 * remembers that parent and fills the variations.
 */
#include "cards/composedcardrenderer/views/OverlayLayers.h"

namespace ComposedCardRenderer::Views {

namespace {

std::vector<TilingVariation> UsualVariations() {
  std::vector<TilingVariation> variations(3);
  // Scale and offset add up to 1 on both axes, so the visible part ends at the texture's edge.
  variations[1].Tiling = {0.8f, 0.9f}, variations[1].Offset = {0.2f, 0.1f};
  variations[2].Tiling = {0.9f, 0.8f}, variations[2].Offset = {0.1f, 0.2f};
  return variations;
}

}  // namespace

void ShinyOverlayView::PostConstruct() {
  parent = GetObject().Parent();
  variations = ui->TilingVariations.Count() > 0 ? ui->TilingVariations.All() : UsualVariations();
}

void ShinyOverlayView::Render(const CardRenderInfo& info) {
  Material& material = *ui->OverlayImage->GetMaterial();
  if (info.SortID >= 0) {
    // With three variations a SortID of 7 gives index 1, and 8 gives index 2. A negative SortID
    // leaves the material's tiling as it is.
    const TilingVariation& variation = variations[info.SortID % variations.size()];
    material.SetTextureScale("_Base", variation.Tiling);
    material.SetTextureOffset("_Base", variation.Offset);
  }
  if (ui->SetPlayerMask) material.SetTexture("_Mask_1", info.Texture);
}

void ShinyOverlayView::Lift(Object& top) {
  if (ui->SetOnTop) GetObject().SetParent(&top, true);
}

void ShinyOverlayView::Lower() {
  // Takes the card's texture out of the material again, so that the material no longer refers to
  // it.
  if (ui->SetPlayerMask) ui->OverlayImage->GetMaterial()->SetTexture("_Mask_1", nullptr);
  if (ui->SetOnTop) GetObject().SetParent(parent.Get(), true);
}

}  // namespace ComposedCardRenderer::Views
