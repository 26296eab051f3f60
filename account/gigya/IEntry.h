#pragma once

namespace Gigya {

// What the rest of the game opens of the identity service.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterProfile() = 0;
  virtual void EnterLogin() = 0;
  virtual void EnterSignup() = 0;
};

}  // namespace Gigya
