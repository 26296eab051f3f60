/*
 * Keeps one connection to the game server as a state machine. `Open` packs the handshake and gives
 * it to a new link, either a direct socket or the tunnel; `ProcessEvents` takes the frames that
 * come back, `Receive` unpacks them, and the handlers change the state and queue events.
 * Subscribers hear of everything through that queue, never from inside the call that caused it.
 * `InitCrypto` and `Login` both demand the state that a successful handshake leaves, so a caller
 * waits for the outcome of one step before it starts the next.
 */
#include "engine/realtime/RealtimeClient.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/net/Base64.h"
#include "engine/net/WebRequests.h"
#include "engine/realtime/FrameSocket.h"
#include "engine/realtime/HttpTunnel.h"
#include "engine/runtime/Runtime.h"

namespace {

// Shorter than the pause between two tries of the app.
constexpr double AttemptLimit = 4.5;

// A refusal holds a number, and texts that it is about.
std::string Refusal(const ValueDictionary& answer) {
  std::string text = "Error " + answer.Get("ec").ToString();
  if (auto details = answer.Get("ep").If<std::vector<std::string>>()) {
    // The address tells the first text from the others: code 2 with the texts a and b gives "Error
    // 2: a, b".
    for (const auto& detail : *details) text += (&detail == details->data() ? ": " : ", ") + detail;
  }
  return text;
}

}  // namespace

RealtimeClient::RealtimeClient(Runtime& runtime, bool debug) : runtime(runtime), debug(debug) {}

RealtimeClient::~RealtimeClient() { Disconnect(); }

// Alternates between emptying the queue and taking a single arrival, so the events of one frame
// reach the subscribers before the next frame is unpacked. The link is looked at anew in each
// round, because a subscriber or `Close` may have removed or replaced it.
void RealtimeClient::ProcessEvents() {
  CheckTime();
  while (DispatchQueued()) {
    auto arrival = link ? link->Take() : std::nullopt;
    if (!arrival) return;
    if (arrival->kind == FrameSocket::Arrival::Closed) {
      Close(arrival->text);
      continue;
    }
    try {
      Receive(arrival->text);
    } catch (const WireError& error) {
      Tell(Error, error.what());
      Close(error.what());
    }
  }
}

// An event leaves the queue before it is dispatched, because a subscriber may call `Disconnect`,
// which clears the queue, or may destroy this client. In the second case no member may be touched
// again, so the watch is asked before the loop returns to the queue. Events that subscribers cause
// go out in the same run.
bool RealtimeClient::DispatchQueued() {
  auto alive = lifetime.Watched();
  while (!queue.empty()) {
    auto [event, parameters] = std::move(queue.front());
    queue.pop_front();
    try {
      events.Dispatch(event, parameters);
    } catch (const std::exception& error) {
      Log::Exception(error);
    }
    if (!alive.Alive()) return false;
  }
  return true;
}

void RealtimeClient::CheckTime() {
  if (runtime.clock.UnscaledTime() - stateBegan < AttemptLimit) return;
  if (state == State::Connecting) Close("The server doesn't answer.");
  if (state == State::Encrypting) FinishCrypto("The server doesn't answer.");
}

void RealtimeClient::Connect(const RealtimeSettings& wanted) {
  if (state == State::Connected) return RaiseOutcome(RealtimeEvent::Connection, "");
  if (state != State::Idle) return Tell(Info, "Already connecting or connected.");
  settings = wanted;
  Open(false);
}

void RealtimeClient::Open(bool throughTunnel) {
  // Drops the key, the compression threshold and the limits of an earlier connection, so that the
  // handshake goes out plain.
  wire = {};
  rooms.clear();
  state = State::Connecting;
  stateBegan = runtime.clock.UnscaledTime();
  isTunnelled = throughTunnel;
  std::string first = wire.Pack({WireMessage::Handshake, {{"api", "1.7.0"}, {"cl", "Linux"}}});
  if (isTunnelled) {
    link = std::make_unique<HttpTunnel>(runtime, WebAddress(settings.tunnelSecure) + "BlueBox.do",
                                        settings.certificateHandler, std::move(first));
  } else {
    link = std::make_unique<FrameSocket>(runtime, settings.host, settings.port, std::move(first));
  }
}

std::string RealtimeClient::WebAddress(bool secure) const {
  return (secure ? "https://" : "http://") + settings.host + ":" +
         std::to_string(secure ? settings.httpsPort : settings.httpPort) + "/BlueBox/";
}

// Ending the lifetime of the key request matters as much as dropping the link, since its callback
// holds `this`.
void RealtimeClient::Disconnect() {
  queue.clear();
  cryptoRequest.reset();
  link.reset();
  state = State::Idle;
}

// The connection is gone, or an attempt has failed.
void RealtimeClient::Close(const std::string& reason) {
  // Must be read before the state is reset, as it tells a lost connection from a failed attempt.
  // `isTunnelled` keeps a failed tunnel from starting another one.
  bool stood = state != State::Connecting;
  cryptoRequest.reset();
  link.reset();
  state = State::Idle;
  if (stood) {
    Tell(Info, "The connection has ended. " + reason);
    Raise(RealtimeEvent::ConnectionLost);
  } else if (settings.tunnelActive && !isTunnelled) {
    Tell(Info, "There is no direct connection. " + reason);
    Open(true);
  } else {
    RaiseOutcome(RealtimeEvent::Connection, reason);
  }
}

void RealtimeClient::Receive(const std::string& frame) {
  WireMessage message = wire.Unpack(frame);
  const ValueDictionary& parameters = message.parameters;
  if (debug) Tell(Debug, "Received action " + std::to_string(message.action));
  switch (message.action) {
    case WireMessage::Handshake:
      return OnHandshake(parameters);
    case WireMessage::Login:
      return OnLogin(parameters);
    case WireMessage::JoinRoom:
      return OnJoin(parameters);
    case WireMessage::UserLeftRoom:
      return OnUserLeft(parameters);
    case WireMessage::Disconnected:
      return Close("The server has ended it.");
    case WireMessage::Extension:
      return Raise(RealtimeEvent::ExtensionResponse,
                   {{"cmd", parameters.Get("c")}, {"params", parameters.Get("p")}});
    default:
      return;  // about other users
  }
}

void RealtimeClient::OnHandshake(const ValueDictionary& answer) {
  // A repeated answer must not change the limits or report the connection twice.
  if (state != State::Connecting) return;
  auto token = answer.Get("tk").If<std::string>();
  if (!token) {
    // Otherwise `Close` would go on to the tunnel. Only the copy of the settings changes, and the
    // next attempt overwrites it.
    settings.tunnelActive = false;  // the server has been reached
    return Close(Refusal(answer));
  }
  sessionToken = *token;
  // A missing `ct` becomes -1 and leaves compression off, while 0 is a valid threshold that
  // compresses every message. For `ms`, 0 or less keeps the default.
  if (int from = answer.Get("ct").If<int>().value_or(-1); from >= 0)
    wire.compressFrom = static_cast<std::size_t>(from);
  if (int most = answer.Get("ms").If<int>().value_or(0); most > 0)
    wire.largestMessage = static_cast<std::size_t>(most);
  link->SetLargestFrame(wire.largestMessage);
  state = State::Connected;
  RaiseOutcome(RealtimeEvent::Connection, "");
}

void RealtimeClient::InitCrypto() {
  if (state != State::Connected)
    return Tell(Warn, "Encryption needs a connection that nobody has logged in to.");
  if (wire.IsEncrypted()) return RaiseOutcome(RealtimeEvent::CryptoInit, "");
  // Leaving `Connected` holds back a login until the key has come or failed.
  state = State::Encrypting;
  stateBegan = runtime.clock.UnscaledTime();
  // The key is fetched over HTTPS even where the frames go through a socket or a plain tunnel.
  auto request = WebRequest::Form(WebAddress(true) + "CryptoManager", {{"SessToken", sessionToken}});
  request.certificateHandler = settings.certificateHandler;
  cryptoRequest = std::make_unique<Lifetime>();
  runtime.System<WebRequests>().Send(std::move(request), *cryptoRequest,
                                     [this](const WebAnswer& answer) { OnCryptoAnswer(answer); });
}

void RealtimeClient::OnCryptoAnswer(const WebAnswer& answer) {
  if (answer.outcome != WebAnswer::Outcome::Done) return FinishCrypto(answer.error);
  try {
    wire.Encrypt(FromBase64(answer.body));
    FinishCrypto("");
  } catch (const WireError& error) {
    FinishCrypto(error.what());
  }
}

// Also ends a request that has run out of time. The outcome is queued before the request is
// dropped, because `error` may refer to a text in its answer. A failure leads back to `Connected`
// too, so `InitCrypto` can be called again.
void RealtimeClient::FinishCrypto(const std::string& error) {
  state = State::Connected;
  RaiseOutcome(RealtimeEvent::CryptoInit, error);
  cryptoRequest.reset();
}

void RealtimeClient::Login(const std::string& user, const std::string& password, const std::string& zone,
                           const ValueDictionary& parameters) {
  if (state != State::Connected)
    return Tell(Warn, "A login needs a connection that nobody has logged in to.");
  state = State::LoggingIn;
  Post(WireMessage::Login,
       {{"zn", zone}, {"un", user}, {"pw", Wire::PasswordProof(sessionToken, password)}, {"p", parameters}});
}

void RealtimeClient::OnLogin(const ValueDictionary& answer) {
  if (state != State::LoggingIn) return;
  if (answer.Has("ec")) {
    // The connection outlives a refused login, and another one can be tried on it.
    state = State::Connected;
    return Raise(RealtimeEvent::LoginError, {{"errorMessage", Refusal(answer)}});
  }
  state = State::LoggedIn;
  ownUser = answer.Get("id").If<int>().value_or(-1);
  Raise(RealtimeEvent::Login);
}

void RealtimeClient::Send(const std::string& command, const ValueDictionary& parameters) {
  Post(WireMessage::Extension, {{"c", command}, {"r", -1}, {"p", parameters}});
}

void RealtimeClient::JoinRoom(const std::string& name) { Post(WireMessage::JoinRoom, {{"n", name}}); }

void RealtimeClient::LeaveRoom(const RealtimeRoom& room) { Post(WireMessage::LeaveRoom, {{"r", room.id}}); }

void RealtimeClient::OnJoin(const ValueDictionary& answer) {
  if (answer.Has("ec")) return Raise(RealtimeEvent::RoomJoinError, {{"errorMessage", Refusal(answer)}});
  WireRoom joined = WireRoom::From(answer.Get("r"));
  auto room = std::make_shared<RealtimeRoom>();
  room->id = joined.id;
  room->name = joined.name;
  // Joining a known room again replaces its entry, so an id stands in the list once.
  std::erase_if(rooms, [&](const auto& known) { return known->id == room->id; });
  rooms.push_back(room);
  Raise(RealtimeEvent::RoomJoin, {{"room", room}});
}

// A notice without a room id matches nothing, since an empty optional equals no number. The list
// changes only when the user who left is this client.
void RealtimeClient::OnUserLeft(const ValueDictionary& notice) {
  auto left = std::find_if(rooms.begin(), rooms.end(),
                           [id = notice.Get("r").If<int>()](const auto& room) { return room->id == id; });
  if (left == rooms.end()) return;
  auto user = std::make_shared<RealtimeUser>();
  user->isMe = notice.Get("u") == Value(ownUser);
  // The event has its own copy of the room, independent of the entry erased below.
  Raise(RealtimeEvent::UserExitRoom, {{"user", user}, {"room", std::make_shared<RealtimeRoom>(**left)}});
  if (user->isMe) rooms.erase(left);
}

std::shared_ptr<const RealtimeRoom> RealtimeClient::FindRoom(const std::string& name) const {
  for (const auto& room : rooms) {
    if (room->name == name) return room;
  }
  return nullptr;
}

std::string RealtimeClient::ConnectionMode() const {
  return state == State::Idle || state == State::Connecting ? "" : isTunnelled ? "http" : "socket";
}

// In the two refused states there is either no link or no answer yet to the handshake, which sets
// the limits for `Pack`. Parameters that can't be packed throw `WireError` to the caller.
void RealtimeClient::Post(WireMessage::Action action, ValueDictionary parameters) {
  if (state == State::Idle || state == State::Connecting)
    return Tell(Warn, "Nothing is sent without a connection.");
  link->Send(wire.Pack({action, std::move(parameters)}));
}

void RealtimeClient::Raise(RealtimeEvent event, ValueDictionary parameters) {
  queue.emplace_back(event, std::move(parameters));
}

// An empty text means success, so a failure has to bring a reason.
void RealtimeClient::RaiseOutcome(RealtimeEvent event, const std::string& error) {
  if (error.empty()) return Raise(event, {{"success", true}});
  Raise(event, {{"success", false}, {"errorMessage", error}});
}

// With the default level of 200, `Debug` messages at 100 are dropped before they reach the queue.
void RealtimeClient::Tell(LogLevel level, const std::string& message) {
  if (level >= logLevel) Raise(RealtimeEvent::LogMessage, {{"message", message}});
}
