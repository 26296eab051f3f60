#pragma once

#include <optional>
#include <string>

#include "framework/i18n/Locale.h"

namespace Qel::I18n::Backends {

// Where texts come from. Keys begin with the locale's code: "de.menu.title".
class IBackend {
 public:
  virtual ~IBackend() = default;
  virtual std::optional<std::string> Get(const std::string& key) const = 0;
  virtual bool Has(const std::string& key) const = 0;
  virtual void ChangeLocale(const Locale& locale) = 0;
};

}  // namespace Qel::I18n::Backends
