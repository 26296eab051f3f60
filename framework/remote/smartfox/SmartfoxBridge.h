#pragma once

#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "framework/logging/Logger.h"
#include "framework/remote/smartfox/ConnectConfig.h"

namespace Qel::Remote::Smartfox {

// The events of the bridge. The comments name the parameters of the client's event.
enum class SmartfoxEvent {
  READY_EVENT,
  ESTABLISH_EVENT,
  DISCONNECT_EVENT,
  EXTENSION_EVENT,        // "cmd", "params"
  JOIN_ROOM_EVENT,        // "room"
  JOIN_ROOM_ERROR_EVENT,  // "errorMessage"
  LEAVE_ROOM_EVENT,       // "room", which this client has left
  ERROR_EVENT,
};

// Owns the connection to the realtime server for as long as the scene lasts: connects, encrypts, logs in, and hands
// over what arrives in every fixed step.
class SmartfoxBridge : public Component {
 public:
  static SmartfoxBridge& Instance();  // the running scene's, made at its first use

  void Init(const ConnectConfig& config);       // an earlier connection ends
  void Connect();                               // may be repeated after a failed attempt
  bool Connected() const { return connected; }  // from the login to the loss of the connection

  // The client itself, for requests that need nothing of the bridge. There is none before `Init`.
  RealtimeClient& Client() const;

  Dispatcher<SmartfoxEvent, const ValueDictionary&> Events;

  void FixedUpdate() override;
  void OnDestroy() override;

 private:
  void Subscribe();
  void OnConnection(const ValueDictionary& event);
  void OnCryptoInit(const ValueDictionary& event);
  void OnLogin();
  void OnLoginError();
  void OnConnectionLost();
  void LogIn();
  void CheckConfig() const;

  std::optional<ConnectConfig> config;
  std::unique_ptr<RealtimeClient> smartfox;
  bool connected = false;
  Logging::Logger logger{"SmartfoxBridge"};
};

}  // namespace Qel::Remote::Smartfox
