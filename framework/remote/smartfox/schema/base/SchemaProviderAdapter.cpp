/*
 * Fills a module's command table: `DescriptionFor` makes an empty entry, and `Request` and
 * `Response` fill it and return it for chaining.
 */
#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

#include <stdexcept>
#include <utility>

namespace Qel::Remote::Smartfox::Schema::Base {

BasicSchemaDescription& BasicSchemaDescription::Request(BasicSchema schema) {
  ForRequest = std::move(schema);
  return *this;
}

BasicSchemaDescription& BasicSchemaDescription::Response(BasicSchema schema) {
  ForResponse = std::move(schema);
  return *this;
}

BasicSchemaDescription& SchemaProviderAdapter::DescriptionFor(const std::string& message) {
  // Without this check, a second declaration would get the existing entry and overwrite its
  // schemas.
  if (descriptions.ContainsKey(message)) throw std::invalid_argument("Schema already defined: " + message);
  return descriptions[message];
}

}  // namespace Qel::Remote::Smartfox::Schema::Base
