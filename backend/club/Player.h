#pragma once

#include <map>
#include <string>
#include <vector>

#include "backend/catalogue/ComputerPlayers.h"
#include "base/Value.h"

namespace Backend {

class GameServer;

enum class Mode { Classic, HeadToHead };
std::string_view NameOf(Mode mode);  // "classic", "head_to_head"

// One at a time. A cup lasts from joining until he is out, its matches included.
enum class Whereabouts { Free, Searching, PreMatch, Match, Cup };

// What changes hands. No amount is negative; a card that is named twice is two copies.
struct Goods {
  int coins = 0;
  std::vector<int> cards;
  int classicXp = 0;
  int headToHeadXp = 0;
  std::string key;     // of a grant, such as "daily/2026-03-14/2": each key pays a player once
  bool quiet = false;  // tells no event
};

struct Granted {
  bool paid = false;        // false when the key has paid before
  std::vector<int> fresh;   // cards that he didn't have
  std::vector<int> burned;  // copies beyond the limit, which were paid in coins
  explicit operator bool() const { return paid; }
};

// Somebody who plays on this server, a person or the computer. It holds only his uid, so it is cheap to keep and never
// out of date. A computer player is always free, and what is given, taken or sent to him goes nowhere.
class Player {
 public:
  static constexpr int MostCopies = 9, LongestName = 24;

  Player() = default;
  Player(GameServer& server, std::string uid) : uid(std::move(uid)), server(&server) {}
  bool operator==(const Player&) const = default;
  GameServer& Server() const { return *server; }

  std::string uid;

  // Who he is.
  std::string Name() const;
  void Rename(const std::string& name) const;  // refuses what is no name
  static bool IsName(const std::string& name);
  bool IsGuest() const;
  const ComputerPlayer* Computer() const { return FindComputerPlayer(uid); }  // none for a person
  std::string HomeClub() const;                                               // the one that he began with
  ValueDictionary Emblem() const;
  ValueDictionary User() const;  // as messages describe him
  std::string Password() const;  // for the realtime half
  // Small things that are never searched or summed. Null when he has none; null removes it.
  Value Fact(const std::string& name) const;
  void SetFact(const std::string& name, const Value& value) const;

  // What he has. Coins, cards and experience change by these two alone, which write the ledger and push the new state.
  Granted Grant(const Goods& goods) const;  // what would pass 32 bits is lost
  void Take(const Goods& goods) const;      // refuses what isn't there; experience stops at 0 instead
  bool Once(const std::string& key) const;  // true the first time; the same keys as those of grants
  int Coins() const;
  int Copies(int card) const;
  std::map<int, int> Cards() const;  // copies by id
  int Xp(Mode mode) const;
  int Level(Mode mode) const;
  int BestLevel(Mode mode) const;
  ValueDictionary XpProgress(Mode mode) const;  // as messages describe it
  void BeginSeason() const;                     // classic experience starts anew; the best level stays

  // Where he is. A rollback takes these back too.
  Whereabouts Where() const;
  bool IsFree() const { return Where() == Whereabouts::Free; }
  void RequireFree() const;             // refuses with what he is busy with
  void Begin(Whereabouts where) const;  // refuses unless he is free
  void End(Whereabouts where) const;    // does nothing while he is somewhere else
  bool IsConnected() const;
  bool IsReady() const;       // his client has said so on this connection
  std::string World() const;  // the one entered last
  Mode WorldMode() const { return World() == "head_to_head" ? Mode::HeadToHead : Mode::Classic; }

  // What he is told.
  std::string Language() const;  // of his latest login
  std::string Text(const std::string& key, const ValueDictionary& values = {}) const;
  // Leaves after the commit, in the order given, and only if he is connected then.
  void Push(const std::string& command, ValueDictionary message = {}) const;
  void PushUser() const;  // "Me.User", after a change of who he is
  // For what pops up: it waits in his stored outbox until he is connected, ready and free, and has left the result of
  // his match or code.
  void Post(const std::string& command, const ValueDictionary& message) const;

 private:
  GameServer* server = nullptr;
};

int XpForLevel(int level);
int LevelForXp(int xp);

}  // namespace Backend
