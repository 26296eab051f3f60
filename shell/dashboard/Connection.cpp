/*
 * Brings the signed-in player onto the realtime server, and back to the sign-in when that fails.
 * InitApi has to come before Connect, which starts a chain of timed tries. Once the connection
 * stands, the mediator sends "ClientReady" as soon as the configuration allows, and the server's
 * answer to it opens the game. Failed tries, a refusal and silence all end in GiveUp, and
 * DisconnectController's isLeaving flag keeps this to one error message.
 */
#include "shell/dashboard/Connection.h"

#include "core/config/AppConfig.h"
#include "framework/remote/smartfox/ConnectConfig.h"

namespace Message = Qel::Remote::Message;

namespace Controllers {

void DisconnectController::PostConstruct() {
  Api->dispatcher.AddSubscriber(lifetime, Message::Connection::Disconnect, [this] { Leave(false); });
  // Leaving the level may close the connection as well, and the player shouldn't see that as an
  // error.
  LevelLoader->LeaveLevel.AddListener(lifetime, [this] { isLeaving = true; });
}

void DisconnectController::Leave(bool forgetsPlayer) {
  // Stands before the check, so that a repeated call ends the waiting, too.
  Suspender->GiveUpWaiting();
  // The first call wins: a later one shows no second error and can't change forgetsPlayer.
  if (std::exchange(isLeaving, true)) return;
  Notifier->ShowError("sf_error.error_type.connectionLost", "", "",
                      {lifetime, [this, forgetsPlayer] {
                         if (forgetsPlayer) {
                           RememberMeController->DisableAutoLogin();
                         }
                         LevelLoader->LoadSignin();
                       }});
}

void ConnectController::PostConstruct() {
  Listen(Message::Connection::Establish, &ConnectController::OnEstablish);
  Listen("ClientReady", &ConnectController::OnReady);
  Listen("GameConfig", &ConnectController::OnGameConfig);
  Api->dispatcher.AddSubscriber(lifetime, Message::Connection::Disconnect, [this] { enabled = false; });
  LevelLoader->LeaveLevel.AddListener(lifetime, [this] { enabled = false; });
}

void ConnectController::InitApi() {
  const auto server = BootConfigController->Config().smartfox();
  const auto& user = SessionController->Current().SmartfoxUser;
  Qel::Remote::Smartfox::ConnectConfig config;
  config.Transport = {.Host = server->host(),
                      .Port = server->port(),
                      .Zone = server->zone(),
                      .Debug = AppConfig::RealtimeApi::SmartfoxDebug,
                      .Secure = server->secure(),
                      .Encryption = server->encryption(),
                      .WebSocketBinary = server->ws_binary(),
                      .WebSocketPort = server->ws_port(),
                      .WebSocketSecurePort = server->wss_port(),
                      .BlueBoxActive = true,
                      .BlueBoxPort = server->bluebox_port(),
                      .BlueBoxSecurePort = server->bluebox_secure_port()};
  config.Login = {user.uid(), user.token(),
                  Dictionary<std::string, std::string>{{"locale", Babel->CurrentLocale().QelValue},
                                                       {"user_agent", DeviceService->UserAgent()},
                                                       {"session_portal", user.session_portal()},
                                                       {"country", user.country()}}};
  config.LoggingLevel = RealtimeClient::Warn;
  Api->Init(config);
}

void ConnectController::Connect() {
  enabled = true;
  // Signals directly instead of through OnEstablish, so no wait for readiness is started on this
  // path.
  if (Api->Connected()) return EstablishSignal.Dispatch();
  if (!SessionController->Current().SmartfoxUser.IsLoggedIn()) return GiveUp();
  Try();
}

void ConnectController::Try() {
  if (!enabled || Api->Connected()) return;
  Api->Connect();
  ++tries;
  Timing->After(lifetime, AppConfig::RealtimeApi::RetryTimeoutSeconds, [this] {
    // With 5 tries and 5 seconds between them, tries start at 0, 5, 10, 15 and 20 seconds; at 25,
    // tries is 5 and the game gives up. After a success the pending timer still calls Try, which
    // returns at once.
    if (tries < AppConfig::RealtimeApi::MaxConnectionTries) return Try();
    if (enabled && !Api->Connected()) GiveUp();
  });
}

void ConnectController::OnEstablish() {
  EstablishSignal.Dispatch();
  Timing->After(lifetime, PatienceForReady, [this] {
    if (enabled && !isReady) GiveUp();
  });
}

void ConnectController::OnGameConfig(const ServerEvent& event) {
  // Once the player has started, a failed configuration no longer throws him out.
  if (event.IsError() && !isReady) GiveUp();
}

void ConnectController::OnReady(const ServerEvent& event) {
  if (event.IsError()) return GiveUp();
  isReady = true;
  ReadySignal.Dispatch();
}

void ConnectController::GiveUp() {
  // Cleared first, so that timers still pending neither try again nor give up a second time.
  enabled = false;
  DisconnectController->ForceDisconnect();
}

}  // namespace Controllers

namespace Dashboard::Connect {

// A game with evolution cards waits for them, too.
void ConnectMediator::Init(const Value&) {
  // The two listeners test opposite conditions, so a single configuration lets just one of them
  // send "ClientReady".
  listeners
      .Register(GameConfigController->ConfigSignal,
                [this] {
                  if (!GameConfigController->Config().evolution()->enabled()) ConnectController->Ready();
                })
      .Register(EvolutionCardController->Loaded, [this] {
        if (GameConfigController->Config().evolution()->enabled()) ConnectController->Ready();
      });
}

}  // namespace Dashboard::Connect
