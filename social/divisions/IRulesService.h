/*
 * Declares the service through which the division screen opens the rules.
 */
#pragma once

namespace Divisions::Services {

class IRulesService {
 public:
  virtual ~IRulesService() = default;
  virtual void OpenRules() = 0;
};

}  // namespace Divisions::Services
