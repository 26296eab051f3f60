#pragma once

#include <random>

#include "account/push/PushManager.h"
#include "base/text/Hex.h"
#include "engine/device/Credentials.h"
#include "engine/device/NativeBridge.h"
#include "engine/runtime/Runtime.h"

namespace Push::StandIn {

// Takes the place of the phone's notification service. It has a token for this device, and nothing to show.
class PushService {
 public:
  explicit PushService(Runtime& runtime) {
    using Services::AndroidPushManager;
    auto& bridge = runtime.System<NativeBridge>();
    auto& operations = bridge.Class(AndroidPushManager::BridgeClass).operations;
    operations["ClearAllNotifications"] = [](const NativeArguments&) { return NativeValue(); };
    operations["Register"] = [&runtime, &bridge](const NativeArguments&) {
      bridge.Send(AndroidPushManager::Name, "OnRegistered", Token(runtime.System<Credentials>()));
      return NativeValue();
    };
  }

 private:
  static std::string Token(Credentials& kept) {
    constexpr const char* Key = "PushService.Token";
    if (!kept.Has(Key)) {
      std::random_device random;
      std::string token(16, ' ');
      for (char& byte : token) byte = static_cast<char>(random());
      kept.SetString(Key, Hex(token));
    }
    return kept.GetString(Key);
  }
};

}  // namespace Push::StandIn
