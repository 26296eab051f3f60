#pragma once

#include <memory>

#include "core/models/User.h"

namespace Core::Controllers {

// The own player, as the server has sent him last. Updates change these two objects and never replace them.
class IUserController {
 public:
  virtual ~IUserController() = default;
  virtual const std::shared_ptr<Models::User>& Me() const = 0;
  virtual const std::shared_ptr<Models::MeUserTracking>& MeTracking() const = 0;
  virtual bool IsMe(const std::shared_ptr<Models::User>& user) const = 0;
};

}  // namespace Core::Controllers
