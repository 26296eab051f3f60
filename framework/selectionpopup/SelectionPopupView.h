/*
 * Binds the parts of the popup's template and of its rows to fields, and declares the view that
 * fills them and raises the player's choice as a signal.
 */
#pragma once

#include "engine/mediation/Mapped.h"
#include "engine/render/Label.h"
#include "engine/ui/Button.h"
#include "framework/selectionpopup/ISelectionPopup.h"
#include "framework/ui/listview/RectTransformListView.h"

namespace Qel::SelectionPopup {

struct SelectionPopupMapping : UI::ListView::RectTransformListMapping {
  Field<Label> Title{this, "Title"};
  // Just one of the two backgrounds shows: this one if the title has text, the other if it is
  // empty.
  Field<Object> BackgroundWithTitle{this, "BackgroundWithTitle"};
  Field<Object> BackgroundWithoutTitle{this, "BackgroundWithoutTitle"};
  Field<Transform> Backdrop{this, "Backdrop"};
  Field<Transform> Popup{this, "Popup"};
  Field<int> PopupBaseHeight{this, "PopupBaseHeight", 134};  // without entries
};

struct ItemMapping : Mediation::ViewMapping {
  Field<::Button> Button{this, "Button"};
  Field<::Label> Label{this, "Label"};
  // A row template may leave this out, and `Fill` then skips the mark.
  Field<Object> CurrentMark{this, "CurrentMark", Optional};
};

class SelectionPopupView
    : public Qel::Mediation::Mapped<SelectionPopupMapping,
                                    UI::ListView::RectTransformListView<SelectionEntry>> {
 public:
  Signal<> CloseSignal;  // the player tapped beside the popup
  // Carries the entry that the tapped row shows at that moment.
  Signal<std::shared_ptr<SelectionEntry>> ChooseSignal;

  // Use this rather than adding the component directly: `Init` is private, and until it has run
  // `isVisible` is false and no signal is raised.
  static SelectionPopupView& CreateInstance(std::shared_ptr<Items> entries, const std::string& title);
  void Close();

 private:
  UI::ListView::RectTransformItemView<SelectionEntry>* AddItemView(
      UI::ListView::RectTransformSlotView& slot) override;
  void Init(std::shared_ptr<Items> entries, const std::string& title);

  bool isVisible = false;  // only then choices and taps count
};

}  // namespace Qel::SelectionPopup
