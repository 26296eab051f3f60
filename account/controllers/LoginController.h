#pragma once

#include <memory>
#include <string>

#include "account/controllers/AccountController.h"
#include "account/models/Replies.h"
#include "core/models/Error.h"

namespace Account::Controllers {

class IRequireRegistrationController {
 public:
  virtual ~IRequireRegistrationController() = default;
  Signal<std::shared_ptr<Models::SignupInfo>> RequireRegistrationSignal;
};

// The ways to sign in. Input is blocked until the server has answered; then either one of the signals comes, or the
// session controller has a player.
class ILoginController : public IRequireRegistrationController {
 public:
  // True means that the server hasn't decided, so that another try may succeed.
  Signal<std::shared_ptr<Core::Models::Error>, bool> FailedLoginSignal;

  virtual void LoginViaAccessToken(const std::string& accessToken) = 0;
  virtual void LoginViaCredentials(const std::string& login, const std::string& password) = 0;
  virtual void LoginViaDevice() = 0;  // as a guest
  virtual void LoginViaFacebook(const std::string& facebookAccessToken) = 0;
  virtual void LoginViaGoogle(const std::string& googleIdToken) = 0;
  virtual void LoginViaGigya(const std::string& uid, const std::string& signature,
                             const std::string& timestamp) = 0;
};

class LoginController : public AccountController, public ILoginController {
 public:
  void LoginViaAccessToken(const std::string& accessToken) override;
  void LoginViaCredentials(const std::string& login, const std::string& password) override;
  void LoginViaDevice() override;
  void LoginViaFacebook(const std::string& facebookAccessToken) override;
  void LoginViaGoogle(const std::string& googleIdToken) override;
  void LoginViaGigya(const std::string& uid, const std::string& signature,
                     const std::string& timestamp) override;

 private:
  void PostConstruct() override;
  void OnReply(const ServerEvent& event);
};

}  // namespace Account::Controllers
