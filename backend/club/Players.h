#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "backend/Database.h"
#include "backend/club/Player.h"

namespace Backend {

// Everybody who plays on this server. Their tables (Tables.cpp) may be read by all, and are written only by this folder,
// Accounts.cpp and Timers.cpp.
class Players {
 public:
  explicit Players(GameServer& server) : server(server) {}

  Player Create();  // a guest with a random name and all that a new player gets
  // Deletes the player with every row that refers to him. If he is busy, for example in a match, this waits until he is
  // free.
  void Remove(const Player& player);

  std::optional<Player> Find(const std::string& uid) const;  // a person or a computer player
  std::vector<Player> People() const;
  std::vector<Player> Connected() const;
  Player ComputerByLot(Strength strength) const;

  // Registers something that every person gets once: new players right away, existing ones at the server's start.
  void Welcome(const std::string& name, std::function<void(const Player&)> give);
  void Start();  // call it once all features have joined

  // Call these when the player's connection reports the event.
  void Connect(const Player& player, const std::string& language);
  void SetReady(const Player& player);
  void ExpectReload(const Player& player);  // his client is about to restart, so he is no longer ready
  void EnterWorld(const Player& player, const std::string& world);
  // While he reads the result of a match or a code, no popup opens.
  void ShowResult(const Player& player) { NoteResult(player, true); }
  void LeaveResult(const Player& player) { NoteResult(player, false); }  // does no harm when there was none
  bool ReadsResult(const Player& player) const;
  bool MayBeInterrupted(const Player& player) const;
  void Disconnect(const Player& player);

 private:
  friend class Player;
  struct Visit {
    bool isReady = false;
    bool readsResult = false;
    std::string world = "classic";
    std::set<std::int64_t> underway;  // outbox rows that are being sent
  };

  void GiveWelcomes(const Player& player);
  void Note(const Player& player, bool Visit::* what, bool now);  // a rollback restores it
  void NoteResult(const Player& player, bool now);
  void Move(const Player& player, Whereabouts where);
  void Attend(const Player& player);
  void Deliver(const Player& player, const Database::Row& posted);

  GameServer& server;
  std::vector<std::pair<std::string, std::function<void(const Player&)>>> welcomes;
  Dictionary<std::string, Visit> visits;             // of the connected players
  Dictionary<std::string, Whereabouts> whereabouts;  // of the players who aren't free
  std::set<std::string> awaited;                     // for whom `Attend` runs at the end of the transaction
};

void AddClubTables(GameServer& server);

}  // namespace Backend
