#pragma once

#include <string>

#include "base/text/ToText.h"
#include "framework/models/Model.h"

namespace Gigya::Models {

// What the identity service says of who has signed in there. Its signature proves that to the game server.
struct GigyaSession : Qel::Models::Model {
  std::string uid() const { return (*this)["UID"].TextOr(""); }
  std::string uid_signature() const { return (*this)["UIDSignature"].TextOr(""); }
  std::string signature_timestamp() const {  // comes as a text or a number
    const Value& value = (*this)["signatureTimestamp"];
    return value.IsNull() ? "" : ToText(value);
  }
  std::string provider() const { return (*this)["provider"].TextOr(""); }
  bool is_verified() const { return (*this)["isVerified"].If<bool>().value_or(false); }
  bool IsValid() const {
    return !uid().empty() && !uid_signature().empty() && !signature_timestamp().empty();
  }
};

struct Status : Qel::Models::Model {
  bool needs_optins() const { return (*this)["needs_optins"].If<bool>().value_or(false); }
};

}  // namespace Gigya::Models
