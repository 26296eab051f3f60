#pragma once

#include <utility>

namespace Profile::Services {

// What the player has asked for and gets after his next sign-in. There is one for the process.
class IOverrides {
 public:
  virtual ~IOverrides() = default;
  virtual void ForceUsernameGenerator() = 0;
  virtual bool ShouldForceUsernameGeneratorAndReset() = 0;
};

class Overrides : public IOverrides {
 public:
  void ForceUsernameGenerator() override { forced = true; }
  bool ShouldForceUsernameGeneratorAndReset() override { return std::exchange(forced, false); }

 private:
  bool forced = false;
};

}  // namespace Profile::Services
