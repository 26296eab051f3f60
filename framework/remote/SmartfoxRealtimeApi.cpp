/*
 * Carries commands and room changes to the server through the bridge, and turns the bridge's
 * events into messages on `dispatcher`. Init must come first, because it sets `bridge` and
 * registers the listeners. `unanswered` links the two directions: Send and AwaitRoom make an entry
 * under the name of the expected answer, and the answer, a refusal or a disconnect removes it. The
 * timers of RefuseLater look at that entry and make up a refusal if the same request is still
 * open.
 */
#include "framework/remote/SmartfoxRealtimeApi.h"

#include "base/Json.h"
#include "framework/network/http/StatusCodes.h"
#include "framework/remote/smartfox/ObjectConverter.h"

namespace Qel::Remote {

using Network::Http::StatusCodes::MessageFromCode;
using Smartfox::SmartfoxEvent;

namespace {

constexpr int RequestTimeout = 408, InternalServerError = 500;

}  // namespace

void SmartfoxRealtimeApi::Init(const Smartfox::ConnectConfig& connectConfig) {
  bridge = &Smartfox::SmartfoxBridge::Instance();
  listeners.Clear();
  listeners.Register(bridge->Events, SmartfoxEvent::READY_EVENT, this, &SmartfoxRealtimeApi::OnReady)
      .Register(bridge->Events, SmartfoxEvent::ESTABLISH_EVENT,
                [this] { dispatcher.Dispatch(Message::Connection::Establish); })
      .Register(bridge->Events, SmartfoxEvent::DISCONNECT_EVENT, this, &SmartfoxRealtimeApi::OnDisconnect)
      .Register(bridge->Events, SmartfoxEvent::EXTENSION_EVENT, this, &SmartfoxRealtimeApi::OnExtension)
      .Register(bridge->Events, SmartfoxEvent::JOIN_ROOM_EVENT,
                [this](const ValueDictionary& event) { OnRoom(Message::Room::Join, event); })
      .Register(bridge->Events, SmartfoxEvent::JOIN_ROOM_ERROR_EVENT,
                [this](const ValueDictionary& event) {
                  logger.Log([&] { return "joinError[" + ToText(event.Get("errorMessage")) + "]"; });
                  unanswered.Remove(Message::Room::Join);
                  Receive(Message::Room::JoinError, {{"error", event.Get("errorMessage")}});
                })
      .Register(bridge->Events, SmartfoxEvent::LEAVE_ROOM_EVENT,
                [this](const ValueDictionary& event) { OnRoom(Message::Room::Leave, event); })
      .AddAll();
  // Comes after AddAll, so an event raised within this call already finds its listener.
  bridge->Init(connectConfig);
}

void SmartfoxRealtimeApi::OnReady() {
  ready = true;
  logger.Log("Ready");
  dispatcher.Dispatch(Message::Connection::Ready);
}

void SmartfoxRealtimeApi::OnDisconnect() {
  // With the entries gone, timers that are still running find no matching number and refuse
  // nothing.
  unanswered.Clear();
  dispatcher.Dispatch(Message::Connection::Disconnect);
  listeners.RemoveAll();
}

void SmartfoxRealtimeApi::OnExtension(const ValueDictionary& event) {
  const auto* command = event.Get("cmd").If<std::string>();
  const auto* schema = command ? SchemaFascade.ResultFor(*command) : nullptr;
  if (!schema) return;
  const auto* parameters = event.Get("params").If<ValueDictionary>();
  ApiObject data;
  try {
    data = Smartfox::ObjectConverter::SFStoAPI(parameters ? *parameters : ValueDictionary(), *schema);
  } catch (const std::exception&) {
    // Without an open request this is a push, so it is reported as unreadable and the exception
    // goes on. For an awaited command the exception ends here, and the listeners get a refusal.
    if (!unanswered.ContainsKey(*command)) {
      Receive(Message::Connection::Unreadable, {{"message", *command}});
      throw;
    }
    logger.Error("The answer doesn't fit its schema, and counts as a refusal:", *command);
    return Refuse(*command, InternalServerError);
  }
  // Removed before delivery, because a listener may send the same command again at once, and a
  // later removal would delete the entry of that new request.
  unanswered.Remove(*command);
  logger.Log([&] { return "receive[" + *command + "]---\n" + Json::WriteForLog(data); });
  Receive(*command, data);
}

void SmartfoxRealtimeApi::Refuse(const std::string& command, int status) {
  // The scope of the request is copied, or a ScopedRealtimeApi wouldn't pass the refusal on. It
  // has to be read before the entry is removed. Like a real answer, the refusal keeps only the
  // keys that the result schema names.
  const ValueDictionary refusal{{"error", MessageFromCode(status)}, {"scope", unanswered[command].scope}};
  unanswered.Remove(command);
  Receive(command, Smartfox::ObjectConverter::SFStoAPI(refusal, *SchemaFascade.ResultFor(command)));
}

void SmartfoxRealtimeApi::RefuseLater(const std::string& answer, const Lifetime& wait,
                                      std::function<void()> refuse) {
  // The number ties the timer to one request. If a command is asked at 0 s as number 5, answered
  // at 12 s and asked again at 15 s as number 6, the timer at 20 s finds 6 instead of 5 and does
  // nothing; the one at 35 s decides.
  Timing->After(lifetime, AnswerLimit, [=, this, watch = wait.Watched(), number = unanswered[answer].number] {
    if (!watch.Alive() || unanswered.Get(answer).number != number) return;
    logger.Warn("The server doesn't answer:", answer);
    refuse();
  });
}

void SmartfoxRealtimeApi::OnRoom(const char* message, const ValueDictionary& event) {
  unanswered.Remove(message);
  const std::string& name = event.At("room").As<std::shared_ptr<RealtimeRoom>>()->name;
  logger.Log([&] { return (message == Message::Room::Join ? "join[" : "leave[") + name + "]"; });
  Receive(message, {{"name", name}});
}

void SmartfoxRealtimeApi::Send(const std::string& message, const ApiObject& data) {
  const auto* schema = SchemaFascade.RequestFor(message);
  if (!schema) return;
  logger.Log([&] { return "send[" + message + "]---\n" + Json::WriteForLog(data); });
  // The conversion may throw. The entry is made only afterwards, so a request that never went out
  // isn't awaited.
  bridge->Client().Send(message, Smartfox::ObjectConverter::APItoSFS(data, *schema));
  Request& request = unanswered[message];
  // Numbers start at 1, so 0 marks an entry that has just been made.
  if (request.number == 0) request.number = ++requests;
  request.scope = data.Get("scope");
}

void SmartfoxRealtimeApi::Ask(const std::string& message, const ApiObject& data, const Lifetime& wait) {
  // Send skips a command without a schema silently, and the timer would then refuse a request that
  // was never sent.
  SchemaFascade.Require(message);
  Send(message, data);
  RefuseLater(message, wait, [=, this] { Refuse(message, RequestTimeout); });
}

void SmartfoxRealtimeApi::Join(const std::string& roomName) {
  logger.Log([&] { return "requestJoin[" + roomName + "]"; });
  bridge->Client().JoinRoom(roomName);
  AwaitRoom(Message::Room::Join, Message::Room::JoinError);
}

void SmartfoxRealtimeApi::Leave(const std::string& roomName) {
  auto room = bridge->Client().FindRoom(roomName);
  if (!room) {
    // Without this, code that waits for the notice would wait for ever.
    logger.Warn("No room found for name:", roomName);
    // Reaches the listeners before this call returns, so a caller must subscribe before it asks to
    // leave.
    return Receive(Message::Room::Leave, {{"name", roomName}});
  }
  logger.Log([&] { return "requestLeave[" + roomName + "]"; });
  bridge->Client().LeaveRoom(*room);
  AwaitRoom(Message::Room::Leave, Message::Room::LeaveError);
}

void SmartfoxRealtimeApi::AwaitRoom(const char* answer, const char* refusal) {
  // Unlike Send, this takes a new number each time, so a repeated join or leave starts its wait
  // afresh and the earlier timer does nothing.
  unanswered[answer] = {++requests, {}};
  RefuseLater(answer, lifetime, [=, this] {
    unanswered.Remove(answer);
    Receive(refusal, {{"error", MessageFromCode(RequestTimeout)}});
  });
}

}  // namespace Qel::Remote
