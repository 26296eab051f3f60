/*
 * Asks the player one question at a time and closes the popup before it reports the answer, so a
 * callback can ask the next question.
 */
#include "framework/selectionpopup/EngineSelectionPopup.h"

#include <utility>

namespace Qel::SelectionPopup {

void EngineSelectionPopup::Ask(const List<std::shared_ptr<SelectionEntry>>& entries,
                               const std::string& title) {
  // Replacing an open popup raises no abort.
  Close();
  view = &SelectionPopupView::CreateInstance(
      std::make_shared<Models::EventCollection<SelectionEntry>>(entries), title);
  view->CloseSignal.AddOnce(lifetime, this, &EngineSelectionPopup::Abort);
  view->ChooseSignal.AddOnce(lifetime, this, &EngineSelectionPopup::Choose);
}

void EngineSelectionPopup::Abort() {
  Close();
  // Raised even if no popup was open.
  abortSignal.Dispatch();
}

void EngineSelectionPopup::Choose(const std::shared_ptr<SelectionEntry>& entry) {
  Close();
  if (entry->Callback) entry->Callback();
}

void EngineSelectionPopup::Close() {
  // `view` is emptied first, so a nested call finds nothing to close.
  if (const Ref<SelectionPopupView> open = std::exchange(view, nullptr)) open->Close();
}

}  // namespace Qel::SelectionPopup
