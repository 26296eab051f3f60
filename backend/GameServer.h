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
  std::string data;      // the folder of its files; empty: nothing is kept, and there is no https
  std::string settings;  // the file that tells clients where the server is; empty: none
  std::optional<std::uint32_t> seed;  // of all chance in play; none: the system's
  std::string admin;                  // the name of the account that may use the console; empty: nobody
  // Whether things happen to a player by themselves: the tour, rewards, missions, announcements, and what computer
  // players ask of him. A test of anything else plays without them.
  bool eventful = true;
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
// Features add themselves in small files, listed in actions/Actions.cpp and commands/Commands.cpp:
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
// rolls back the database and the whereabouts, drops the messages and answers with an error. What a feature keeps in
// memory isn't rolled back: refuse first, change it last.
class GameServer {
 public:
  GameServer(Runtime& runtime, GameServerOptions options = {});
  ~GameServer();

  // A command. Two features can't have the same one; once the server runs, a test may replace it.
  void On(const std::string& command, std::function<void(Call&)> handler);
  // A web action. Its name is the one that clients use: "session/login_via_device".
  void Action(const std::string& name, std::function<ActionReply(const WebCall&)> handler);
  // One that needs a session, whose player it gets.
  void PlayerAction(const std::string& name,
                    std::function<ValueDictionary(const WebCall&, const Player&)> handler);
  // A transaction whose end a player waits for: what he is to be told when it has failed.
  std::optional<Refusal> Attempt(const std::function<void()>& work);

  // The one object of a feature that keeps something in memory or that others call. It is made with this server at its
  // first use, and ends before the rest of the server.
  template <class T>
  T& Feature() {
    for (const auto& [type, feature] : features)
      if (*type == typeid(T)) return *static_cast<T*>(feature.get());
    const auto made = std::make_shared<T>(*this);
    features.emplace_back(&typeid(T), made);
    return *made;
  }

  const std::string& Address() const { return address; }  // of the web half, without a slash at its end
  int WebPort() const { return webPort; }
  int SecurePort() const { return securePort; }
  int RealtimePort() const { return realtimePort; }
  const std::string& IdentityKey() const { return identityKey; }  // the game's, which its clients know

  std::string admin;  // as in the options; it is never stored
  bool eventful;      // as in the options
  Interventions interventions;
  Database database;
  Timers timers;
  Random random;  // for play; secrets come from Secrets.h
  Events events;
  Players players;
  Accounts accounts;
  WebServer web;
  AssetHost assets;
  RealtimeServer realtime;
  Rooms rooms;
  Lifetime lifetime;

 private:
  void ConnectRealtime();
  void RunCommand(const Player& player, const std::string& command, const ValueDictionary& request);
  void Listen(const GameServerOptions& options);
  void EncryptAssets(const std::string& passphrase, const std::string& salt);

  Dictionary<std::string, std::function<void(Call&)>> commands;
  std::vector<std::pair<const std::type_info*, std::shared_ptr<void>>> features;
  bool hasStarted = false;
  std::string folder, address, identityKey;
  int webPort = 0;
  int securePort = 0;
  int realtimePort = 0;
};

}  // namespace Backend
