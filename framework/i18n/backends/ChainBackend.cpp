/*
 * Goes through its backends in the order given. Get stops at the first that returns a value, even
 * an empty one, while ChangeLocale reaches each of them.
 */
#include "framework/i18n/backends/ChainBackend.h"

#include <algorithm>

namespace Qel::I18n::Backends {

std::optional<std::string> ChainBackend::Get(const std::string& key) const {
  for (const auto& backend : backends) {
    if (auto text = backend->Get(key)) return text;
  }
  return std::nullopt;
}

// Can be false for a key that Get answers, as with a MissingBackend in the chain.
bool ChainBackend::Has(const std::string& key) const {
  return std::ranges::any_of(backends, [&](const auto& backend) { return backend->Has(key); });
}

void ChainBackend::ChangeLocale(const Locale& locale) {
  for (const auto& backend : backends) backend->ChangeLocale(locale);
}

}  // namespace Qel::I18n::Backends
