/*
 * Runs a server for game clients on the local machine: it accepts connections, checks logins,
 * keeps rooms and hands commands to callbacks. A thread of its own accepts sockets and leaves them
 * in `newcomers`; `Step` takes them over in each frame, serves waiting messages and removes the
 * clients that are gone. Whatever goes out to a client passes through its queue, which keeps the
 * order even if an `Intervention` delays a message. A client has to complete the login before it
 * may join rooms or send commands. Dropping a client merely marks it, and the next sweep in `Step`
 * logs it out.
 */
#include "backend/realtime/RealtimeServer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "backend/Secrets.h"
#include "base/Log.h"
#include "engine/runtime/Runtime.h"

namespace Backend {

namespace {

// Error codes.
constexpr std::int16_t WrongLogin = 3;
constexpr std::int16_t WrongRoom = 9;

constexpr double LongestStep = 0.01;  // seconds in a frame

// How large a client's message may be once it is unpacked.
constexpr std::size_t LargestBeforeLogin = 8 * 1024, LargestAfterLogin = 128 * 1024;

// The reply to a failed login or join: `Refused(3, "unknown")` gives `ec` 3 and `ep` with the one
// text "unknown".
ValueDictionary Refused(std::int16_t number, const std::string& about) {
  return {{"ec", number}, {"ep", std::vector<std::string>{about}}};
}

// Returns a listening socket, or -1 if any step fails. Port 0 lets the system choose a free one.
int Bind(int port) {
  int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int yes = 1;
  // Lets a restarted server have its port again while old connections on it are still winding
  // down.
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  // The loopback address keeps the server out of reach of other machines.
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  if (bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 &&
      listen(socket, SOMAXCONN) == 0)
    return socket;
  close(socket);
  return -1;
}

}  // namespace

ConnectedClient::ConnectedClient(Runtime& runtime, Interventions& interventions, int id, int accepted)
    : runtime(runtime), interventions(interventions), id(id), socket(runtime, accepted) {}

// An intervention's error replaces all parameters but `scope`. Its `change` runs afterwards and
// sees what is left, including the error.
void ConnectedClient::Send(const std::string& command, ValueDictionary parameters) {
  const Intervention wanted = interventions.Take(command, name);
  if (!wanted.error.empty()) {
    parameters = parameters.FindAll([](const std::string& key, const Value&) { return key == "scope"; });
    parameters["error"] = wanted.error;
  }
  if (wanted.change) wanted.change(parameters);
  Post(WireMessage::Extension, {{"c", command}, {"r", -1}, {"p", std::move(parameters)}}, command, wanted);
}

// The request for a receipt waits in the same queue as the messages, so it goes out after those
// that were queued before. Receipts arrive in that order too, which is why `ServeNext` can match
// each with the first function in `onReceipts`. If the client is gone before that, the function
// isn't called.
void ConnectedClient::WhenSent(std::function<void()> then) {
  onReceipts.push_back(std::move(then));
  Queue({}, {}, [this] { socket.AskForReceipt(); });
}

void ConnectedClient::Post(WireMessage::Action action, const ValueDictionary& parameters,
                           const std::string& name, const Intervention& wanted) {
  // The message is packed when its turn comes, not now. So one that waits behind a delayed
  // handshake is packed with the settings which that handshake brings into force.
  Queue(name, wanted, [this, message = WireMessage{action, parameters}] { socket.Send(wire.Pack(message)); });
}

void ConnectedClient::Queue(const std::string& name, const Intervention& wanted, std::function<void()> send) {
  // The cut takes the place of the message in the queue, so what was queued earlier is still sent
  // first.
  if (wanted.cut) send = [this] { Drop(); };
  Outgoing& queued = outgoing.emplace_back(std::move(send), wanted.delay != 0);
  if (!queued.isHeld) return Flush();
  // A held entry blocks all later ones: if A is delayed and B isn't, B leaves right after A. The
  // function keeps a reference to the entry, so the container may not move its elements. `Flush`
  // never removes an entry that is still held.
  interventions.Later(name, wanted.delay, {lifetime, [this, &queued] {
                                             queued.isHeld = false;
                                             Flush();
                                           }});
}

void ConnectedClient::Flush() {
  for (; !gone && !outgoing.empty() && !outgoing.front().isHeld; outgoing.pop_front()) {
    try {
      outgoing.front().send();
    } catch (const std::exception& error) {
      Log::Exception(error);
      Drop();  // the client would wait for this message for ever
    }
  }
}

// Marks the client and asks for a frame, in which `Step` removes it. Removing it here would break
// the loops over `clients` from which this is called.
void ConnectedClient::Drop() {
  gone = true;
  runtime.Wake();
}

RealtimeServer::RealtimeServer(Runtime& runtime, Interventions& interventions)
    : runtime(runtime), interventions(interventions) {
  runtime.On(FrameStep::Routines, lifetime, [this] { Step(); });
}

RealtimeServer::~RealtimeServer() {
  // Without a listening socket there is no thread to join.
  if (listening < 0) return;
  // This has to be set first, as the thread checks it when `accept4` fails. The socket is closed
  // after the join, so the thread can't use a descriptor that the system has given to something
  // else.
  closing = true;
  shutdown(listening, SHUT_RDWR);  // wakes the thread
  listener.join();
  close(listening);
}

// Returns the port in use. If the wanted one is taken, the system picks another, and only
// `getsockname` tells which. The thread starts last, because it reads `listening`.
int RealtimeServer::Listen(int port) {
  listening = Bind(port);
  if (listening < 0) listening = Bind(0);
  if (listening < 0) throw std::runtime_error("The server finds no free port.");
  sockaddr_in address{};
  socklen_t size = sizeof address;
  getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
  listener = std::thread([this] { Accept(); });
  return ntohs(address.sin_port);
}

void RealtimeServer::Step() {
  {
    // The lock covers just the handover. The accepting thread doesn't touch `clients`, so the rest
    // of the frame needs no lock.
    std::lock_guard lock(mutex);
    std::move(newcomers.begin(), newcomers.end(), std::back_inserter(clients));
    newcomers.clear();
  }
  // Clients take turns, one request each. Web requests and timers wait for the next frame, so this stops after
  // `LongestStep` even if more requests have arrived.
  const double enough = runtime.clock.RealTime() + LongestStep;
  bool isBusy = true;
  while (isBusy && runtime.clock.RealTime() < enough) {
    isBusy = false;
    // With `||` instead of `|=`, the first busy client would keep the others from their turn.
    for (const auto& client : clients) isBusy |= ServeNext(*client);
  }
  // Still busy here means that time ran out while requests were coming in, so another frame has to
  // follow soon.
  if (isBusy) runtime.Wake();
  // Clients are erased after the rounds, when no loop over them is running. The index stays where
  // it is after an erasure, because the next client has moved to it.
  for (std::size_t i = 0; i < clients.size();) {
    if (!clients[i]->gone) {
      ++i;
      continue;
    }
    LogOut(*clients[i]);
    clients.erase(clients.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

// Handles at most one arrival and tells whether there was one. A client that is gone isn't served
// any more, even if it has sent more.
bool RealtimeServer::ServeNext(ConnectedClient& client) {
  const auto arrival = client.gone ? std::nullopt : client.socket.Take();
  if (!arrival) return false;
  if (arrival->kind == FrameSocket::Arrival::Closed) {
    client.gone = true;
  } else if (arrival->kind == FrameSocket::Arrival::Receipt) {
    // The function is removed after its call, so it isn't destroyed while it runs.
    Guarded(client.onReceipts.front());
    client.onReceipts.pop_front();
  } else {
    Receive(client, arrival->text);
  }
  return true;
}

// On a thread of its own, because a client's first message has to arrive before the next frame.
void RealtimeServer::Accept() {
  while (!closing) {
    const int accepted = accept4(listening, nullptr, nullptr, SOCK_CLOEXEC);
    if (accepted < 0) {
      // Whatever the process has run out of, such as file descriptors, may be available again soon.
      if (!closing) std::this_thread::sleep_for(std::chrono::milliseconds(20));
      continue;
    }
    try {
      // `Step` takes the same lock when it empties `newcomers`.
      std::lock_guard lock(mutex);
      newcomers.emplace_back(new ConnectedClient(runtime, interventions, ++lastClient, accepted));
    } catch (const std::exception& error) {
      // The text is copied because the exception is gone by the time the posted function runs.
      runtime.Post([text = std::string(error.what())] { Log::Warning("A client was turned away: " + text); });
    }
  }
}

void RealtimeServer::Receive(ConnectedClient& client, const std::string& frame) {
  try {
    // Set again for each frame, since a login or logout may have come between: 8192 bytes without
    // a name, 131072 with one.
    client.wire.largestUnpacked = client.name.empty() ? LargestBeforeLogin : LargestAfterLogin;
    auto [action, parameters] = client.wire.Unpack(frame);
    // Handshake, login and ping come before the check of the name because they are allowed without
    // a login. A request to leave a room that the client isn't in is ignored, and so is an unknown
    // action. An exception costs this client its connection but doesn't stop the server.
    if (action == WireMessage::Handshake) return OnHandshake(client);
    if (action == WireMessage::Login) return OnLogin(client, parameters);
    if (action == WireMessage::Ping) return client.Post(action, {});
    if (client.name.empty()) return client.Drop();  // everything else needs a login
    if (action == WireMessage::JoinRoom) return OnJoin(client, parameters);
    if (action == WireMessage::Extension) return OnCommand(client, parameters);
    if (action == WireMessage::LeaveRoom && client.room && parameters.Get("r") == Value(client.room->id))
      Leave(client);
  } catch (const WireError& error) {
    Log::Warning(std::string("A client was dropped: ") + error.what());
    client.Drop();
  } catch (const std::exception& error) {
    Log::Exception(error);
    client.Drop();
  }
}

void RealtimeServer::OnHandshake(ConnectedClient& client) {
  // `OnLogin` checks the password's proof against this token, and `Encrypt` finds the client by
  // it. A new handshake replaces it.
  client.sessionToken = RandomText(32);
  client.Queue("handshake", interventions.Take("handshake"), [this, &client] {
    client.socket.Send(
        client.wire.Pack({WireMessage::Handshake,
                          {{"tk", client.sessionToken}, {"ct", compressFrom}, {"ms", largestMessage}}}));
    // These limits change after the handshake is packed, so it still goes out under the old ones
    // and the next message is the first under the new. That is why this uses `Queue` and not
    // `Post`.
    client.wire.compressFrom = static_cast<std::size_t>(compressFrom);
    client.wire.largestMessage = static_cast<std::size_t>(largestMessage);
    client.socket.SetLargestFrame(client.wire.largestMessage);
  });
}

void RealtimeServer::OnLogin(ConnectedClient& client, const ValueDictionary& parameters) {
  const auto* name = parameters.Get("un").If<std::string>();
  const auto* proof = parameters.Get("pw").If<std::string>();
  const Intervention wanted = interventions.Take("login", name ? *name : "");
  const auto password = name ? passwordOf(*name) : std::nullopt;
  // A missing name or proof, an unknown name and a wrong proof all end in the same refusal,
  // "unknown". The connection stays open, so the client may try again.
  const bool welcome = proof && password && *proof == Wire::PasswordProof(client.sessionToken, *password);
  if (!welcome || !wanted.error.empty()) {
    const auto refusal = Refused(WrongLogin, wanted.error.empty() ? "unknown" : wanted.error);
    return client.Post(WireMessage::Login, refusal, "login", wanted);
  }

  // The old state has to go before the name is set: first the client's own earlier login, then
  // another connection with the wanted name. That one is logged out at once and not in the next
  // sweep, so `onGone` for it comes before `onLogin` for this one.
  LogOut(client);
  if (ConnectedClient* earlier = Find(*name)) {
    onReplaced(*name);
    earlier->Drop();
  }
  // Also finds a connection that is already gone but not yet swept, which `Find` skips.
  LogOut(*name);
  client.name = *name;
  ValueList known;
  for (const WireRoom& room : rooms) known.Add(room.ToValue());
  client.Post(WireMessage::Login,
              {{"id", client.id},
               {"un", *name},
               {"zn", parameters.Get("zn")},
               {"rl", known},
               {"p", ValueDictionary()}},
              "login", wanted);
  const auto* given = parameters.Get("p").If<ValueDictionary>();
  // Called after the reply is queued, so whatever the callback sends reaches the client after the
  // answer to its login.
  onLogin(*name, given ? *given : ValueDictionary());
}

void RealtimeServer::LogOut(const std::string& name) {
  for (const auto& client : clients)
    if (client->name == name) LogOut(*client);
}

void RealtimeServer::LogOut(ConnectedClient& client) {
  if (client.name.empty()) return;
  // Clearing the name first makes a second call do nothing, so `onGone` is told once for each
  // login. The room is cleared before `Say`, so the client isn't sent the news of its own
  // departure.
  const std::string name = std::exchange(client.name, {});
  if (const auto room = std::exchange(client.room, {})) {
    Say(room->id, WireMessage::UserGone, {{"u", client.id}});
    onLeft(name, room->name);
  }
  onGone(name);
}

void RealtimeServer::OnCommand(ConnectedClient& client, const ValueDictionary& call) {
  // A call without a command's name is ignored; one without parameters gets an empty dictionary.
  const auto* command = call.Get("c").If<std::string>();
  const auto* parameters = call.Get("p").If<ValueDictionary>();
  if (command) onCommand(client.name, *command, parameters ? *parameters : ValueDictionary());
}

void RealtimeServer::OnJoin(ConnectedClient& client, const ValueDictionary& parameters) {
  const Intervention wanted = interventions.Take("room", client.name);
  const std::string name = parameters.Get("n").TextOr("");
  // An intervention's error takes precedence, and then `refusalToJoin` isn't asked.
  const std::string refusal = wanted.error.empty() ? refusalToJoin(client.name, name) : wanted.error;
  const bool isThere = client.room && client.room->name == name;
  if (refusal.empty() && !isThere) Leave(client);
  const WireRoom* room = FindRoom(name);  // leaving the old room may have closed this one
  if (!room || !refusal.empty())
    return client.Post(WireMessage::JoinRoom, Refused(WrongRoom, refusal.empty() ? "unknown" : refusal),
                       "room", wanted);

  // The others are told before `client.room` is set, so the newcomer gets no message about itself.
  // Joining the same room again announces nothing.
  if (!isThere)
    Say(room->id, WireMessage::UserEnteredRoom,
        {{"r", room->id}, {"u", WireUser{client.id, client.name}.ToValue()}});
  client.room = *room;
  // The client is in the room by now, so the list contains it as well.
  ValueList users;
  for (const auto& other : clients) {
    if (other->room && other->room->id == room->id) users.Add(WireUser{other->id, other->name}.ToValue());
  }
  client.Post(WireMessage::JoinRoom, {{"r", room->ToValue()}, {"ul", users}}, "room", wanted);
  onJoined(client.name, name);
}

void RealtimeServer::Leave(ConnectedClient& client) {
  if (!client.room) return;
  // A copy, because the reset destroys the original and `onLeft` still needs the name. Here the
  // client is told too, as `Say` comes before the reset, unlike in `LogOut`.
  const WireRoom room = *client.room;
  Say(room.id, WireMessage::UserLeftRoom, {{"u", client.id}, {"r", room.id}});
  client.room.reset();
  onLeft(client.name, room.name);
}

void RealtimeServer::Say(std::int32_t room, WireMessage::Action action, const ValueDictionary& parameters) {
  for (const auto& client : clients) {
    if (client->room && client->room->id == room) client->Post(action, parameters);
  }
}

const WireRoom* RealtimeServer::FindRoom(const std::string& name) const {
  const auto found = std::ranges::find(rooms, name, &WireRoom::name);
  return found == rooms.end() ? nullptr : &*found;
}

// An existing name is left as it is. A room that is removed and added again gets a new id.
void RealtimeServer::AddRoom(const std::string& name) {
  if (!FindRoom(name)) rooms.push_back({++lastRoom, name});
}

void RealtimeServer::RemoveRoom(const std::string& name) {
  // Everybody leaves while the room is still listed, so the clients and `onLeft` hear of it before
  // it disappears.
  for (const auto& client : clients)
    if (client->room && client->room->name == name) Leave(*client);
  std::erase_if(rooms, [&](const WireRoom& room) { return room.name == name; });
}

std::vector<std::string> RealtimeServer::NamesIn(const std::string& room) const {
  std::vector<std::string> names;
  for (const auto& client : clients)
    if (client->room && client->room->name == room) names.push_back(client->name);
  return names;
}

// The pointer is good until `Step` removes the client. An empty name would match a client without
// a login. Clients that are gone are skipped here, while `NamesIn` still lists them until they are
// swept.
ConnectedClient* RealtimeServer::Find(const std::string& name) const {
  for (const auto& client : clients) {
    if (!client->gone && client->name == name) return client.get();
  }
  return nullptr;
}

void RealtimeServer::DropAll() {
  for (const auto& client : clients) client->Drop();
}

// Returns the new secret of 32 random bytes, or none if no client has the token. Clients before
// their handshake have an empty token and are passed over. Messages still waiting in the queue are
// packed later and so fall under the encryption as well.
std::optional<std::string> RealtimeServer::Encrypt(const std::string& sessionToken) {
  for (const auto& client : clients) {
    if (client->sessionToken.empty() || client->sessionToken != sessionToken) continue;
    std::string secret = RandomBytes(32);
    client->wire.Encrypt(secret);
    return secret;
  }
  return {};
}

}  // namespace Backend
