/*
 * Describes a card design and the view that fills it. The mapping holds what a template lists as
 * layers, and the view keeps one child view for each kind of layer that needs its own logic. The
 * renderer creates the view once per design and reuses it for card after card, so each Render has
 * to overwrite what the last card left.
 */
#pragma once

#include <vector>

#include "cards/composedcardrenderer/behaviours/TextDeformer.h"
#include "cards/composedcardrenderer/views/ImageLayers.h"
#include "cards/composedcardrenderer/views/MarkerLayers.h"
#include "cards/composedcardrenderer/views/OverlayLayers.h"
#include "cards/composedcardrenderer/views/TextLayers.h"

namespace ComposedCardRenderer::Views {

// One design: a tree of layers, each of which says what of a card it shows.
struct ComposedCardMapping : Qel::Mediation::ViewMapping {
  // These and the masker get the photo directly from Render, without a view of their own.
  Fields<RawImage> PlayerImages{this, "PlayerImages", Optional};
  Field<RawImage> PlayerMasker{this, "PlayerMasker", Optional};
  // The one layer that every design must have; PostConstruct uses it without a test.
  Field<ValuesMapping> Values{this, "Values"};
  Fields<ActivatorMapping> Activators{this, "Activators", Optional};
  Fields<TextMapping> Texts{this, "Texts", Optional};
  Fields<Behaviours::TextDeformer> CurvedTexts{this, "CurvedTexts", Optional};
  Fields<PositionMapping> PositionDependents{this, "PositionDependents", Optional};
  Fields<ImageMapping> Images{this, "Images", Optional};
  Fields<ColorSetterMapping> ColorSetter{this, "ColorSetter", Optional};
  Fields<ShinyOverlayMapping> ShinyOverlays{this, "ShinyOverlays", Optional};
  Fields<TeamMapping> TeamLogos{this, "TeamLogos", Optional};
  Field<ShadowOverlayMapping> ShadowOverlay{this, "ShadowOverlay", Optional};
  Field<int> GoalMatrixIndex{this, "GoalMatrixIndex", -1};  // index into the renderer's goal matrices
};

class ComposedCardView : public LayerView<ComposedCardMapping> {
 public:
  void PostConstruct() override;
  void Render(const CardRenderInfo& info, ImagePresenters& presenters);
  // Tells the renderer which matrix to switch on; the matrices belong to it and are shared by the
  // designs.
  int GoalMatrixIndex() const { return ui->GoalMatrixIndex; }
  // Goes in a pair with LowerOverlays: the renderer lifts before it fills the design and lowers
  // after the cameras have drawn.
  void LiftOverlays(Object& top);
  void LowerOverlays();

 private:
  Ref<ValuesView> values;
  std::vector<Ref<ActivatorView>> activators;
  std::vector<Ref<ITextView>> texts;
  std::vector<Ref<PositionView>> positions;
  std::vector<Ref<ImageView>> images;
  std::vector<Ref<ColorSetterView>> colorSetters;
  std::vector<Ref<TeamView>> teams;
  std::vector<Ref<ShinyOverlayView>> shinyOverlays;
  // Null when the design has no shadow, so Render tests it.
  Ref<ShadowOverlayView> shadow;
};

}  // namespace ComposedCardRenderer::Views
