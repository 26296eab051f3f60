/*
 * Recognises the own player by uid and not by object, so a second copy of the same user matches
 * too.
 */
#pragma once

#include "core/controllers/IUserController.h"
#include "engine/inject/Injected.h"

namespace Core::Services {

class IMeUserComparer {
 public:
  virtual ~IMeUserComparer() = default;
  virtual bool IsMe(const Models::User* user) const = 0;
};

class MeUserComparer : public IMeUserComparer, public Injectable {
 public:
  bool IsMe(const Models::User* user) const override {
    // Each check guards the access after it; without an own player nobody is "me".
    return user && UserController.IsFilled() && UserController->Me() &&
           UserController->Me()->uid() == user->uid();
  }

 private:
  Injected<Controllers::IUserController> UserController{this};
};

}  // namespace Core::Services
