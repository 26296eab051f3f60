/*
 * Holds the one table of locales and searches it by device language, culture name or text code.
 * The three look-ups share First, which compares one field row by row and returns a reference into
 * the table. The order of the rows therefore decides which locale wins when several fit.
 */
#include "framework/i18n/Mapping.h"

#include <algorithm>

using enum SystemLanguage;

namespace Qel::I18n {
namespace {

// The field comes as a member pointer, which the search uses as its projection. The code "es"
// gives the es-ES row, since the Basque and Catalan rows with that code stand further down.
template <class T, class Wanted>
const Locale& First(T Locale::* field, const Wanted& wanted) {
  const auto& locales = Mapping::KnownLocales();
  const auto found = std::ranges::find(locales, wanted, field);
  return found == locales.end() ? Mapping::FallbackLocale() : *found;
}

}  // namespace

const std::vector<Locale>& Mapping::KnownLocales() {
  // Built on first use and not changed afterwards: Babel keeps a pointer into it, so growing the
  // vector later would leave that pointer dangling. English must stay first, because
  // FallbackLocale takes the front row.
  static const std::vector<Locale> locales = {
      {English, "en-US", "en"},
      {Afrikaans, "af-ZA", "af"},
      {Arabic, "ar-AE", "ar"},
      {Belarusian, "be-BY", "be"},
      {Bulgarian, "bg-BG", "bg"},
      {Chinese, "zh-CN", "zh"},
      {Czech, "cs-CZ", "cs"},
      {Danish, "da-DK", "da"},
      {Dutch, "nl-NL", "nl"},
      {Estonian, "et-EE", "et"},
      {Faroese, "fo-FO", "fo"},
      {Finnish, "fi-FI", "fi"},
      {French, "fr-FR", "fr"},
      {German, "de-DE", "de"},
      {Greek, "el-GR", "el"},
      {Hebrew, "he-IL", "he"},
      {Hungarian, "hu-HU", "hu"},
      {Icelandic, "is-IS", "is"},
      {Indonesian, "id-ID", "id"},
      {Italian, "it-IT", "it"},
      {Japanese, "ja-JP", "ja"},
      {Korean, "ko-KR", "kr"},
      {Latvian, "lv-LV", "lv"},
      {Lithuanian, "lt-LT", "lt"},
      {Norwegian, "nb-NO", "no"},
      {Polish, "pl-PL", "pl"},
      {Romanian, "ro-RO", "ro"},
      {Russian, "ru-RU", "ru"},
      {SerboCroatian, "hr-HR", "hr"},
      {Slovak, "sk-SK", "sk"},
      {Slovenian, "sl-SI", "si"},
      {Swedish, "sv-SE", "sv"},
      {Thai, "th-TH", "th"},
      {Turkish, "tr-TR", "tr"},
      {Ukrainian, "uk-UA", "ua"},
      {Vietnamese, "vi-VN", "vi"},
      // Where two rows have the same system language, devices get the first. The second is chosen by its code.
      {Portuguese, "pt-BR", "pt-BR"},
      {Portuguese, "pt-PT", "pt"},
      {Spanish, "es-ES", "es"},
      {Spanish, "es-MX", "es-MX"},
      // These use the Spanish texts with the number and date formats of their own countries.
      {Basque, "eu-ES", "es"},
      {Catalan, "ca-ES", "es"},
      {Hungarian, "hu-HU", "hu"},
      {Unknown, "en-US", "en"},
  };
  return locales;
}

const Locale& Mapping::FromEngine(SystemLanguage language) { return First(&Locale::EngineValue, language); }
// Only the full name matches: "en-GB" has no row and gives the English fallback.
const Locale& Mapping::FromCulture(std::string_view name) { return First(&Locale::CultureValue, name); }
const Locale& Mapping::FromQel(std::string_view code) { return First(&Locale::QelValue, code); }

}  // namespace Qel::I18n
