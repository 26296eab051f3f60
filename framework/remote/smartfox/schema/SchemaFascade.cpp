/*
 * Looks up the schemas of a command across the added providers. The three queries share `Find` and
 * differ in how they treat a miss: two return null, `Require` throws.
 */
#include "framework/remote/smartfox/schema/SchemaFascade.h"

#include <string>

#include "base/Errors.h"

namespace Qel::Remote::Smartfox::Schema {

const Base::BasicSchema* SchemaFascade::RequestFor(std::string_view message) const {
  const auto* description = Find(message);
  // The pointer leads into the description that the provider owns, so it must not be used after
  // the provider is gone.
  return description ? &description->ForRequest : nullptr;
}

const Base::BasicSchema* SchemaFascade::ResultFor(std::string_view message) const {
  const auto* description = Find(message);
  return description ? &description->ForResponse : nullptr;
}

void SchemaFascade::Require(std::string_view message) const {
  if (!Find(message)) {
    throw InvalidOperationError(
        std::string(message) +
        " has no schema, so it can't be sent: its module's boot command has to add one.");
  }
}

const Base::BasicSchemaDescription* SchemaFascade::Find(std::string_view message) const {
  // The order of adding decides, as the first hit ends the search.
  for (const Provider& provider : providers)
    if (const auto* description = provider->Find(message)) return description;
  logger.Log([&] { return "No schema defined for: " + std::string(message); });
  return nullptr;
}

}  // namespace Qel::Remote::Smartfox::Schema
