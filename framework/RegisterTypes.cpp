#include "framework/RegisterTypes.h"

#include "engine/render/Surface.h"
#include "engine/templates/Elements.h"
#include "engine/ui/Button.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Image.h"
#include "framework/i18n/behaviours/AbstractLocalize.h"
#include "framework/notifications/PopupViews.h"
#include "framework/particles/decors/Decor.h"
#include "framework/selectionpopup/SelectionPopupView.h"
#include "framework/spare/Adjusters.h"
#include "framework/spare/DecorFactory.h"
#include "framework/spare/EngineUILocalize.h"
#include "framework/spare/RawImageMaterial.h"
#include "framework/spare/RtlConverters.h"
#include "framework/spare/SliderView.h"
#include "framework/spare/StandaloneTooltip.h"
#include "framework/spare/TransformInterpolation.h"
#include "framework/suspending/BlockPopupView.h"
#include "framework/ui/CanvasCameras.h"
#include "framework/ui/InputWidgets.h"
#include "framework/ui/RichText.h"
#include "framework/ui/SelectBox.h"
#include "framework/ui/safearea/SafeAreaAdjust.h"

using namespace Qel;

namespace {

void RegisterElements() {
  // A list of any length. It makes its content itself.
  Elements::Add<Image, Clip, ScrollView, UI::ListView::EngineUIItemWrapper>("List").Default("horizontal",
                                                                                            "no");
  Elements::Add<Surface, Label, Button, UI::SelectBox>("SelectBox")
      .Default("style", "input")
      .Default("align", "left")
      .Default("size", "800 128");
  Elements::Add<UI::HitArea>("HitArea").Default("anchor", "fill");
}

void RegisterMappings() {
  Class::Names<Notifications::NotificationMapping, Notifications::ErrorMapping,
               Notifications::QuestionMapping, Suspending::BlockPopupMapping,
               SelectionPopup::SelectionPopupMapping, SelectionPopup::ItemMapping,
               UI::ListView::RectTransformListMapping, UI::ValueSlider::SliderMapping,
               UI::Tooltip::TooltipMapping, Particles::Decors::DecorMapping>();
}

void RegisterBehaviours() {
  Class::Names<I18n::Behaviours::RichTextLocalize, I18n::Behaviours::EngineUILocalize,
               I18n::Behaviours::RtlTextConverter, I18n::Behaviours::RtlLayoutConverter,
               Animation::RawImageMaterial, Animation::RawMaterialAnimationInterface,
               Animation::TransformInterpolation, Particles::Decors::Decor,
               UI::ListView::RectTransformSlotView, UI::RichTextLinkedText, UI::Tooltip::TooltipArea,
               UI::SafeArea::SafeAreaAdjust, UI::ScaleBoxColliderByRectTransform, UI::EventSystemTabHandler,
               UI::EventSystemAdjustDragThreshold, UI::AdjustScrollSensitivity, UI::CanvasToMainCamera,
               UI::CanvasToEngineUICamera>();
}

}  // namespace

void RegisterFrameworkTypes() {
  [[maybe_unused]] static const bool once = [] {
    RegisterElements();
    RegisterMappings();
    RegisterBehaviours();
    return true;
  }();
}
