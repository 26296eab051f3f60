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
#include "engine/scene/Class.h"
#include "engine/templates/Elements.h"

void RegisterCardTypes() {
  using namespace ComposedCardRenderer::Views;
  using namespace ComposedCardRenderer::Behaviours;
  using namespace Shared::Views;
  [[maybe_unused]] static const bool once = [] {
    Class::Name<CardRendererMapping>("CardRendererMapping");
    Class::Name<CamerasMapping>("CamerasMapping");
    Class::Name<ComposedCardMapping>("ComposedCardMapping");
    Class::Name<ValuesMapping>("ValuesMapping");
    Class::Name<ActivatorMapping>("ActivatorMapping");
    Class::Name<TextMapping>("TextMapping");
    Class::Name<TextSplitterMapping>("TextSplitterMapping");
    Class::Name<NameSurnameStylerMapping>("NameSurnameStylerMapping");
    Class::Name<PositionMapping>("PositionMapping");
    Class::Name<ImageMapping>("ImageMapping");
    Class::Name<ColorSetterMapping>("ColorSetterMapping");
    Class::Name<TeamMapping>("TeamMapping");
    Class::Name<ShadowOverlayMapping>("ShadowOverlayMapping");
    Class::Name<ShinyOverlayMapping>("ShinyOverlayMapping");
    Class::Name<GoalMatrixMapping>("GoalMatrixMapping");
    Class::Name<EngineUICardImage>("EngineUICardImage");
    Class::Name<CardTexture>("CardTexture");
    Class::Name<TrainedCardMapping>("TrainedCardMapping");
    Class::Name<Card3D::Card3DMapping>("Card3DMapping");
    Class::Name<CardValuesMapping>("CardValuesMapping");
    Class::Name<CardBoostMapping>("CardBoostMapping");
    Class::Name<CardValuesWithBoostsMapping>("CardValuesWithBoostsMapping");
    Class::Name<CardRealDataMapping>("CardRealDataMapping");
    Class::Name<SlotBonusMapping>("SlotBonusMapping");
    Class::Name<Shared::Views::GoalMatrix::GoalMatrixMapping>("Shared.GoalMatrixMapping");
    Class::Name<ComboCardMapping>("ComboCardMapping");
    Class::Name<ComboCardsMapping>("ComboCardsMapping");
    Class::Name<CurveDeformation>("CurveDeformation");
    Elements::Add<InsetImage>("InsetImage");
    Elements::Add<RawImage, EngineUICardImage>("CardImage");
    Class::Name<SimpleDeactivator>("SimpleDeactivator");
    Shared::Bindings::NameTypes();
    return true;
  }();
}
