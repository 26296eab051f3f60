/*
 * Makes the UI kit's types known under the names given as text. Some become elements, which bundle
 * components under one name, partly with default attributes; the others are plain classes that get
 * a name and nothing else. The calls don't use each other's results.
 */
#include "engine/render/Surface.h"
#include "engine/templates/Elements.h"
#include "engine/ui/Button.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Image.h"
#include "framework/RegisterTypes.h"
#include "framework/selectionpopup/SelectionPopupView.h"
#include "framework/spare/SliderView.h"
#include "framework/spare/StandaloneTooltip.h"
#include "framework/ui/CanvasCameras.h"
#include "framework/ui/InputWidgets.h"
#include "framework/ui/RichText.h"
#include "framework/ui/SelectBox.h"
#include "framework/ui/safearea/SafeAreaAdjust.h"

using namespace Qel::UI;

void RegisterUiKitTypes() {
  // A list of any length. It makes its content itself.
  Elements::Add<Image, Clip, ScrollView, ListView::EngineUIItemWrapper>("List").Default("horizontal", "no");
  // The box needs its companions: on construction SelectBox takes the Button from its own object,
  // and also the Label there if neither its field nor a child supplies one.
  Elements::Add<Surface, Label, Button, SelectBox>("SelectBox")
      .Default("style", "input")
      .Default("align", "left")
      .Default("size", "800 128");
  Elements::Add<HitArea>("HitArea").Default("anchor", "fill");

  // The names leave out the enclosing scope, as here, where the class is nested in ListView. They
  // are plain text, so renaming a class in the code doesn't change the name it is registered
  // under.
  Class::Name<ListView::RectTransformListMapping>("RectTransformListMapping");
  Class::Name<ListView::RectTransformSlotView>("RectTransformSlotView");
  Class::Name<Qel::SelectionPopup::SelectionPopupMapping>("SelectionPopupMapping");
  Class::Name<Qel::SelectionPopup::ItemMapping>("ItemMapping");
  Class::Name<RichTextLinkedText>("RichTextLinkedText");
  Class::Name<ValueSlider::SliderMapping>("SliderMapping");
  Class::Name<Tooltip::TooltipArea>("TooltipArea");
  Class::Name<Tooltip::TooltipMapping>("TooltipMapping");
  Class::Name<SafeArea::SafeAreaAdjust>("SafeAreaAdjust");
  Class::Name<ScaleBoxColliderByRectTransform>("ScaleBoxColliderByRectTransform");
  Class::Name<EventSystemTabHandler>("EventSystemTabHandler");
  Class::Name<EventSystemAdjustDragThreshold>("EventSystemAdjustDragThreshold");
  Class::Name<AdjustScrollSensitivity>("AdjustScrollSensitivity");
  Class::Name<CanvasToMainCamera>("CanvasToMainCamera");
  Class::Name<CanvasToEngineUICamera>("CanvasToEngineUICamera");
}
