#pragma once

#include "base/collections/Dictionary.h"
#include "framework/i18n/backends/IBackend.h"
#include "framework/logging/Logger.h"

namespace Qel::I18n::Backends {

// The texts of the current locale from the program's own files, `Locales/<code>`.
class StaticBackend : public IBackend {
 public:
  std::optional<std::string> Get(const std::string& key) const override;
  bool Has(const std::string& key) const override { return data.ContainsKey(key); }
  void ChangeLocale(const Locale& locale) override;

 protected:
  // Replaces all texts. JSON that can't be read leaves no texts.
  void SetDataFromJsonText(const std::string& text);

  Dictionary<std::string, std::string> data;

 private:
  Logging::Logger logger{"StaticBackend"};
};

}  // namespace Qel::I18n::Backends
