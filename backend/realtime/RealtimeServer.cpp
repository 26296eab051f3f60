#include "backend/realtime/RealtimeServer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "backend/Interventions.h"
#include "backend/Secrets.h"
#include "base/Log.h"
#include "engine/runtime/Runtime.h"

namespace {

// Numbers of refusals.
constexpr std::int16_t WrongLogin = 3;
constexpr std::int16_t WrongRoom = 9;

ValueDictionary Refused(std::int16_t number, const std::string& about) {
  return {{"ec", number}, {"ep", std::vector<std::string>{about}}};
}

int Bind(int port) {
  int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  int yes = 1;
  setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  if (bind(socket, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0 && listen(socket, 64) == 0)
    return socket;
  close(socket);
  return -1;
}

}  // namespace

void RealtimeGuest::Send(const std::string& command, const ValueDictionary& parameters) {
  Post(WireMessage::Extension, {{"c", command}, {"r", -1}, {"p", parameters}});
}

void RealtimeGuest::Post(WireMessage::Action action, const ValueDictionary& parameters) {
  if (!gone) socket.Send(wire.Pack({action, parameters}));
}

bool RealtimeGuest::IsIn(std::int32_t room) const {
  return std::find(rooms.begin(), rooms.end(), room) != rooms.end();
}

void RealtimeGuest::Drop() { gone = true; }

RealtimeServer::RealtimeServer(Runtime& runtime, Interventions& interventions)
    : runtime(runtime), interventions(interventions) {
  runtime.On(FrameStep::Routines, [this, alive = lifetime.Watched()] {
    if (alive.Alive()) Step();
  });
}

RealtimeServer::~RealtimeServer() {
  if (listening < 0) return;
  shutdown(listening, SHUT_RDWR);  // wakes the thread
  listener.join();
  close(listening);
}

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

void RealtimeServer::On(const std::string& command, Command handler) {
  commands[command] = std::move(handler);
}

void RealtimeServer::Step() {
  {
    std::lock_guard lock(mutex);
    std::move(newcomers.begin(), newcomers.end(), std::back_inserter(guests));
    newcomers.clear();
  }
  for (std::size_t i = 0; i < guests.size(); ++i) {
    RealtimeGuest& guest = *guests[i];
    while (!guest.gone) {
      auto arrival = guest.socket.Take();
      if (!arrival) break;
      if (arrival->kind == FrameSocket::Arrival::Closed) {
        guest.gone = true;
      } else {
        Receive(guest, arrival->text);
      }
    }
  }
  for (std::size_t i = 0; i < guests.size();) {
    if (!guests[i]->gone) {
      ++i;
      continue;
    }
    auto gone = std::move(guests[i]);
    guests.erase(guests.begin() + static_cast<std::ptrdiff_t>(i));
    for (auto room : gone->rooms) Say(room, WireMessage::UserGone, {{"u", gone->id}});
  }
}

// On a thread of its own, because a client's first message has to arrive before the next frame.
void RealtimeServer::Accept() {
  while (true) {
    int accepted = accept4(listening, nullptr, nullptr, SOCK_CLOEXEC);
    if (accepted < 0 && (errno == ECONNABORTED || errno == EINTR)) continue;
    if (accepted < 0) return;
    std::lock_guard lock(mutex);
    newcomers.push_back(std::unique_ptr<RealtimeGuest>(new RealtimeGuest(runtime, ++lastGuest, accepted)));
  }
}

void RealtimeServer::Receive(RealtimeGuest& guest, const std::string& frame) {
  try {
    auto [action, parameters] = guest.wire.Unpack(frame);
    if (action == WireMessage::Handshake) return OnHandshake(guest);
    if (action == WireMessage::Login) return OnLogin(guest, parameters);
    if (action == WireMessage::Ping) return guest.Post(action, {});
    if (guest.name.empty()) return guest.Drop();  // everything else needs a login
    if (action == WireMessage::JoinRoom) return OnJoin(guest, parameters);
    if (action == WireMessage::LeaveRoom) return Leave(guest, parameters.Get("r").If<int>().value_or(-1));
    if (action == WireMessage::Extension) return OnCommand(guest, parameters);
  } catch (const WireError& error) {
    Log::Warning(std::string("A client was dropped: ") + error.what());
    guest.Drop();
  } catch (const std::exception& error) {
    Log::Exception(error);
  }
}

void RealtimeServer::Answer(RealtimeGuest& guest, const std::string& name, const Intervention& wanted,
                            std::function<void()> send) {
  if (wanted.cut) return guest.Drop();
  if (wanted.delay == 0) return send();
  interventions.Later(name, wanted.delay, [alive = guest.lifetime.Watched(), send = std::move(send)] {
    if (alive.Alive()) send();
  });
}

void RealtimeServer::OnHandshake(RealtimeGuest& guest) {
  guest.sessionToken = RandomText(32);
  Answer(guest, "handshake", interventions.Take("handshake"), [this, &guest] {
    guest.Post(WireMessage::Handshake,
               {{"tk", guest.sessionToken}, {"ct", compressFrom}, {"ms", largestMessage}});
    guest.wire.compressFrom = static_cast<std::size_t>(compressFrom);
    guest.wire.largestMessage = static_cast<std::size_t>(largestMessage);
    guest.socket.SetLargestFrame(guest.wire.largestMessage);
  });
}

void RealtimeServer::OnLogin(RealtimeGuest& guest, const ValueDictionary& parameters) {
  Intervention wanted = interventions.Take("login");
  const auto* name = parameters.Get("un").If<std::string>();
  const auto* proof = parameters.Get("pw").If<std::string>();
  auto password = name && passwordOf ? passwordOf(*name) : std::nullopt;
  bool welcome =
      proof && password && !name->empty() && *proof == Wire::PasswordProof(guest.sessionToken, *password);
  if (!welcome || !wanted.error.empty()) {
    auto refusal = Refused(WrongLogin, wanted.error.empty() ? "unknown" : wanted.error);
    return Answer(guest, "login", wanted, [&guest, refusal] { guest.Post(WireMessage::Login, refusal); });
  }

  if (RealtimeGuest* earlier = Find(*name)) earlier->Drop();
  guest.name = *name;
  if (const auto* given = parameters.Get("p").If<ValueDictionary>()) guest.loginParameters = *given;
  ValueList known;
  for (const WireRoom& room : rooms) known.Add(room.ToValue());
  ValueDictionary answer{
      {"id", guest.id}, {"un", *name}, {"zn", parameters.Get("zn")}, {"rl", known}, {"p", ValueDictionary()}};
  Answer(guest, "login", wanted, [this, &guest, answer] {
    guest.Post(WireMessage::Login, answer);
    if (onLogin) onLogin(guest);
  });
}

void RealtimeServer::OnCommand(RealtimeGuest& guest, const ValueDictionary& call) {
  const auto* command = call.Get("c").If<std::string>();
  if (!command) return;
  const Command* handler = commands.Find(*command);
  if (!handler) return Log::Info("No handler for the command " + *command);

  Intervention wanted = interventions.Take(*command);
  const auto* parameters = call.Get("p").If<ValueDictionary>();
  auto answer = wanted.error.empty() ? (*handler)(guest, parameters ? *parameters : ValueDictionary())
                                     : ValueDictionary{{"error", wanted.error}};
  if (!answer) return;
  if (wanted.change) wanted.change(*answer);
  Answer(guest, *command, wanted,
         [&guest, command = *command, answer = *answer] { guest.Send(command, answer); });
}

void RealtimeServer::OnJoin(RealtimeGuest& guest, const ValueDictionary& parameters) {
  Intervention wanted = interventions.Take("room");
  const auto* name = parameters.Get("n").If<std::string>();
  const WireRoom* room = name ? FindRoom(*name) : nullptr;
  if (!room || !wanted.error.empty()) {
    auto refusal = Refused(WrongRoom, wanted.error.empty() ? "unknown" : wanted.error);
    return Answer(guest, "room", wanted, [&guest, refusal] { guest.Post(WireMessage::JoinRoom, refusal); });
  }

  if (!guest.rooms.empty()) Leave(guest, guest.rooms.back());
  guest.rooms.push_back(room->id);
  ValueList users;
  for (const auto& other : guests) {
    if (other->IsIn(room->id)) users.Add(WireUser{other->id, other->name}.ToValue());
  }
  Say(room->id, WireMessage::UserEnteredRoom,
      {{"r", room->id}, {"u", WireUser{guest.id, guest.name}.ToValue()}}, &guest);
  Answer(guest, "room", wanted, [&guest, answer = ValueDictionary{{"r", room->ToValue()}, {"ul", users}}] {
    guest.Post(WireMessage::JoinRoom, answer);
  });
}

void RealtimeServer::Leave(RealtimeGuest& guest, std::int32_t room) {
  if (!guest.IsIn(room)) return;
  Say(room, WireMessage::UserLeftRoom, {{"u", guest.id}, {"r", room}});
  std::erase(guest.rooms, room);
}

void RealtimeServer::Say(std::int32_t room, WireMessage::Action action, const ValueDictionary& parameters,
                         const RealtimeGuest* except) {
  for (const auto& guest : guests) {
    if (guest->IsIn(room) && guest.get() != except) guest->Post(action, parameters);
  }
}

const WireRoom* RealtimeServer::FindRoom(const std::string& name) const {
  auto found =
      std::find_if(rooms.begin(), rooms.end(), [&](const WireRoom& room) { return room.name == name; });
  return found == rooms.end() ? nullptr : &*found;
}

void RealtimeServer::AddRoom(const std::string& name) {
  if (!FindRoom(name)) rooms.push_back({++lastRoom, name});
}

void RealtimeServer::RemoveRoom(const std::string& name) {
  const WireRoom* room = FindRoom(name);
  if (!room) return;
  const std::int32_t id = room->id;
  for (const auto& guest : guests) Leave(*guest, id);
  std::erase_if(rooms, [id](const WireRoom& entry) { return entry.id == id; });
}

void RealtimeServer::SendToRoom(const std::string& name, const std::string& command,
                                const ValueDictionary& parameters) {
  if (const WireRoom* room = FindRoom(name)) {
    Say(room->id, WireMessage::Extension, {{"c", command}, {"r", room->id}, {"p", parameters}});
  }
}

RealtimeGuest* RealtimeServer::Find(const std::string& name) const {
  for (const auto& guest : guests) {
    if (!guest->gone && guest->name == name) return guest.get();
  }
  return nullptr;
}

void RealtimeServer::DropAll() {
  for (const auto& guest : guests) guest->Drop();
}

std::optional<std::string> RealtimeServer::Encrypt(const std::string& sessionToken) {
  for (const auto& guest : guests) {
    if (guest->sessionToken.empty() || guest->sessionToken != sessionToken) continue;
    std::string secret = RandomBytes(32);
    guest->wire.Encrypt(secret);
    return secret;
  }
  return {};
}
