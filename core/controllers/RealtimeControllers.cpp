/*
 * Receives the server's realtime messages and turns them into changed models, signals,
 * notifications or timed replies. The controllers subscribe in `PostConstruct`, so they listen
 * from their creation and must exist before their message arrives. After that the handlers run on
 * their own, one per message.
 */
#include "core/controllers/RealtimeControllers.h"

#include <algorithm>

#include "base/Log.h"

namespace Core::Controllers {

namespace Message = Qel::Remote::Message;

void GameConfigController::PostConstruct() {
  Listen(Message::Connection::Establish, &GameConfigController::OnEstablish);
  Listen("GameConfig", &GameConfigController::OnConfig);
}

void GameConfigController::OnConfig(const ServerEvent& event) {
  // An error leaves the last config as it was and sends no signal.
  if (event.IsError()) return;
  config.Update(event.o);
  ConfigSignal.Dispatch();
}

void UserController::PostConstruct() { Listen("Me.User", &UserController::OnUser); }

void UserController::OnUser(const ServerEvent& event) {
  tracking->Update(event.o);  // first, because listeners to the player's change read it
  me->Update(event.o);
}

void GameStartController::PostConstruct() { Listen("Match.GameStart", &GameStartController::OnGameStart); }

void GameStartController::OnGameStart(const ServerEvent& event) {
  auto start = Models::GameStart::From(event.o);
  if (!start.MatchInfo) return Log::Warning("A match start without a match is dropped.");
  GameStartSignal.Dispatch(std::move(start));
}

void KeepAliveController::PostConstruct() {
  listeners.Register(Api->dispatcher, "KeepAlive", this, &KeepAliveController::OnKeepAlive)
      .Register(Api->dispatcher, "ClientReady", this, &KeepAliveController::OnClientReady)
      .Register(Api->dispatcher, Message::Connection::Disconnect, this, &KeepAliveController::OnDisconnect)
      .AddAll();
}

void KeepAliveController::OnKeepAlive(const ServerEvent& event) {
  const auto seconds = event.o.Get("next_in").If<int>();
  if (!seconds) return Log::Warning("The server asks for a sign of life without saying when.");
  // At most one reply is pending: a new request replaces the earlier timer.
  if (deferred) deferred->Abort();
  // Waits at least one second: 30 stays 30, while 0 or -5 becomes 1.
  deferred = Timing->After(lifetime, std::max(*seconds, 1), [this] { Api->Send("KeepAlive"); });
}

void KeepAliveController::OnDisconnect() {
  // Stops the pending reply, which would otherwise be sent after the connection has ended.
  if (deferred) deferred->Abort();
  listeners.RemoveAll();
}

void ServerMessageController::PostConstruct() {
  Listen("Server.Message", &ServerMessageController::OnMessage);
}

void ServerMessageController::OnMessage(const ServerEvent& event) {
  const auto* text = event.o.Get("msg").If<std::string>();
  if (!text) return Log::Warning("A message of the server has no text.");
  Notifier->ShowNotification(*text);
}

}  // namespace Core::Controllers
