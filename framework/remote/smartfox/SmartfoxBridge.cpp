/*
 * Drives the realtime connection as a chain of client events. `Init` has to come first, since it
 * stores the config, creates the client and subscribes the handlers. `Connect` then opens the
 * connection, `OnConnection` either starts the encryption or logs in directly, `OnCryptoInit` logs
 * in after it, and `OnLogin` marks the bridge as connected. `FixedUpdate` lets the client process
 * its events, and what concerns the rest of the program is passed on through `Events`.
 */
#include "framework/remote/smartfox/SmartfoxBridge.h"

#include "engine/runtime/Runtime.h"
#include "engine/scene/Scene.h"

namespace Qel::Remote::Smartfox {

namespace {

constexpr const char* ObjectName = "_SmartfoxBridge";

std::string LevelName(RealtimeClient::LogLevel level) {
  switch (level) {
    case RealtimeClient::Debug:
      return "DEBUG";
    case RealtimeClient::Info:
      return "INFO";
    case RealtimeClient::Warn:
      return "WARN";
    case RealtimeClient::Error:
      return "ERROR";
  }
  return "?";
}

}  // namespace

// Only the logging level is a real value here. The transport and login parts are fixed words, so
// neither host nor token gets into the exception text that `CheckConfig` builds from this.
std::string ConnectConfig::ToString() const {
  return "<ConnectConfig:Transport: TransportConfig Login: LoginConfig LoggingLevel: " +
         LevelName(LoggingLevel) + ">";
}

// The scene holds the instance under a fixed name, so there is no static pointer that could
// outlast the scene.
SmartfoxBridge& SmartfoxBridge::Instance() {
  Scene& scene = Scene::Current();
  if (Object* found = scene.Find(ObjectName)) return *found->Get<SmartfoxBridge>();
  return *scene.Create(ObjectName).Add<SmartfoxBridge>();
}

// The config is stored first because the client's constructor reads the debug flag from it. The
// handlers are subscribed before READY_EVENT goes out, so a listener may call `Connect` straight
// from its handler. Replacing a client resets `connected` without a DISCONNECT_EVENT.
void SmartfoxBridge::Init(const ConnectConfig& wanted) {
  config = wanted;
  connected = false;
  smartfox = std::make_unique<RealtimeClient>(Runtime::Current(), config->Transport.Debug);
  smartfox->logLevel = config->LoggingLevel;
  Subscribe();
  Events.Dispatch(SmartfoxEvent::READY_EVENT, {});
}

void SmartfoxBridge::Subscribe() {
  auto on = [this](RealtimeEvent event, auto... subscriber) {
    smartfox->events.AddSubscriber(lifetime, event, subscriber...);
  };
  // Forwards a client event unchanged under the bridge's own name, for events that need no
  // handling here.
  auto pass = [this, on](RealtimeEvent event, SmartfoxEvent as) {
    on(event, [this, as](const ValueDictionary& parameters) { Events.Dispatch(as, parameters); });
  };
  on(RealtimeEvent::Connection, this, &SmartfoxBridge::OnConnection);
  on(RealtimeEvent::ConnectionLost, this, &SmartfoxBridge::OnConnectionLost);
  on(RealtimeEvent::CryptoInit, this, &SmartfoxBridge::OnCryptoInit);
  on(RealtimeEvent::Login, this, &SmartfoxBridge::OnLogin);
  on(RealtimeEvent::LoginError, this, &SmartfoxBridge::OnLoginError);
  pass(RealtimeEvent::ExtensionResponse, SmartfoxEvent::EXTENSION_EVENT);
  pass(RealtimeEvent::RoomJoin, SmartfoxEvent::JOIN_ROOM_EVENT);
  pass(RealtimeEvent::RoomJoinError, SmartfoxEvent::JOIN_ROOM_ERROR_EVENT);
  // The event can also concern other users in the room; only this client's own exit is passed on.
  on(RealtimeEvent::UserExitRoom, [this](const ValueDictionary& event) {
    if (event.At("user").As<std::shared_ptr<RealtimeUser>>()->isMe) {
      Events.Dispatch(SmartfoxEvent::LEAVE_ROOM_EVENT, event);
    }
  });
  on(RealtimeEvent::LogMessage, [this](const ValueDictionary& event) { logger.Log(event.Get("message")); });
}

RealtimeClient& SmartfoxBridge::Client() const {
  if (!smartfox) throw InvalidOperationError("The connection to the realtime server is not set up yet.");
  return *smartfox;
}

// Before `Init` there is no config, so this throws before `Connect` touches the null client. The
// message then ends after the exclamation mark.
void SmartfoxBridge::CheckConfig() const {
  if (config && config->IsValid()) return;
  throw InvalidOperationError("Connection aborted because not all connection data are configured! " +
                              (config ? config->ToString() : ""));
}

void SmartfoxBridge::Connect() {
  CheckConfig();
  const auto& transport = config->Transport;
  logger.Log([&] { return "Trying to connect to: " + transport.Host; });
  smartfox->Connect({transport.Host, transport.Port, transport.BlueBoxPort, transport.BlueBoxSecurePort,
                     transport.BlueBoxActive, transport.Secure});
}

// A failed attempt is only logged: no event is dispatched and `connected` is left as it was.
void SmartfoxBridge::OnConnection(const ValueDictionary& event) {
  if (event.Get("success") != Value(true))
    return logger.Warn("Connection failed:", event.Get("errorMessage"));
  logger.Log("Connected with ConnectionMode:", smartfox->ConnectionMode());
  if (config->Transport.Encryption) {
    smartfox->InitCrypto();
  } else {
    LogIn();
  }
}

void SmartfoxBridge::OnCryptoInit(const ValueDictionary& event) {
  if (event.Get("success") != Value(true))
    return logger.Warn("Encryption failed:", event.Get("errorMessage"));
  LogIn();
}

// Reached from `OnConnection` without encryption, or from `OnCryptoInit` with it. The outcome
// arrives later, in `OnLogin` or `OnLoginError`.
void SmartfoxBridge::LogIn() {
  CheckConfig();
  logger.Log("Connected, but not logged in yet.");
  ValueDictionary parameters;
  for (const auto& [key, value] : *config->Login.Data) parameters[key] = value;
  smartfox->Login(config->Login.Uid, config->Login.Token, config->Transport.Zone, parameters);
}

void SmartfoxBridge::OnLogin() {
  // Set before the dispatch, so that a listener that asks `Connected()` in its handler gets the
  // new state. `OnConnectionLost` keeps the same order.
  connected = true;
  logger.Log("Login successful.");
  Events.Dispatch(SmartfoxEvent::ESTABLISH_EVENT, {});
}

void SmartfoxBridge::OnLoginError() {
  logger.Warn("Login NOT successful!");
  Events.Dispatch(SmartfoxEvent::ERROR_EVENT, {});
}

void SmartfoxBridge::OnConnectionLost() {
  connected = false;
  logger.Warn("Connection lost.");
  Events.Dispatch(SmartfoxEvent::DISCONNECT_EVENT, {});
}

// The component may be updated before `Init` has made a client.
void SmartfoxBridge::FixedUpdate() {
  if (smartfox) smartfox->ProcessEvents();
}

void SmartfoxBridge::OnDestroy() {
  if (!smartfox) return;
  logger.Log("Disconnect from Smartfox");
  smartfox->Disconnect();
}

}  // namespace Qel::Remote::Smartfox
