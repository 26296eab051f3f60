/*
 * Ties a part of a screen to a `SectionMediator` among its ancestors, which from then on drives
 * the part's stages.
 */
#include "framework/sections/viewbased/SubSectionMediator.h"

#include "engine/scene/Object.h"
#include "framework/sections/viewbased/SectionMediator.h"

namespace Qel::Sections::ViewBased {

void SubSectionMediator::OnRegister() {
  section = GetInParents<SectionMediator>();
  if (!section) {
    throw InvalidOperationError(
        "Can't initialize a SubSectionMediator which has no SectionMediator as an ancestor.");
  }
  section->RegisterSubMediator(*this);
  subSectionView->Init();
  Init();
}

void SubSectionMediator::OnRemove() {
  listeners.RemoveAll();
  earlyListeners.RemoveAll();
  // The screen keeps a plain pointer to this part, which would dangle if it stayed in the list.
  // `section` is null if no ancestor was found.
  if (section) section->RemoveSubMediator(*this);
}

void SubSectionMediator::OnPrepare() {
  earlyListeners.AddAll();
  Prepare();
}

void SubSectionMediator::OnActivate() {
  listeners.AddAll();
  Activate();
}

void SubSectionMediator::OnDeactivate() {
  earlyListeners.RemoveAll();
  listeners.RemoveAll();
  Deactivate();
}

}  // namespace Qel::Sections::ViewBased
