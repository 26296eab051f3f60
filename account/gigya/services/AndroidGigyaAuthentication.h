#pragma once

#include "account/gigya/services/IGigyaAuthentication.h"
#include "engine/device/NativeBridge.h"
#include "engine/scene/Component.h"

namespace Gigya::Services {

// Speaks to the phone's side over the native bridge, which sends its answers to the object with this name.
class AndroidGigyaAuthentication : public Component, public IGigyaAuthentication {
 public:
  static constexpr const char* ObjectName = "GigyaAuthentication";
  static constexpr const char* BridgeClass = "com.brivantor.velora.GigyaBridge";

  static AndroidGigyaAuthentication& Create();  // in the current scene

  void Wake() override;
  void CheckSession() override { Call("CheckSession"); }
  void LoginOrRegister(const std::string& screenSet, const Parameters& parameters) override;
  void ShowScreenSet(const std::string& screenSet, const Parameters& parameters) override;
  void Send(const std::string& method, const Parameters& parameters) override;
  void Logout() override { Call("Logout"); }

 private:
  void Call(const char* operation, const NativeArguments& arguments = {});
};

}  // namespace Gigya::Services
