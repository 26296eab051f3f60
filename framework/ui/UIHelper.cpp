/*
 * Connects callbacks to the signals of controls. Buttons, toggles and input fields are heard
 * directly where they have a fitting signal; other gestures go through a detector component on the
 * object, which is added on first use. Nothing is kept here: the connections live in the signals.
 */
#include "framework/ui/UIHelper.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "framework/ui/detectors/Detectors.h"

namespace Qel::UI {

using namespace Detectors;

namespace {

// Reuses a detector that is already there, so several callbacks for one gesture share a single
// component on the object.
template <class Detector>
Detector& TakeOrAdd(Object& object) {
  auto* detector = object.Get<Detector>();
  return detector ? *detector : *object.Add<Detector>();
}

}  // namespace

void UIHelper::DetectClick(Button& button, const Callback<>& callback) { callback.ListenTo(button.Clicked); }

void UIHelper::DetectClick(Object& object, const Callback<>& callback) {
  callback.ListenTo(TakeOrAdd<ClickDetector>(object).ClickSignal);
}

// Listens for clicks on the toggle's object, not for changes of its state, which DetectToggle
// reports.
void UIHelper::DetectClick(Toggle& toggle, const Callback<>& callback) {
  DetectClick(toggle.GetObject(), callback);
}

void UIHelper::DetectPress(Object& object, const Callback<bool>& callback) {
  callback.ListenTo(TakeOrAdd<PressDetector>(object).PressSignal);
}

void UIHelper::DetectPressDown(Button& button, const Callback<>& callback) {
  // The signal tells of both press and release, and the release is dropped here. The adapter holds
  // its own copy of the callback because it is called after this method has returned.
  callback.ListenTo(TakeOrAdd<PressDetector>(button.GetObject()).PressSignal, [callback](bool down) {
    if (down) callback();
  });
}

void UIHelper::DetectDoubleClick(Button& button, const Callback<>& callback) {
  callback.ListenTo(TakeOrAdd<DoubleClickDetector>(button.GetObject()).DoubleClicked);
}

void UIHelper::DetectExplore(Object& object, const Callback<bool>& explore, const Callback<>& action) {
  auto& detector = TakeOrAdd<ExploreDetector>(object);
  // Either callback may be left empty, as the action is by default, and is then not connected.
  if (explore) explore.ListenTo(detector.ExploreSignal);
  if (action) action.ListenTo(detector.ActionSignal);
}

void UIHelper::DetectToggle(Toggle& toggle, const Callback<bool>& callback) {
  callback.ListenTo(toggle.Changed);
}
void UIHelper::DetectInputChange(InputField& field, const Callback<std::string>& callback) {
  callback.ListenTo(field.Changed);
}
void UIHelper::DetectInputSubmit(InputField& field, const Callback<std::string>& callback) {
  callback.ListenTo(field.Submitted);
}
void UIHelper::DetectInputBlur(InputField& field, const Callback<std::string>& callback) {
  callback.ListenTo(field.Deselected);
}

}  // namespace Qel::UI
