/*
 * Records which controls below the tour's layers are usable, turns them off, and later gives them
 * back their recorded state. The first deactivation makes the record and later ones reuse it, so
 * controls that are already frozen aren't recorded as unusable. Buttons and scrolling have
 * separate records and can be frozen apart. A reset without an earlier deactivation does nothing.
 */
#include "meta/onboarding/InteractabilityManager.h"

#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

namespace Onboarding::Views {

namespace {

// Goes by the nearest canvas, because the layers are canvases inside a common one. Includes hidden elements.
template <class Element>
std::vector<Element*> BelowSaveLayers() {
  std::vector<Element*> found;
  for (const Object* root : Scene::Current().Roots()) {
    for (Element* element : root->GetAllInChildren<Element>(true)) {
      const auto* canvas = element->template GetInParents<Canvas>();
      // An element without a canvas above it is left out. With the limit of 12, one on a canvas of
      // order 11 is frozen and one on order 12 stays usable.
      if (canvas && canvas->SortingOrder() < InteractabilityManager::SaveLayers) found.push_back(element);
    }
  }
  return found;
}

}  // namespace

template <class Control>
InteractabilityManager::Controls InteractabilityManager::Record() {
  Controls controls;
  for (Selectable* control : BelowSaveLayers<Control>())
    controls.push_back({control, control->Interactable()});
  return controls;
}

// Restoring doesn't switch everything on: a control that was unusable when recorded stays so.
// Empty references are skipped.
void InteractabilityManager::Switch(const Controls& controls, bool asRecorded) {
  for (const auto& [control, interactable] : controls)
    if (control) control->SetInteractable(asRecorded && interactable);
}

void InteractabilityManager::DeactivateButtons() {
  if (!buttons) buttons = Record<Button>();
  Switch(*buttons, false);
}

void InteractabilityManager::ResetButtonsInteractability() {
  if (buttons) Switch(*buttons, true);
}

void InteractabilityManager::DeactivateScrollElements() {
  // `scrollBars` stands for both lists, since the scroll views are recorded in the same step.
  if (!scrollBars) {
    scrollBars = Record<ScrollBar>();
    for (ScrollView* view : BelowSaveLayers<ScrollView>())
      scrollViews.push_back({view, view->horizontal, view->vertical});
  }
  SwitchScrolling(false);
}

void InteractabilityManager::ResetScrollInteractability() {
  if (scrollBars) SwitchScrolling(true);
}

void InteractabilityManager::SwitchScrolling(bool asRecorded) const {
  Switch(*scrollBars, asRecorded);
  for (const auto& [view, horizontal, vertical] : scrollViews) {
    if (!view) continue;
    // The axes are kept apart, so a view that scrolled only vertically gets back only that.
    view->horizontal = asRecorded && horizontal;
    view->vertical = asRecorded && vertical;
  }
}

}  // namespace Onboarding::Views
