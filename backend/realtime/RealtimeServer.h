#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "backend/Interventions.h"
#include "base/Lifetime.h"
#include "base/Value.h"
#include "engine/realtime/FrameSocket.h"
#include "engine/realtime/Wire.h"

namespace Backend {

// Somebody at the other end of a connection. He has a name once he has logged in.
class RealtimeGuest {
 public:
  // A push, or the answer to a command: the client doesn't tell them apart.
  void Send(const std::string& command, ValueDictionary parameters = {});
  // Once all that was sent so far has left this process; never, when the connection ends before that.
  void WhenSent(std::function<void()> then);
  void Drop();  // ends the connection without a word

 private:
  friend class RealtimeServer;
  struct Outgoing {
    std::function<void()> send;
    bool isHeld;
  };

  RealtimeGuest(Runtime& runtime, Interventions& interventions, int id, int accepted);
  void Post(WireMessage::Action action, const ValueDictionary& parameters, const std::string& name = {},
            const Intervention& wanted = {});
  void Queue(const std::string& name, const Intervention& wanted, std::function<void()> send);
  void Flush();

  Runtime& runtime;
  Interventions& interventions;
  const std::int32_t id;
  FrameSocket socket;
  Wire wire;
  std::deque<Outgoing> outgoing;
  std::deque<std::function<void()>> onReceipts;
  std::string sessionToken;
  std::string name;
  std::optional<WireRoom> room;
  bool gone = false;
  Lifetime lifetime;
};

// The server's realtime half: handshake, encryption, login, rooms, commands and pushes. Everything but the transport
// runs on the main thread.
class RealtimeServer {
 public:
  RealtimeServer(Runtime& runtime, Interventions& interventions);
  ~RealtimeServer();

  int Listen(int port);  // returns the port: the wanted one while it is free, else another

  // What the game decides and hears, by the name under which a guest has logged in.
  using Name = const std::string&;
  std::function<std::optional<std::string>(Name)> passwordOf;  // none for a stranger
  // He logs in from elsewhere. What is sent to him now still reaches the connection that ends with it.
  std::function<void(Name)> onReplaced;
  std::function<void(Name, const ValueDictionary& parameters)> onLogin;
  std::function<void(Name, const std::string& command, const ValueDictionary& parameters)> onCommand;
  std::function<std::string(Name, const std::string& room)> refusalToJoin;  // empty lets him in
  std::function<void(Name, const std::string& room)> onJoined, onLeft;
  std::function<void(Name)> onGone;

  void AddRoom(const std::string& name);
  void RemoveRoom(const std::string& name);  // whoever is in it is told that he has left
  std::vector<std::string> NamesIn(const std::string& room) const;

  void LogOut(const std::string& name);  // his connection stays, but is good for nothing except another login
  RealtimeGuest* Find(const std::string& name) const;  // none when he isn't here
  void DropAll();

  // For the https listener: the secret that encrypts a session from now on, or none when there is no such session.
  std::optional<std::string> Encrypt(const std::string& sessionToken);

  // What clients are told in the handshake: from which size messages are compressed, and how large they may be.
  std::int32_t compressFrom = 1024;
  std::int32_t largestMessage = 1'000'000;

 private:
  void Step();
  bool ServeNext(RealtimeGuest& guest);  // one request, or whatever else has arrived; false when nothing has
  void Accept();
  void Receive(RealtimeGuest& guest, const std::string& frame);
  void OnHandshake(RealtimeGuest& guest);
  void OnLogin(RealtimeGuest& guest, const ValueDictionary& parameters);
  void OnJoin(RealtimeGuest& guest, const ValueDictionary& parameters);
  void OnCommand(RealtimeGuest& guest, const ValueDictionary& parameters);
  void Leave(RealtimeGuest& guest);
  void LogOut(RealtimeGuest& guest);
  void Say(std::int32_t room, WireMessage::Action action, const ValueDictionary& parameters);
  const WireRoom* FindRoom(const std::string& name) const;

  Runtime& runtime;
  Interventions& interventions;
  std::int32_t lastGuest = 0;
  std::int32_t lastRoom = 0;
  std::vector<std::unique_ptr<RealtimeGuest>> guests;
  std::mutex mutex;
  std::vector<std::unique_ptr<RealtimeGuest>> newcomers;  // from the listening thread
  int listening = -1;
  std::atomic<bool> closing = false;
  std::thread listener;
  std::vector<WireRoom> rooms;
  Lifetime lifetime;
};

}  // namespace Backend
