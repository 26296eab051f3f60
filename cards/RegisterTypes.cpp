/*
 * Registers the types of cards under the names by which templates find them. Most are registered
 * in one list, some under a name given here, and two as elements that a template can place.
 * `Shared::Bindings` adds its own at the end.
 */
#include "cards/RegisterTypes.h"

#include "cards/composedcardrenderer/behaviours/CardTexture.h"
#include "cards/composedcardrenderer/behaviours/EngineUICardImage.h"
#include "cards/composedcardrenderer/behaviours/TextDeformer.h"
#include "cards/composedcardrenderer/views/CardRenderer.h"
#include "cards/composedcardrenderer/views/InsetImage.h"
#include "cards/shared/Bindings.h"
#include "cards/shared/views/Card3D.h"
#include "cards/shared/views/CardValues.h"
#include "cards/shared/views/ComboCards.h"
#include "cards/shared/views/GoalMatrix.h"
#include "cards/spare/SimpleDeactivator.h"
#include "engine/templates/Elements.h"

void RegisterCardTypes() {
  using namespace ComposedCardRenderer::Views;
  using namespace ComposedCardRenderer::Behaviours;
  using namespace Shared::Views;
  // The initialiser of a static local runs once, even when several threads arrive together, so
  // later calls register nothing again. The value itself is of no use, hence the attribute.
  [[maybe_unused]] static const bool once = [] {
    Class::Names<CardRendererMapping, CamerasMapping, ComposedCardMapping, ValuesMapping, ActivatorMapping,
                 TextMapping, TextSplitterMapping, NameSurnameStylerMapping, PositionMapping, ImageMapping,
                 ColorSetterMapping, TeamMapping, ShadowOverlayMapping, ShinyOverlayMapping,
                 GoalMatrixMapping, EngineUICardImage, CardTexture, TrainedCardMapping, Card3D::Card3DMapping,
                 CardValuesMapping, CardBoostMapping, CardValuesWithBoostsMapping, CardRealDataMapping,
                 SlotBonusMapping, ComboCardMapping, ComboCardsMapping, CurveDeformation>();
    // The list above already holds a type called `GoalMatrixMapping`, so this one gets a name with
    // a prefix to keep them apart.
    Class::Name<Shared::Views::GoalMatrix::GoalMatrixMapping>("Shared.GoalMatrixMapping");
    Elements::Add<InsetImage>("InsetImage");
    // One element with two components: the picture itself and the behaviour that fills it with a
    // card.
    Elements::Add<RawImage, EngineUICardImage>("CardImage");
    Class::Name<SimpleDeactivator>("SimpleDeactivator");
    Shared::Bindings::NameTypes();
    return true;
  }();
}
