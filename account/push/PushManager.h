#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "framework/logging/Logger.h"

namespace Push::Services {

// The phone's side of push notifications. What fails there is thrown to the caller.
class IPushManager {
 public:
  using Registered = std::function<void(const std::string& tokenType, const std::string& deviceToken)>;
  virtual ~IPushManager() = default;
  virtual void ClearAllNotifications() = 0;
  // `done` may be called in a later scene or never. The next registration replaces it.
  virtual void RegisterForRemoteNotifications(Registered done) = 0;
};

// Speaks over the native bridge, which sends its answers to the object with this name.
class AndroidPushManager : public Component, public IPushManager {
 public:
  static constexpr const char *Name = "AndroidPushManager", *TokenType = "gcm_registration_id",
                              *BridgeClass = "com.brivantor.velora.PushBridge";

  static AndroidPushManager& Instance();  // outlasts the scenes

  void Wake() override;
  void ClearAllNotifications() override;
  void RegisterForRemoteNotifications(Registered done) override;

 private:
  void OnRegistered(const std::string& token);

  Registered registeredCallback;
  Qel::Logging::Logger logger{Name};
};

}  // namespace Push::Services
