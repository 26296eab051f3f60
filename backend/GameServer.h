#pragma once

#include <functional>
#include <optional>
#include <string>

#include "backend/Accounts.h"
#include "backend/Database.h"
#include "backend/Interventions.h"
#include "backend/Players.h"
#include "backend/assets/AssetHost.h"
#include "backend/realtime/RealtimeServer.h"
#include "backend/web/WebServer.h"

class Runtime;

struct GameServerOptions {
  std::string data;      // the folder of its files; empty: nothing is kept, and there is no https
  std::string settings;  // the file that tells clients where the server is; empty: none
};

// What a web action answers: its content, and the session by which later requests name their player.
struct ActionReply {
  ActionReply(ValueDictionary content, std::string session = {})
      : content(std::move(content)), session(std::move(session)) {}
  ValueDictionary content;
  std::string session;
};

// The game server that the game is played against on this machine. It runs on a runtime's frames: on one of its own as
// a program, on the client's in a test, where it shares the test's clock.
//
// Features add themselves in small files, listed in actions/Actions.cpp and commands/Commands.cpp.
class GameServer {
 public:
  GameServer(Runtime& runtime, GameServerOptions options = {});

  // A web action. Its name is the one that clients use: "session/login_via_device".
  void Action(const std::string& name, std::function<ActionReply(const WebCall&)> handler);

  const std::string& Address() const { return address; }  // of the web half, without a slash at its end
  int SecurePort() const { return securePort; }
  int RealtimePort() const { return realtimePort; }
  const std::string& IdentityKey() const { return identityKey; }  // shared with the identity service

  Interventions interventions;
  Database database;
  Players players;
  Accounts accounts;
  WebServer web;
  AssetHost assets;
  RealtimeServer realtime;

 private:
  void Listen(const GameServerOptions& options);
  void EncryptAssets(const std::string& passphrase, const std::string& salt);

  std::string address, identityKey;
  int securePort = 0;
  int realtimePort = 0;
};
