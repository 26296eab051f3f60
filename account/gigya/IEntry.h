#pragma once

namespace Gigya {

// The pages of the identity service that the rest of the game may open.
class IEntry {
 public:
  virtual ~IEntry() = default;
  virtual void EnterProfile() = 0;
  virtual void EnterLogin() = 0;
  virtual void EnterSignup() = 0;
};

}  // namespace Gigya
