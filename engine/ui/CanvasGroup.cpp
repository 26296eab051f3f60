/*
 * Hands a group's settings on to what lies below: a new alpha or hit setting goes to the draw
 * order, a new interactable setting straight to the controls.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Selectable.h"

void CanvasGroup::SetAlpha(float value) {
  if (alpha == value) return;
  alpha = value;
  if (IsActiveAndEnabled()) GetObject().GetScene().runtime.System<DrawOrder>().NoteAlpha(*this);
}

void CanvasGroup::SetInteractable(bool value) {
  if (interactable == value) return;
  interactable = value;
  TellControls();
}

void CanvasGroup::SetBlocksHits(bool value) {
  blocksHits = value;
  GetObject().GetScene().runtime.System<DrawOrder>().NoteHits();
}

// An alpha of 0.5 here under a group with 0.5 gives 0.25.
float CanvasGroup::TotalAlpha() const { return above ? alpha * above->TotalAlpha() : alpha; }
bool CanvasGroup::AllBlockHits() const { return blocksHits && (!above || above->AllBlockHits()); }

void CanvasGroup::OnEnable() {
  // A group that is interactable locks nothing, so its coming needs no update.
  if (!interactable) TellControls();
}

void CanvasGroup::OnDisable() {
  if (!interactable) TellControls();
}

void CanvasGroup::TellControls() {
  for (Selectable* control : GetObject().GetAllInChildren<Selectable>()) control->UpdateState();
}
