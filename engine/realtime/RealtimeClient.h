#pragma once

#include <deque>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/Lifetime.h"
#include "base/Value.h"
#include "base/events/Dispatcher.h"
#include "engine/net/WebRequest.h"
#include "engine/realtime/Wire.h"

class FrameLink;
class Runtime;

// What a realtime client tells, with the parameters of each event.
enum class RealtimeEvent {
  Connection,      // "success"; "errorMessage" when false
  ConnectionLost,  // only after a connection stood; nothing follows it
  CryptoInit,      // "success"; "errorMessage" when false
  Login,
  LoginError,         // "errorMessage"
  ExtensionResponse,  // "cmd", "params": object or none
  RoomJoin,           // "room"
  RoomJoinError,      // "errorMessage"
  UserExitRoom,       // "user", "room"
  LogMessage,         // "message"
};

struct RealtimeSettings {
  std::string host;
  int port = 0;
  // The server's HTTP side: a tunnel for clients that can't connect directly, and the place where the encryption's
  // key comes from.
  int httpPort = 8080;
  int httpsPort = 8443;
  bool tunnelActive = false;
  bool tunnelSecure = false;
  std::shared_ptr<const CertificateHandler> certificateHandler;  // for tunnel and key; none: the usual check
};

// The "room" and "user" of an event.
struct RealtimeRoom : Storable {
  int id = 0;
  std::string name;
};
struct RealtimeUser : Storable {
  bool isMe = false;
};

// A connection to the realtime game server. A thread only queues what arrives; `ProcessEvents` hands it over
// on the caller's thread, in order of arrival, and an exception in one subscriber doesn't stop the rest.
class RealtimeClient {
 public:
  enum LogLevel { Debug = 100, Info = 200, Warn = 300, Error = 400 };

  explicit RealtimeClient(Runtime& runtime, bool debug = false);
  ~RealtimeClient();  // disconnects

  Dispatcher<RealtimeEvent, ValueDictionary> events;
  LogLevel logLevel = Info;  // `LogMessage` from this level on

  void ProcessEvents();

  // An attempt fails by itself within 4.5 seconds, and within as many again where the tunnel is tried too. May be
  // called again at any time: while an attempt runs or a login stands it does nothing; when the connection is up
  // without a login, it is reported as made again.
  void Connect(const RealtimeSettings& settings);
  void InitCrypto();
  void Login(const std::string& user, const std::string& password, const std::string& zone,
             const ValueDictionary& parameters);
  void Disconnect();  // drops what is queued; no event comes afterwards

  // Without a connection these only leave a log line.
  void Send(const std::string& command, const ValueDictionary& parameters);  // to the game's extension
  void JoinRoom(const std::string& name);                                    // the room joined last is left
  void LeaveRoom(const RealtimeRoom& room);

  std::shared_ptr<const RealtimeRoom> FindRoom(const std::string& name) const;  // one that this client is in
  std::string ConnectionMode() const;  // "socket" or "http", nothing without a connection

 private:
  // How far the connection has come. Each wait ends with an answer, an error or the loss of the connection.
  enum class State { Idle, Connecting, Connected, Encrypting, LoggingIn, LoggedIn };

  void Open(bool throughTunnel);
  std::string WebAddress(bool secure) const;
  bool DispatchQueued();  // false when a subscriber has ended this client
  void CheckTime();
  void Receive(const std::string& frame);
  void OnHandshake(const ValueDictionary& answer);
  void OnLogin(const ValueDictionary& answer);
  void OnJoin(const ValueDictionary& answer);
  void OnUserLeft(const ValueDictionary& notice);
  void OnCryptoAnswer(const WebAnswer& answer);
  void FinishCrypto(const std::string& error);
  void Close(const std::string& reason);
  void Post(WireMessage::Action action, ValueDictionary parameters);
  void Raise(RealtimeEvent event, ValueDictionary parameters = {});
  void RaiseOutcome(RealtimeEvent event, const std::string& error);
  void Tell(LogLevel level, const std::string& message);

  Runtime& runtime;
  bool debug;
  RealtimeSettings settings;
  State state = State::Idle;
  double stateBegan = 0;
  std::unique_ptr<FrameLink> link;
  bool isTunnelled = false;
  Wire wire;
  std::string sessionToken;
  int ownUser = -1;
  std::vector<std::shared_ptr<const RealtimeRoom>> rooms;
  std::deque<std::pair<RealtimeEvent, ValueDictionary>> queue;
  std::unique_ptr<Lifetime> cryptoRequest;
  Lifetime lifetime;
};
