/*
 * Turns a locale name such as "de_DE.UTF-8" into a language, by taking the first entry of a table
 * whose code begins the name. Names without an entry, such as "C", give `Unknown`.
 */
#include "engine/device/SystemLanguage.h"

#include <algorithm>
#include <iterator>

namespace {

using enum SystemLanguage;

struct Entry {
  std::string_view code;
  SystemLanguage language;
};
// The longer code of a language comes first.
constexpr Entry languages[] = {
    {"zh_CN", ChineseSimplified},
    {"zh_SG", ChineseSimplified},
    {"zh_TW", ChineseTraditional},
    {"zh_HK", ChineseTraditional},
    {"zh", Chinese},
    {"af", Afrikaans},
    {"ar", Arabic},
    {"eu", Basque},
    {"be", Belarusian},
    {"bg", Bulgarian},
    {"ca", Catalan},
    {"cs", Czech},
    {"da", Danish},
    {"nl", Dutch},
    {"en", English},
    {"et", Estonian},
    {"fo", Faroese},
    {"fi", Finnish},
    {"fr", French},
    {"de", German},
    {"el", Greek},
    {"he", Hebrew},
    {"iw", Hebrew},
    {"hu", Hungarian},
    {"is", Icelandic},
    {"id", Indonesian},
    {"it", Italian},
    {"ja", Japanese},
    {"ko", Korean},
    {"lv", Latvian},
    {"lt", Lithuanian},
    {"nb", Norwegian},
    {"nn", Norwegian},
    {"no", Norwegian},
    {"pl", Polish},
    {"pt", Portuguese},
    {"ro", Romanian},
    {"ru", Russian},
    {"hr", SerboCroatian},
    {"sr", SerboCroatian},
    {"bs", SerboCroatian},
    {"sk", Slovak},
    {"sl", Slovenian},
    {"es", Spanish},
    {"sv", Swedish},
    {"th", Thai},
    {"tr", Turkish},
    {"uk", Ukrainian},
    {"vi", Vietnamese},
};

}  // namespace

SystemLanguage LanguageOf(std::string_view locale) {
  // The order of the table decides: "zh_TW.UTF-8" matches "zh_TW" before the search gets to "zh",
  // while "zh_MO" falls through to plain `Chinese`.
  const auto found = std::find_if(std::begin(languages), std::end(languages), [&](const Entry& entry) {
    if (!locale.starts_with(entry.code)) return false;
    const auto rest = locale.substr(entry.code.size());
    // The code must be the whole name or be followed by a territory, codeset or modifier.
    // Otherwise "fil_PH", which begins with "fi", would count as Finnish.
    return rest.empty() || std::string_view("_.@").find(rest.front()) != std::string_view::npos;
  });
  return found == std::end(languages) ? Unknown : found->language;
}
