#pragma once

#include <string>

namespace Account::Services {

// What the account module asks of its host.
class IPlugin {
 public:
  virtual ~IPlugin() = default;
  virtual void EnterSignup(const std::string& url) = 0;  // the page where a registration is completed
};

}  // namespace Account::Services
