#pragma once

#include <string>

#include "base/Value.h"

class Runtime;

namespace Gigya::StandIn {

// Takes the place of the identity service and of its library on the phone: it answers over the native bridge, and its
// only screen asks for the name of an account. Whoever sits at this computer is believed.
class IdentityService {
 public:
  explicit IdentityService(Runtime& runtime);

 private:
  void CheckSession() const;
  void SignIn(const ValueDictionary& parameters);
  void ShowScreenSet(const std::string& screenSet);
  void Answer(const char* message, std::string text = {}) const;
  std::string SignedIn(const std::string& account) const;

  Runtime& runtime;
};

}  // namespace Gigya::StandIn
