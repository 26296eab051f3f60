#pragma once

#include <string>

#include "framework/remote/EventDispatcher.h"
#include "framework/remote/Message.h"
#include "framework/remote/smartfox/schema/SchemaFascade.h"

namespace Qel::Remote {

namespace Smartfox {
struct ConnectConfig;
}

// The door to the realtime game server. Commands go out by name, answers and pushes come back under theirs and aren't
// told apart; only commands with a schema pass, in either direction.
class IRealtimeApi {
 public:
  static constexpr float AnswerLimit = 20;  // seconds

  virtual ~IRealtimeApi() = default;

  EventDispatcher dispatcher;
  Smartfox::Schema::SchemaFascade SchemaFascade;

  virtual bool Ready() const = 0;      // set up
  virtual bool Connected() const = 0;  // logged in

  virtual void Init(const Smartfox::ConnectConfig& connectConfig) = 0;  // before everything below
  virtual void Connect() = 0;  // may be repeated until it is connected
  // Throws when the payload doesn't fit the command's schema. A command without a schema is skipped.
  virtual void Send(const std::string& message, const ApiObject& data = {}) = 0;
  // Sends a request whose answer the player waits for. Without an answer it counts as refused after `AnswerLimit`,
  // unless `wait` has ended, because some requests are answered under another name. A later answer still arrives.
  // Throws for a command without a schema.
  virtual void Ask(const std::string& message, const ApiObject& data, const Lifetime& /*wait*/) {
    Send(message, data);
  }
  // The outcome comes as a message of `Message::Room`, after `AnswerLimit` as an error.
  virtual void Join(const std::string& roomName) = 0;
  virtual void Leave(const std::string& roomName) = 0;

  // Delivers a message as if it had come from the server.
  void Receive(const std::string& message, const ApiObject& data) {
    const ServerEvent event{message, data};
    dispatcher.Dispatch(message, event);
    dispatcher.Dispatch(Message::Connection::AnyMessage, event);
  }
};

}  // namespace Qel::Remote
