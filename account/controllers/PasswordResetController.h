#pragma once

#include <memory>
#include <string>

#include "base/signals/Signal.h"
#include "core/controllers/base/ApiController.h"
#include "core/models/Error.h"

namespace Account::Controllers {

// Asks the server to email a player who has forgotten his password.
class IPasswordResetController {
 public:
  virtual ~IPasswordResetController() = default;
  Signal<std::string> ResetSuccessSignal;  // the address, as it was given
  Signal<std::shared_ptr<Core::Models::Error>> ResetErrorSignal;
  virtual void Reset(const std::string& email) = 0;
};

class PasswordResetController : public Core::Controllers::Base::ActionController,
                                public IPasswordResetController {
 public:
  void Reset(const std::string& email) override;

 private:
  void PostConstruct() override;
  void OnReply(const ServerEvent& event);
  std::string email;
};

}  // namespace Account::Controllers
