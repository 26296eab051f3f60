#pragma once

#include <string>

#include "account/controllers/AccountController.h"
#include "framework/modelpersistence/ModelPersistence.h"

namespace Account {

namespace Models {

// Lets the next start sign in without a question.
class RememberMe : public Qel::Models::Model {
 public:
  std::string access_token() const { return Val("access_token", ""); }
  bool HasAccessToken() const { return !access_token().empty(); }
};

}  // namespace Models

namespace Controllers {

class IRememberMeController {
 public:
  virtual ~IRememberMeController() = default;
  virtual const Models::RememberMe& Remember() const = 0;
  virtual void DisableAutoLogin() = 0;  // forgets the token
};

// Keeps the token of the last sign-in in the protected store. Only a server's word deletes it: a bad connection is no
// reason to ask the player again.
class RememberMeController : public AccountController, public IRememberMeController {
 public:
  RememberMeController();
  const Models::RememberMe& Remember() const override { return remember; }
  void DisableAutoLogin() override;

 private:
  void PostConstruct() override;
  void OnLogin(const ServerEvent& event);
  void OnMerge(const ServerEvent& event);
  void OnBoot(const ServerEvent& event);
  void Keep(const ApiObject& reply);

  Models::RememberMe remember;
  Qel::ModelPersistence::ModelPersistence persistence;
};

}  // namespace Controllers
}  // namespace Account
