#pragma once

namespace Profile::Services {

// What the profile module asks of its host.
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void Logout() = 0;
};

}  // namespace Profile::Services
