/*
 * Looks up texts by putting the current locale's code before the key and asking the backend. A
 * change of the locale or of the backend ends in a ChangeLocale call on the backend, which keeps
 * its texts in step. Without a backend no key is found and the texts are empty.
 */
#include "framework/i18n/Babel.h"

#include "base/text/Placeholders.h"
#include "framework/i18n/Mapping.h"
#include "framework/i18n/backends/IBackend.h"

namespace Qel::I18n {

Babel::Babel() : currentLocale(&Mapping::FromQel("en")) {}

Babel::Babel(std::shared_ptr<Backends::IBackend> backend) : Babel() { SetBackend(std::move(backend)); }

void Babel::SetCurrentLocale(const Locale& locale) {
  const auto& known = Mapping::KnownLocales();
  // Compares addresses, so even an equal copy of a known locale is refused. That way currentLocale
  // can only point into the table, never to a caller's object.
  if (&locale < known.data() || &locale >= known.data() + known.size()) {
    logger.Warn("Halted to change locale to: " + locale.QelValue + ", because this locale isn't available");
    return;
  }
  logger.Log([&] { return "Set current locale to: " + locale.QelValue; });
  currentLocale = &locale;
  culture = Culture(locale.CultureValue);
  if (backend) backend->ChangeLocale(locale);
}

void Babel::SetLocaleFromQel(std::string_view code) { SetCurrentLocale(Mapping::FromQel(code)); }

void Babel::SetBackend(std::shared_ptr<Backends::IBackend> value) {
  backend = std::move(value);
  if (backend) backend->ChangeLocale(*currentLocale);
}

// With "de" as the current code, "menu.title" becomes "de.menu.title".
std::string Babel::KeyFor(std::string_view key) const {
  return currentLocale->QelValue + "." + std::string(key);
}

bool Babel::Has(std::string_view key) const { return backend && backend->Has(KeyFor(key)); }

std::string Babel::Get(std::string_view key) const {
  return backend ? backend->Get(KeyFor(key)).value_or("") : "";
}

std::string Babel::Get(std::string_view key, const Dictionary<std::string, std::string>& values) const {
  return FillPlaceholders(Get(key), values);
}

}  // namespace Qel::I18n
