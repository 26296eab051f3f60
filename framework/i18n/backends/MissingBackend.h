#pragma once

#include "framework/i18n/backends/IBackend.h"
#include "framework/logging/Logger.h"

namespace Qel::I18n::Backends {

// Stands last in a chain and answers each key with itself, so that a missing text shows.
class MissingBackend : public IBackend {
 public:
  std::optional<std::string> Get(const std::string& key) const override {
    logger.Warn("Missing key: " + key);
    return key;
  }
  bool Has(const std::string&) const override { return false; }
  void ChangeLocale(const Locale&) override {}

 private:
  Logging::Logger logger{"I18n.MissingBackend"};
};

}  // namespace Qel::I18n::Backends
