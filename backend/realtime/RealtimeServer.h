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

// A connected client. It has a name once it has logged in.
class ConnectedClient {
 public:
  // Sends a push or the answer to a command, which are the same to the client.
  void Send(const std::string& command, ValueDictionary parameters = {});
  // Calls back once everything sent so far has left this process, and never if the connection ends before that.
  void WhenSent(std::function<void()> then);
  void Drop();  // closes the connection without a message

 private:
  friend class RealtimeServer;
  struct Outgoing {
    std::function<void()> send;
    bool isHeld;
  };

  ConnectedClient(Runtime& runtime, Interventions& interventions, int id, int accepted);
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

  int Listen(int port);  // returns its port: the given one if it is free, else another

  // Callbacks of the game. They get the name under which a client has logged in.
  using Name = const std::string&;
  std::function<std::optional<std::string>(Name)> passwordOf;  // none for an unknown name
  // Somebody logs in under a name that is connected already. What is sent now still reaches the old connection, which
  // is closed after it.
  std::function<void(Name)> onReplaced;
  std::function<void(Name, const ValueDictionary& parameters)> onLogin;
  std::function<void(Name, const std::string& command, const ValueDictionary& parameters)> onCommand;
  std::function<std::string(Name, const std::string& room)> refusalToJoin;  // empty lets him in
  std::function<void(Name, const std::string& room)> onJoined, onLeft;
  std::function<void(Name)> onGone;

  void AddRoom(const std::string& name);
  void RemoveRoom(const std::string& name);  // tells the clients in it that they have left
  std::vector<std::string> NamesIn(const std::string& room) const;

  void LogOut(const std::string& name);  // keeps the connection, which then accepts only another login
  ConnectedClient* Find(const std::string& name) const;  // null unless the name is connected
  void DropAll();

  // Encrypts the session from now on, and returns the secret that the client gets over https. None for an unknown
  // session.
  std::optional<std::string> Encrypt(const std::string& sessionToken);

  // What clients are told in the handshake: from which size messages are compressed, and how large they may be.
  std::int32_t compressFrom = 1024;
  std::int32_t largestMessage = 1'000'000;

 private:
  void Step();
  bool ServeNext(ConnectedClient& client);  // a request or another arrival; false when there is none
  void Accept();
  void Receive(ConnectedClient& client, const std::string& frame);
  void OnHandshake(ConnectedClient& client);
  void OnLogin(ConnectedClient& client, const ValueDictionary& parameters);
  void OnJoin(ConnectedClient& client, const ValueDictionary& parameters);
  void OnCommand(ConnectedClient& client, const ValueDictionary& parameters);
  void Leave(ConnectedClient& client);
  void LogOut(ConnectedClient& client);
  void Say(std::int32_t room, WireMessage::Action action, const ValueDictionary& parameters);
  const WireRoom* FindRoom(const std::string& name) const;

  Runtime& runtime;
  Interventions& interventions;
  std::int32_t lastClient = 0;
  std::int32_t lastRoom = 0;
  std::vector<std::unique_ptr<ConnectedClient>> clients;
  std::mutex mutex;
  std::vector<std::unique_ptr<ConnectedClient>> newcomers;  // accepted by the listening thread
  int listening = -1;
  std::atomic<bool> closing = false;
  std::thread listener;
  std::vector<WireRoom> rooms;
  Lifetime lifetime;
};

}  // namespace Backend
