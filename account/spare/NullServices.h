#pragma once

#include "account/gigya/services/IGigyaAuthentication.h"
#include "account/push/PushManager.h"

namespace Gigya::Services {

// Stands in for a missing identity service: it cancels every question at once.
class NullGigyaAuthentication : public IGigyaAuthentication {
 public:
  void CheckSession() override { SessionCheck.Dispatch(false); }
  void LoginOrRegister(const std::string&, const Parameters&) override { LoginCancel.Dispatch(); }
  void ShowScreenSet(const std::string&, const Parameters&) override { ShowScreenSetCancel.Dispatch(); }
  void Send(const std::string&, const Parameters&) override {}
  void Logout() override {}
};

}  // namespace Gigya::Services

namespace Push::Services {

// The push notifications of a build without a phone's side.
class NullPushManager : public IPushManager {
 public:
  void ClearAllNotifications() override {}
  void RegisterForRemoteNotifications(Registered done) override { done("", ""); }
};

}  // namespace Push::Services
