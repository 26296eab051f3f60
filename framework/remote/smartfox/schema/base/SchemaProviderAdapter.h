#pragma once

#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"
#include "framework/remote/smartfox/schema/base/BasicSchema.h"

namespace Qel::Remote::Smartfox::Schema::Base {

// The schemas of one command: of what is sent, and of what comes back or is pushed under its name. One that isn't
// given is empty: the command goes out without keys, or arrives with an empty payload.
struct BasicSchemaDescription {
  BasicSchema ForRequest;
  BasicSchema ForResponse;

  BasicSchemaDescription& Request(BasicSchema schema);
  BasicSchemaDescription& Response(BasicSchema schema);
};

// A module's table of commands. Each module has one subclass, which declares them in its constructor:
//
//   LineupSchemas() {
//     DescriptionFor("Lineup.Save").Request({{"uid", String}}).Response(Error + BasicSchema{{"lineup", Lineup}});
//   }
class SchemaProviderAdapter {
 public:
  virtual ~SchemaProviderAdapter() = default;
  const BasicSchemaDescription* Find(std::string_view message) const { return descriptions.Find(message); }

 protected:
  BasicSchemaDescription& DescriptionFor(const std::string& message);  // throws when it has one already

 private:
  Dictionary<std::string, BasicSchemaDescription> descriptions;
};

}  // namespace Qel::Remote::Smartfox::Schema::Base
