#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "backend/Database.h"
#include "backend/club/Player.h"

namespace Backend {

// Everybody who plays on this server. Their tables (Tables.cpp) may be read by all, and are written only from here.
class Players {
 public:
  explicit Players(GameServer& server) : server(server) {}

  Player Create();  // a guest with a friendly name, and all that a new player gets
  // With every row that refers to him. While he is in a match or the like, that waits until he is out.
  void Remove(const Player& player);

  std::optional<Player> Find(const std::string& uid) const;  // a person or a computer player
  std::vector<Player> People() const;
  std::vector<Player> Connected() const;
  Player ComputerByLot(Strength strength) const;

  // Something that every person gets once: a new one at once, one from an older file at the start.
  void Welcome(const std::string& name, std::function<void(const Player&)> give);
  void Start();  // once all features have joined

  // What his connection tells.
  void Connect(const Player& player, const std::string& language);
  void SetReady(const Player& player);
  void ExpectReload(const Player& player);  // his client is about to start over: he is ready no longer
  void EnterWorld(const Player& player, const std::string& world);
  void ShowResult(const Player& player);   // of a match or a code: nothing pops up over it
  void LeaveResult(const Player& player);  // also when he has seen none
  bool MayBeInterrupted(const Player& player) const;
  void Disconnect(const Player& player);

 private:
  friend class Player;
  struct Visit {
    bool isReady = false;
    bool readsResult = false;
    std::string world = "classic";
    std::set<std::int64_t> underway;  // places in the outbox
  };

  void GiveWelcomes(const Player& player);
  void Note(const Player& player, bool Visit::* what, bool now);  // a rollback takes it back
  void Move(const Player& player, Whereabouts where);
  void Attend(const Player& player);
  void Deliver(const Player& player, const Database::Row& posted);

  GameServer& server;
  std::vector<std::pair<std::string, std::function<void(const Player&)>>> welcomes;
  Dictionary<std::string, Visit> visits;             // of those who are connected
  Dictionary<std::string, Whereabouts> whereabouts;  // of those who aren't free
  std::set<std::string> awaited;                     // by the present transaction, to attend to at its end
};

void AddClubTables(GameServer& server);

}  // namespace Backend
