#pragma once

#include <vector>

#include "cards/composedcardrenderer/views/LayerView.h"
#include "engine/render/Material.h"
#include "engine/ui/RawImage.h"

// Effects that lie over a card and follow the shape of its player.
namespace ComposedCardRenderer::Views {

struct ShadowOverlayMapping : Qel::Mediation::ViewMapping {
  Field<RawImage> OverlayImage{this, "OverlayImage"};
};

class ShadowOverlayView : public LayerView<ShadowOverlayMapping> {
 public:
  void Render(const CardRenderInfo& info) {
    ui->OverlayImage->GetMaterial()->SetTexture("_Mask_1", info.Texture);
  }
};

// Which part of the foil is seen.
struct TilingVariation : Record {
  Field<Vector2> Tiling{this, "Tiling", {1, 1}};
  Field<Vector2> Offset{this, "Offset", {0, 0}};
};

struct ShinyOverlayMapping : Qel::Mediation::ViewMapping {
  Field<RawImage> OverlayImage{this, "OverlayImage"};
  Field<bool> SetPlayerMask{this, "SetPlayerMask", true};
  Field<bool> SetOnTop{this, "SetOnTop", true};
  Fields<TilingVariation> TilingVariations{this, "TilingVariations", Optional};  // none = the usual three
};

// Foil that lies differently on neighbours in the album.
class ShinyOverlayView : public LayerView<ShinyOverlayMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardRenderInfo& info);
  void Lift(Object& top);  // in front of the whole card, while its picture is made
  void Lower();

 private:
  Ref<Object> parent;
  std::vector<TilingVariation> variations;
};

}  // namespace ComposedCardRenderer::Views
