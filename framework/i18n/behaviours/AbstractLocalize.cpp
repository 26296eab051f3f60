#include "framework/i18n/behaviours/AbstractLocalize.h"

#include "engine/render/Label.h"
#include "engine/ui/InputField.h"

namespace Qel::I18n::Behaviours {

// Screens that were built before a change of language look here when they are shown again; the locale's rows are
// compared as objects, since some share a code.
void AbstractLocalize::Localize() {
  if (!Babel.IsFilled() || lastLocale == &Babel->CurrentLocale()) return;
  lastLocale = &Babel->CurrentLocale();

  std::string text = Babel->Get(key->empty() ? GetObject().name : *key);
  if (std::string filled = *format; !filled.empty()) {
    constexpr std::string_view Place = "{0}";
    for (auto at = filled.find(Place); at != filled.npos; at = filled.find(Place, at + text.size()))
      filled.replace(at, Place.size(), text);
    text = std::move(filled);
  }
  Fill(text);
}

void RichTextLocalize::Fill(const std::string& text) {
  if (auto* label = Get<Label>()) label->SetText(text);
  if (auto* input = Get<InputField>()) input->SetHint(text);
}

}  // namespace Qel::I18n::Behaviours
