#pragma once

#include <string>
#include <utility>

#include "base/Value.h"
#include "base/signals/Signal.h"
#include "engine/mediation/View.h"
#include "engine/render/Label.h"
#include "engine/templates/Field.h"
#include "framework/logging/Logger.h"
#include "framework/selectionpopup/ISelectionPopup.h"

namespace Qel::UI {

// A button that shows the chosen one of several values and lets the player choose another one in a popup.
class SelectBox : public Mediation::View {
 public:
  // Values with their labels, in the order of the popup.
  using EntryList = List<std::pair<Value, std::string>>;
  static EntryList EntriesOf(const Dictionary<std::string, std::string>& labels);

  Signal<Value> ChangeSignal;
  Injected<SelectionPopup::ISelectionPopup> SelectionPopup{this};
  Field<::Label> Label{this, "Label", Optional};  // else that of the child "Label", or of this object

  const Value& GetValue() const { return value; }
  // Selects an entry and signals it. Does nothing for an unknown value or the selected one, where a text has to be the
  // very same object. Null empties the box without a signal.
  void SetValue(const Value& wanted);
  void Init(EntryList entries, const Value& selected, std::string popupTitle);
  // Selects an entry without a signal. A value that isn't offered any more empties the box, so that every entry can be
  // chosen.
  void ResetTo(const Value& wanted);
  void Remove() { SelectionPopup->Abort(); }

  void PostConstruct() override;

 private:
  const std::string* LabelOf(const Value& wanted) const;
  void Open();

  const Logging::Logger logger{"QelSelectBox"};
  Ref<::Label> label;
  EntryList entries;
  std::string selectionPopupTitle;
  Value value;
};

}  // namespace Qel::UI
