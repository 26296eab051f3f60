#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "backend/Call.h"
#include "backend/Timers.h"
#include "backend/club/MatchPay.h"

// What the matches of both modes share: the room, the start, how players resume, the end and the pay.
namespace Backend {

// How a match is arranged. The players have to be free, or for `Occasion::Cup` in their cup, where they stay.
struct MatchSetup {
  std::array<Player, 2> players;  // team A first; against the computer, the person is team A
  Occasion occasion = Occasion::Lobby;
  bool friendly = false;
  std::string gameType = "unlimited";
  std::string uid;           // of an existing room to take over; if empty, a new one opens
  ValueDictionary tracking;  // more keys beside "match_type": "cup_type", "cup_phase"
  ValueDictionary finished;  // more keys for "Match.GameFinished": "back_to_cup_room_uid", "for_saga_level"
  std::array<std::string, 2> drawMessages;  // the key of the text that each seat reads after a draw
  std::optional<int> takesCupOnDraw;        // the seat that wins the cup if its final is a draw

  std::function<void(const std::array<int, 2>& goals)> onGoal;  // after each goal of a classic match
  // Called after "Match.GameFinished" in the same transaction, even if the match hasn't paid anything.
  std::function<void(const MatchResult&)> onEnd;
  Lifetime::Watch listener;  // the owner of both functions: `lifetime.Watched()`
};

// One running match. A mode derives its table from this and hands it to `Matches::Open`.
class MatchTable {
 public:
  struct Ending {
    std::array<int, 2> goals{};
    std::array<bool, 2> gaveUp{};  // a side that gave up loses, whatever the goals say
    // The key of the players' texts without its ending, which says who gave up: ".you", ".opponent" or ".both".
    std::string message;
    bool pays = true;
  };

  MatchTable(Mode mode, MatchSetup setup);
  virtual ~MatchTable() = default;

  const std::string& Uid() const { return setup.uid; }
  std::string Scope() const { return "match_" + Uid(); }
  int SeatOf(const Player& player) const;  // or -1
  void Finish(const Ending& ending);       // pays, tells both players, and closes the room and the table

 protected:
  virtual void Begin() = 0;                              // after the first "Match.GameStart"
  virtual ValueDictionary StartFor(int seat) const = 0;  // the mode's part of "Match.GameStart"
  virtual void OnAway(int seat) = 0;                     // he has left the room, or his connection is gone
  // Runs in the transaction that pays, and returns more keys for each team's user in "Match.GameFinished".
  virtual std::array<ValueDictionary, 2> Settle(const MatchResult&) { return {}; }

  const Player& At(int seat) const { return setup.players[seat]; }
  void TellGoals(const std::array<int, 2>& goals) const;
  // Sends a message of the match's scope to one side.
  void Push(int seat, const std::string& command, ValueDictionary message = {}) const;

  GameServer& server;
  double secondsOfRoomAfterEnd = 0;

 private:
  friend class Matches;
  ValueDictionary Description() const;
  ValueDictionary Tracking() const;
  void SendStart(int seat) const;
  MatchResult ResultOf(const Ending& ending) const;
  void FinishAgain(const Ending& ending);
  void SendFinished(int seat, const MatchResult& result, const ValueList& teams, const std::string& message,
                    int xpBefore) const;
  void CloseRoom();

  const Mode mode;
  MatchSetup setup;
  const std::int64_t began;
  bool isOver = false;
  Timer retry;
  bool hasToldFailure = false;
  Lifetime lifetime;
};

// The matches that run: `server.Feature<Matches>()`.
class Matches {
 public:
  explicit Matches(GameServer& server);

  void Open(std::shared_ptr<MatchTable> table);  // refuses when one of the players is busy
  MatchTable* Of(const Player& player) const;    // a person's running match, or none
  int Count() const { return static_cast<int>(tables.size()); }

  // The caller's table, when it is of this kind and the request has its scope.
  template <class Table>
  Table* Addressed(const Call& call) const {
    MatchTable* table = Of(call.player);
    return table && call.request.Get("scope") == Value(table->Scope()) ? dynamic_cast<Table*>(table)
                                                                       : nullptr;
  }

 private:
  friend class MatchTable;
  void Remove(const MatchTable* table);

  GameServer& server;
  std::vector<std::shared_ptr<MatchTable>> tables;
};

// Matches and cups live in memory, so those that run when the server ends are lost. The player then reads this text at
// the next start. Null takes it back.
void TellIfLost(const Player& player, const Value& text);

// Ends a person's match as if it had been played to this score. Throws when he has none.
void DecideMatch(const Player& player, int ownGoals, int otherGoals);

}  // namespace Backend
