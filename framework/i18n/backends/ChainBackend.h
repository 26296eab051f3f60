#pragma once

#include <memory>
#include <vector>

#include "framework/i18n/backends/IBackend.h"

namespace Qel::I18n::Backends {

// Asks several backends in turn; the first answer counts.
class ChainBackend : public IBackend {
 public:
  explicit ChainBackend(std::vector<std::shared_ptr<IBackend>> backends) : backends(std::move(backends)) {}

  std::optional<std::string> Get(const std::string& key) const override;
  bool Has(const std::string& key) const override;
  void ChangeLocale(const Locale& locale) override;

 private:
  std::vector<std::shared_ptr<IBackend>> backends;
};

}  // namespace Qel::I18n::Backends
