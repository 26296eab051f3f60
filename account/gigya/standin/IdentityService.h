#pragma once

#include <string>

#include "base/Value.h"

class Runtime;

namespace Gigya::StandIn {

// Takes the place of the identity service's library on the phone: it answers over the native bridge, and has one
// screen. The accounts are kept, and signed for, on the service's own side (backend/actions/Identity.cpp).
class IdentityService {
 public:
  explicit IdentityService(Runtime& runtime);

 private:
  void CheckSession() const;
  void SignIn(const ValueDictionary& parameters);
  void ShowScreenSet(const std::string& screenSet);
  void Answer(const char* message, std::string text = {}) const;

  Runtime& runtime;
};

}  // namespace Gigya::StandIn
