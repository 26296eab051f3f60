/*
 * Sets the language at the start and changes it on the player's request, with the saved settings
 * as the link between the two.
 */
#include "shell/services/i18n/Locales.h"

#include "core/config/AppConfig.h"
#include "framework/i18n/Mapping.h"

namespace Services::I18n {

using Qel::I18n::Mapping;

void LocaleInitializer::InitLocale(SystemLanguage systemLanguage) {
  // A saved choice wins without a check against the offered locales.
  if (Settings->has_locale()) return Babel->SetLocaleFromQel(Settings->locale());
  const auto& wanted = Mapping::FromEngine(systemLanguage);
  const bool isOffered = Config->locales()->IsLocaleAvailable(wanted.QelValue);
  Babel->SetCurrentLocale(isOffered ? wanted : Mapping::FromQel(AppConfig::I18n::DefaultLocale));
}

void MobileLocaleChanger::ChangeLocale(const Qel::I18n::Locale& locale) {
  AppSettings->SetLocale(locale.QelValue);
  AppSettings->Save();
  Babel->SetLocaleFromQel(locale.QelValue);
  // Comes last, so that the sign-in starts with the new locale already saved and active.
  LevelLoader->LoadSignin();
}

}  // namespace Services::I18n
