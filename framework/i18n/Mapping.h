#pragma once

#include <string_view>
#include <vector>

#include "framework/i18n/Locale.h"

namespace Qel::I18n {

// The table of the known languages. Each look-up takes the first row that fits, else the fallback, which is English.
class Mapping {
 public:
  static const std::vector<Locale>& KnownLocales();
  static const Locale& FallbackLocale() { return KnownLocales().front(); }
  static const Locale& FromEngine(SystemLanguage language);
  static const Locale& FromCulture(std::string_view name);
  static const Locale& FromQel(std::string_view code);
};

}  // namespace Qel::I18n
