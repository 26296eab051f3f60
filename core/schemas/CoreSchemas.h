/*
 * Declares five groups of commands, split by topic; a group's constructor fills the table that it
 * inherits, so an object is complete as soon as it has been built.
 */
#pragma once

#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"

// The commands that the whole program shares.
namespace Core::Schemas {

using Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter;

struct BasicSchemas : SchemaProviderAdapter {
  BasicSchemas();
};
struct ServerSchema : SchemaProviderAdapter {
  ServerSchema();
};
struct GameStartSchemas : SchemaProviderAdapter {
  GameStartSchemas();
};
struct MeSchemas : SchemaProviderAdapter {
  MeSchemas();
};
struct GameConfigSchema : SchemaProviderAdapter {
  GameConfigSchema();
};

}  // namespace Core::Schemas
