#pragma once

#include <string>

#include "account/models/Session.h"
#include "core/models/boot/Config.h"
#include "engine/inject/Injected.h"

namespace WebViews {

// Which pages may sign the player in. A link can lead to any page, and a foreign one could sign him into somebody
// else's account.
class LoginPages : public Service {
 public:
  bool MaySignIn(const std::string& page) const;
  void SetRequiredRegistration(std::string url) { requiredRegistration = std::move(url); }

 private:
  Injected<Core::Models::Boot::Config> Config{this};
  Injected<Account::Models::Session> Session{this, Account::Models::Session::GLOBAL};
  std::string requiredRegistration;
};

}  // namespace WebViews
