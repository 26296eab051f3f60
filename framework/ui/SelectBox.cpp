/*
 * Keeps a chosen value, its label and a popup of entries in step. A click opens the popup, and the
 * picked entry comes back through SetValue, which updates the label and signals the change. Values
 * are looked up among the entries, so a list has to be set before anything but null can be chosen.
 */
#include "framework/ui/SelectBox.h"

#include "engine/ui/Button.h"
#include "framework/ui/UIHelper.h"

namespace Qel::UI {

SelectBox::EntryList SelectBox::EntriesOf(const Dictionary<std::string, std::string>& labels) {
  EntryList entries;
  for (const auto& [value, label] : labels) entries.Add({value, label});
  return entries;
}

void SelectBox::PostConstruct() {
  const Object* const child = GetObject().Find("Label");
  label = Label ? Label.Get() : (child ? child : &GetObject())->Get<::Label>();
  label->SetText("");
  UIHelper::DetectClick(*Get<Button>(), {this, &SelectBox::Open});
}

const std::string* SelectBox::LabelOf(const Value& wanted) const {
  for (const auto& [entry, text] : entries) {
    if (entry == wanted) return &text;
  }
  return nullptr;
}

void SelectBox::SetValue(const Value& wanted) {
  // Equal strings held by different objects get past this check and signal again.
  if (wanted.Is<std::string>() ? value.SameAs(wanted) : value == wanted) return;
  if (wanted.IsNull()) {
    value = wanted;
    label->SetText("");
    return;
  }
  const std::string* const text = LabelOf(wanted);
  if (!text) return;
  // Stored before the signal, so that listeners which ask the box already get the new value.
  value = wanted;
  label->SetText(*text);
  ChangeSignal.Dispatch(value);
}

void SelectBox::Init(EntryList list, const Value& selected, std::string popupTitle) {
  // An empty list leaves the earlier entries, title and value as they were.
  if (list.IsEmpty()) return logger.Warn("Empty entry set");
  entries = std::move(list);
  selectionPopupTitle = std::move(popupTitle);
  // The first selection takes the usual way and so signals too.
  SetValue(selected);
}

void SelectBox::ResetTo(const Value& wanted) {
  const std::string* const text = LabelOf(wanted);
  value = text ? wanted : Value();
  label->SetText(text ? *text : "");
}

void SelectBox::Open() {
  if (entries.IsEmpty()) return;
  // The list shows until the end of the frame in which the box has gone.
  const auto choice = [box = Ref<SelectBox>(this)](const auto& entry) {
    const auto offer =
        std::make_shared<SelectionPopup::SelectionEntry>(entry.second, [box, chosen = entry.first] {
          // This compares by content, unlike SetValue, so picking the current text again stays
          // silent.
          if (box && box->value != chosen) box->SetValue(chosen);
        });
    offer->IsCurrent = entry.first == box->value;
    return offer;
  };
  SelectionPopup->Ask(entries.ConvertAll(choice), selectionPopupTitle);
}

}  // namespace Qel::UI
