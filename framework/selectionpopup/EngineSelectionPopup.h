#pragma once

#include "framework/selectionpopup/ISelectionPopup.h"
#include "framework/selectionpopup/SelectionPopupView.h"

namespace Qel::SelectionPopup {

// One popup at a time: a new question closes the open one. The popup also closes when the lifetime of its caller ends,
// because the screen may change before the player has chosen.
class EngineSelectionPopup : public ISelectionPopup {
 public:
  ~EngineSelectionPopup() override { Close(); }
  void Ask(const List<std::shared_ptr<SelectionEntry>>& entries, const std::string& title) override;
  void OnAbort(const Callback<>& callback) override { callback.ListenTo(abortSignal); }
  void Abort() override;

  Lifetime lifetime;

 private:
  void Choose(const std::shared_ptr<SelectionEntry>& entry);
  void Close();

  Signal<> abortSignal;
  Ref<SelectionPopupView> view;
};

}  // namespace Qel::SelectionPopup
