#pragma once

#include <memory>
#include <string>

#include "account/gigya/models/GigyaSession.h"
#include "base/signals/Signal.h"
#include "core/models/Error.h"

namespace Gigya::Services {

// The identity service, as far as the phone's side offers it: its own screens come up over the game. Each question is
// answered later by one of the signals, or never.
class IGigyaAuthentication {
 public:
  using Parameters = ApiObject;
  using Failure = Signal<std::shared_ptr<Core::Models::Error>>;

  virtual ~IGigyaAuthentication() = default;
  Signal<bool> SessionCheck;
  Signal<std::shared_ptr<Models::GigyaSession>> LoginSuccess;
  Failure LoginError;
  Signal<> LoginCancel;
  Signal<> ShowScreenSetSuccess;
  Failure ShowScreenSetError;
  Signal<> ShowScreenSetCancel;
  Signal<> ShowScreenSetLogout;
  Signal<> LoginRequired;  // before the screen set can go on
  Signal<Parameters> SendSuccess;
  Failure SendError;

  virtual void CheckSession() = 0;  // is somebody still signed in there?
  virtual void LoginOrRegister(const std::string& screenSet, const Parameters& parameters) = 0;
  virtual void ShowScreenSet(const std::string& screenSet, const Parameters& parameters) = 0;
  virtual void Send(const std::string& method, const Parameters& parameters) = 0;
  virtual void Logout() = 0;
};

}  // namespace Gigya::Services
