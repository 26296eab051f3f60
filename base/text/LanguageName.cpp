/*
 * Asks ICU for the name of one locale in the language of another and returns it as UTF-8.
 */
#include "base/text/LanguageName.h"

#include <unicode/locid.h>

std::string LanguageName(const std::string& culture, const std::string& inCulture) {
  icu::UnicodeString name;
  icu::Locale::createCanonical(culture.c_str())
      .getDisplayName(icu::Locale::createCanonical(inCulture.c_str()), name);
  std::string text;
  return name.toUTF8String(text);
}
