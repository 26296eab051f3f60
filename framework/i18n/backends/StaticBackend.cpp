/*
 * Serves texts from a dictionary that ChangeLocale refills from the resource named after the
 * locale's code. A locale without such a resource has no texts.
 */
#include "framework/i18n/backends/StaticBackend.h"

#include "engine/resources/Resources.h"
#include "framework/i18n/backends/JsonReader.h"

namespace Qel::I18n::Backends {

std::optional<std::string> StaticBackend::Get(const std::string& key) const {
  const std::string* text = data.Find(key);
  return text ? std::optional(*text) : std::nullopt;
}

void StaticBackend::ChangeLocale(const Locale& locale) {
  const auto file = Resources::Current().Load<TextAsset>("Locales/" + locale.QelValue);
  if (file)
    SetDataFromJsonText(file->text);
  else
    data.Clear();
}

void StaticBackend::SetDataFromJsonText(const std::string& text) {
  try {
    data = JsonReader::Parse(text);
  } catch (const std::exception&) {
    // When Parse throws, the assignment doesn't happen, and the previous locale's texts would
    // otherwise stay.
    data.Clear();
    logger.Warn("JsonReader failed for: ", text);
  }
}

}  // namespace Qel::I18n::Backends
