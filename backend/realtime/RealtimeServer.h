#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "base/Lifetime.h"
#include "base/Value.h"
#include "engine/realtime/FrameSocket.h"
#include "engine/realtime/Wire.h"

struct Intervention;
class Interventions;

// Somebody at the other end of a connection. He has a name once he has logged in.
class RealtimeGuest {
 public:
  const std::string& Name() const { return name; }
  const ValueDictionary& LoginParameters() const { return loginParameters; }

  // A push, or the answer to a command: the client doesn't tell them apart.
  void Send(const std::string& command, const ValueDictionary& parameters = {});
  void Drop();  // ends the connection without a word

  Lifetime lifetime;

 private:
  friend class RealtimeServer;
  RealtimeGuest(Runtime& runtime, int id, int accepted) : id(id), socket(runtime, accepted) {}
  void Post(WireMessage::Action action, const ValueDictionary& parameters);
  bool IsIn(std::int32_t room) const;

  const std::int32_t id;
  FrameSocket socket;
  Wire wire;
  std::string sessionToken;
  std::string name;
  ValueDictionary loginParameters;
  std::vector<std::int32_t> rooms;  // in the order in which he joined them
  bool gone = false;
};

// The server's realtime half: handshake, encryption, login, rooms, commands and pushes. Everything but the transport
// runs on the main thread.
class RealtimeServer {
 public:
  // The answer to a command, or none when it has no answer.
  using Command =
      std::function<std::optional<ValueDictionary>(RealtimeGuest&, const ValueDictionary& parameters)>;

  RealtimeServer(Runtime& runtime, Interventions& interventions);
  ~RealtimeServer();

  int Listen(int port);  // returns the port: the wanted one while it is free, else another

  // Who may log in: the password that belongs to a name, or none for a stranger.
  std::function<std::optional<std::string>(const std::string& name)> passwordOf;
  std::function<void(RealtimeGuest&)> onLogin;  // right after the client was told
  void On(const std::string& command, Command handler);

  void AddRoom(const std::string& name);
  void RemoveRoom(const std::string& name);  // whoever is in it is told that he has left
  void SendToRoom(const std::string& name, const std::string& command,
                  const ValueDictionary& parameters = {});

  RealtimeGuest* Find(const std::string& name) const;  // none when he isn't here
  void DropAll();

  // For the https listener: the secret that encrypts a session from now on, or none when there is no such session.
  std::optional<std::string> Encrypt(const std::string& sessionToken);

  // What clients are told in the handshake: from which size messages are compressed, and how large they may be.
  std::int32_t compressFrom = 1024;
  std::int32_t largestMessage = 1'000'000;

 private:
  void Step();
  void Accept();
  void Receive(RealtimeGuest& guest, const std::string& frame);
  void OnHandshake(RealtimeGuest& guest);
  void OnLogin(RealtimeGuest& guest, const ValueDictionary& parameters);
  void OnJoin(RealtimeGuest& guest, const ValueDictionary& parameters);
  void OnCommand(RealtimeGuest& guest, const ValueDictionary& parameters);
  void Answer(RealtimeGuest& guest, const std::string& name, const Intervention& wanted,
              std::function<void()> send);
  void Leave(RealtimeGuest& guest, std::int32_t room);
  void Say(std::int32_t room, WireMessage::Action action, const ValueDictionary& parameters,
           const RealtimeGuest* except = nullptr);
  const WireRoom* FindRoom(const std::string& name) const;

  Runtime& runtime;
  Interventions& interventions;
  std::int32_t lastGuest = 0;
  std::int32_t lastRoom = 0;
  std::vector<std::unique_ptr<RealtimeGuest>> guests;
  std::mutex mutex;
  std::vector<std::unique_ptr<RealtimeGuest>> newcomers;  // from the listening thread
  int listening = -1;
  std::thread listener;
  std::vector<WireRoom> rooms;
  Dictionary<std::string, Command> commands;
  Lifetime lifetime;
};
