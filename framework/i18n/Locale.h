#pragma once

#include <string>

#include "engine/device/SystemLanguage.h"

namespace Qel::I18n {

// A language that the program knows. Two locales are the same only when they are the same object of
// `Mapping::KnownLocales`: some rows share a code.
struct Locale {
  SystemLanguage EngineValue;  // the device language that it answers for
  std::string CultureValue;    // "en-US": how numbers and dates are written
  std::string QelValue;        // "en", "kr", "pt-BR": in text keys and file names

  std::string Iso2() const { return CultureValue.substr(0, CultureValue.find('-')); }
  bool ShouldAssumeSpecialVariant() const { return QelValue.find('-') != std::string::npos; }
  const std::string& ToString() const { return QelValue; }
};

}  // namespace Qel::I18n
