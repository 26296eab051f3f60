#pragma once

#include <map>
#include <vector>

#include "cards/composedcardrenderer/views/ComposedCardView.h"
#include "cards/composedcardrenderer/views/GoalMatrixView.h"
#include "cards/composedcardrenderer/views/RenderTextures.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Camera.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"

namespace ComposedCardRenderer::Views {

struct CamerasMapping : Qel::Mediation::ViewMapping {
  Field<Camera> Main{this, "Main"};
  Field<Camera> Masker{this, "Masker", Optional};  // draws what a design needs as a mask, into its own target
};

struct CardRendererMapping : Qel::Mediation::ViewMapping {
  Field<Canvas> Wrapper{this, "Wrapper"};  // all that the cameras see
  Field<CamerasMapping> Cameras{this, "Cameras"};
  Field<Object> CardSetupsHolder{this, "CardSetupsHolder"};
  Field<Object> GoalMatricesHolder{this, "GoalMatricesHolder"};
  Field<Object> TopParent{this, "TopParent"};  // in front of everything
  // The designs by their numbers; some numbers may have none.
  Fields<Template> CardSetups{this, "CardSetups"};
  // Designs for cards on the pitch, by the same numbers. Where one is missing, the card's ordinary design is drawn.
  Fields<Template> PitchSetups{this, "PitchSetups", Optional};
  Fields<Template> GoalMatrices{this, "GoalMatrices"};
};

// Draws cards from their designs. Requests for the same card in the same size share one picture.
class CardRenderer : public Qel::Mediation::Mapped<CardRendererMapping> {
 public:
  using Identifier = Services::IRenderIdentifier;

  void PostConstruct() override;
  void OnDestroy() override;

  bool HasComposeSetup(int setup) const;
  std::shared_ptr<Texture> DoRenderTexture(const Core::Models::CardRenderInfo& info, Identifier& identifier);
  bool HasComposed(const Identifier& identifier) {
    return PoolOf(identifier).Find(identifier.SliceKey()) != nullptr;
  }
  void ReleaseRenderTexture(Identifier& identifier);
  void ReleaseAllPoolables();
  int PicturesHeld() const;  // the number of pictures that take graphics memory
  int Askers() const { return identifiers.Size(); }

 private:
  ComposedCardView& DesignOf(int setup, Services::CardFace face) const;
  void Compose(ComposedCardView& card, const Core::Models::CardRenderInfo& info,
               const std::shared_ptr<Texture>& target);
  PoolableRenderTexturePool& PoolOf(const Identifier& identifier);

  Ref<Canvas> wrapper;
  std::vector<Ref<ComposedCardView>> cardViews, pitchViews;  // by the designs' numbers
  std::vector<Ref<GoalMatrixView>> goalMatrices;
  ImagePresenters imagePresenters;
  std::map<std::pair<int, Services::CardFace>, PoolableRenderTexturePool> pools;  // by resolution and face
  RenderIdentifiers identifiers;
};

}  // namespace ComposedCardRenderer::Views
