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
  Class::Name<Notifications::NotificationMapping>("NotificationMapping");
  Class::Name<Notifications::ErrorMapping>("ErrorMapping");
  Class::Name<Notifications::QuestionMapping>("QuestionMapping");
  Class::Name<Suspending::BlockPopupMapping>("BlockPopupMapping");
  Class::Name<SelectionPopup::SelectionPopupMapping>("SelectionPopupMapping");
  Class::Name<SelectionPopup::ItemMapping>("ItemMapping");
  Class::Name<UI::ListView::RectTransformListMapping>("RectTransformListMapping");
  Class::Name<UI::ValueSlider::SliderMapping>("SliderMapping");
  Class::Name<UI::Tooltip::TooltipMapping>("TooltipMapping");
  Class::Name<Particles::Decors::DecorMapping>("DecorMapping");
}

void RegisterBehaviours() {
  Class::Name<I18n::Behaviours::RichTextLocalize>("RichTextLocalize");
  Class::Name<I18n::Behaviours::EngineUILocalize>("EngineUILocalize");
  Class::Name<I18n::Behaviours::RtlTextConverter>("RtlTextConverter");
  Class::Name<I18n::Behaviours::RtlLayoutConverter>("RtlLayoutConverter");
  Class::Name<Animation::RawImageMaterial>("RawImageMaterial");
  Class::Name<Animation::RawMaterialAnimationInterface>("RawMaterialAnimationInterface");
  Class::Name<Animation::TransformInterpolation>("TransformInterpolation");
  Class::Name<Particles::Decors::Decor>("Decor");
  Class::Name<UI::ListView::RectTransformSlotView>("RectTransformSlotView");
  Class::Name<UI::RichTextLinkedText>("RichTextLinkedText");
  Class::Name<UI::Tooltip::TooltipArea>("TooltipArea");
  Class::Name<UI::SafeArea::SafeAreaAdjust>("SafeAreaAdjust");
  Class::Name<UI::ScaleBoxColliderByRectTransform>("ScaleBoxColliderByRectTransform");
  Class::Name<UI::EventSystemTabHandler>("EventSystemTabHandler");
  Class::Name<UI::EventSystemAdjustDragThreshold>("EventSystemAdjustDragThreshold");
  Class::Name<UI::AdjustScrollSensitivity>("AdjustScrollSensitivity");
  Class::Name<UI::CanvasToMainCamera>("CanvasToMainCamera");
  Class::Name<UI::CanvasToEngineUICamera>("CanvasToEngineUICamera");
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
