#pragma once

#include <functional>
#include <optional>
#include <string>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Database.h"
#include "backend/Interventions.h"
#include "backend/Timers.h"
#include "backend/assets/AssetHost.h"
#include "backend/club/Events.h"
#include "backend/club/Players.h"
#include "backend/club/Rooms.h"
#include "backend/realtime/RealtimeServer.h"
#include "backend/web/WebServer.h"

class Runtime;

namespace Backend {

struct GameServerOptions {
  std::string data;      // the folder of the server's files; if empty, nothing is saved and there is no https
  std::string settings;  // the file in which clients find the server's addresses; if empty, none is written
  std::optional<std::uint32_t> seed;  // makes matches, packs and draws repeatable
  std::string admin;  // the name of the account that may use the console; if empty, nobody may
  // Whether players get what they haven't asked for: the tour, rewards, missions, announcements, and requests from
  // computer players. Tests of other things turn this off.
  bool eventful = true;
};

// The answer to a web action. `session` is the id by which the client's later requests name their player.
struct ActionReply {
  ActionReply(ValueDictionary content, std::string session = {})
      : content(std::move(content)), session(std::move(session)) {}
  ValueDictionary content;
  std::string session;
};

// The local game server. It works in the frames of a `Runtime`: its own if it runs as a program, the client's in a
// test, so that both follow the test's clock.
//
// Features add themselves in small files, listed in Features.cpp:
//
//   server.On("Binder.BurnCard", [](Call& call) {
//     const Card* card = FindCard(call.Int("card_id"));
//     if (!card) Refuse("card_not_burnable");
//     call.player.Take({.cards = {card->id()}});
//     call.player.Grant({.coins = BurnValue(*card)});
//     call.Answer({{"card_id", card->id()}, {"burned_for", BurnValue(*card)}});
//   });
//
// A command, timer or web action is one transaction, and its messages leave after the commit. A refusal or a throw
// rolls back the database and the players' whereabouts, drops the messages and answers with an error. What a feature
// keeps in memory isn't rolled back: refuse first, change it last.
class GameServer {
 public:
  GameServer(Runtime& runtime, GameServerOptions options = {});
  ~GameServer();

  // Handles a command. Two features can't handle the same one, but a test may replace a handler once the server runs.
  void On(const std::string& command, std::function<void(Call&)> handler);
  // Handles a web action, by the name in its address: "session/login_via_device".
  void Action(const std::string& name, std::function<ActionReply(const WebCall&)> handler);
  // Handles a web action that needs a session. The handler gets the session's player.
  void PlayerAction(const std::string& name,
                    std::function<ValueDictionary(const WebCall&, const Player&)> handler);
  // Runs a transaction that a player waits for. If it fails, the result is what to tell him.
  std::optional<Refusal> Attempt(const std::function<void()>& work);

  // The single object of a feature that keeps something in memory or that other features call. It is constructed with
  // this server at its first use, and destroyed before the rest of the server.
  template <class T>
  T& Feature() {
    for (const auto& [type, feature] : features)
      if (*type == typeid(T)) return *static_cast<T*>(feature.get());
    const auto made = std::make_shared<T>(*this);
    features.emplace_back(&typeid(T), made);
    return *made;
  }

  const std::string& Address() const { return address; }  // of the web server, without a slash at the end
  int WebPort() const { return webPort; }
  int SecurePort() const { return securePort; }
  int RealtimePort() const { return realtimePort; }
  // The keys in the clients' settings are derived from it.
  const std::string& MasterKey() const { return masterKey; }

  std::string admin;  // as in the options; it is never stored
  bool eventful;      // as in the options
  Interventions interventions;
  Database database;
  Timers timers;
  Random random;  // for matches, packs and draws; secrets come from Secrets.h
  Events events;
  Players players;
  Accounts accounts;
  WebServer web;
  AssetHost assets;
  RealtimeServer realtime;
  Rooms rooms;
  Lifetime lifetime;

 private:
  void AddFeatures();  // in Features.cpp
  void ConnectRealtime();
  void RunCommand(const Player& player, const std::string& command, const ValueDictionary& request);
  void Listen(const GameServerOptions& options);
  void EncryptAssets(const std::string& passphrase, const std::string& salt);

  Dictionary<std::string, std::function<void(Call&)>> commands;
  std::vector<std::pair<const std::type_info*, std::shared_ptr<void>>> features;
  bool hasStarted = false;
  std::string folder, address, masterKey;
  int webPort = 0;
  int securePort = 0;
  int realtimePort = 0;
};

}  // namespace Backend
