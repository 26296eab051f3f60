#pragma once

#include <memory>
#include <string_view>

#include "base/collections/List.h"
#include "framework/logging/Logger.h"
#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

namespace Qel::Remote::Smartfox::Schema {

// Finds the schemas of a command among those of all modules; the provider that was added first wins.
class SchemaFascade {
 public:
  using Provider = std::shared_ptr<const Base::SchemaProviderAdapter>;

  void AddSchemaProvider(Provider provider) { providers.Add(std::move(provider)); }
  void RemoveSchemaProvider(const Provider& provider) { providers.Remove(provider); }

  // The schema of a command, or none if nobody declares it: such a command is neither sent nor delivered.
  const Base::BasicSchema* RequestFor(std::string_view message) const;
  const Base::BasicSchema* ResultFor(std::string_view message) const;
  // Throws for a command without a schema. Called before the player is made to wait for an answer.
  void Require(std::string_view message) const;

 private:
  const Base::BasicSchemaDescription* Find(std::string_view message) const;
  List<Provider> providers;
  Logging::Logger logger{"SchemaFascade"};
};

}  // namespace Qel::Remote::Smartfox::Schema
