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

// What a player is busy with, one thing at a time. `Cup` lasts from joining until he is out, including his matches
// there.
enum class Whereabouts { Free, Searching, PreMatch, Match, Cup };

// What a player is given, or what is taken from him. No amount is negative. A card that is listed twice means two
// copies.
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

// A player on this server, a person or a computer player. The object holds only his uid, so it is cheap to copy and
// never out of date. A computer player is always free, and giving, taking or sending him something has no effect.
class Player {
 public:
  static constexpr int MostCopies = 9, LongestName = 24;
  // Others can't search for a shorter name. Older players may have one.
  static constexpr int ShortestNewName = 3;

  Player() = default;
  Player(GameServer& server, std::string uid) : uid(std::move(uid)), server(&server) {}
  bool operator==(const Player&) const = default;
  GameServer& Server() const { return *server; }

  std::string uid;

  // Who he is.
  std::string Name() const;
  void Rename(const std::string& name) const;  // refuses an invalid name
  static bool IsName(const std::string& name);
  bool IsGuest() const;
  const ComputerPlayer* Computer() const { return FindComputerPlayer(uid); }  // none for a person
  std::string HomeClub() const;                                               // the club that he began with
  ValueDictionary Emblem() const;
  ValueDictionary User() const;  // as messages describe him
  std::string Password() const;  // for the realtime login
  // Small values by name, which are never searched or summed. A missing one reads as null, and null removes it.
  Value Fact(const std::string& name) const;
  void SetFact(const std::string& name, const Value& value) const;

  // What he has. Coins, cards and experience change only through `Grant` and `Take`, which write the ledger and push
  // the new state.
  Granted Grant(const Goods& goods) const;  // amounts stop at the largest 32-bit number
  void Take(const Goods& goods) const;      // refuses if he has less, but experience stops at 0 instead
  bool Once(const std::string& key) const;  // true the first time; shares its keys with grants
  int Coins() const;
  int Copies(int card) const;
  std::map<int, int> Cards() const;  // copies by id
  int Xp(Mode mode) const;
  int Level(Mode mode) const;
  int BestLevel(Mode mode) const;
  ValueDictionary XpProgress(Mode mode) const;  // as messages describe it
  void BeginSeason() const;                     // resets classic experience, but not the best level

  // Where he is. A rollback restores this too.
  Whereabouts Where() const;
  bool IsFree() const { return Where() == Whereabouts::Free; }
  void RequireFree() const;             // otherwise refuses with a text that says what he is busy with
  void Begin(Whereabouts where) const;  // refuses unless he is free
  void End(Whereabouts where) const;    // does nothing while he is somewhere else
  bool IsConnected() const;
  bool IsReady() const;       // his client has sent "ClientReady" on this connection
  std::string World() const;  // the world that he has entered last
  Mode WorldMode() const { return World() == "head_to_head" ? Mode::HeadToHead : Mode::Classic; }

  // What he is told.
  std::string Language() const;  // of his latest login
  std::string Text(const std::string& key, const ValueDictionary& values = {}) const;
  // Sends a message after the commit, in the order of the calls, and only if he is connected then.
  void Push(const std::string& command, ValueDictionary message = {}) const;
  void PushUser() const;  // sends "Me.User", after a change of his identity
  // Sends a message that opens a popup. It waits in his stored outbox until he is connected, ready and free, and has
  // left the result of his match or code.
  void Post(const std::string& command, const ValueDictionary& message) const;

 private:
  GameServer* server = nullptr;
};

int XpForLevel(int level);
int LevelForXp(int xp);

}  // namespace Backend
