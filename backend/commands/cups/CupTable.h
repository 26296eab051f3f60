#pragma once

#include <memory>

#include "backend/Timers.h"
#include "backend/club/MatchPay.h"
#include "backend/rules/Cup.h"
#include "backend/rules/CupTimetable.h"

namespace Backend {

// The room, the clocks and the matches of one `Rules::Cup`, from its opening until nobody needs it any more. Entering
// the room means joining the cup.
class CupTable {
 public:
  CupTable(GameServer& server, Rules::Fixture fixture);

  const Rules::Fixture fixture;
  int Count() const { return cup.Count(); }
  bool Holds(const Player& player) const;  // whether the cup has begun and he is still in it
  bool HoldsAPerson() const;               // or still owes one his prize
  bool IsDone() const;

  void FollowCalendar();  // adds computer players and starts the cup when it is time
  void Surrender(const Player& player);
  void Release(const Player& player);  // frees a player who is out, even if he hasn't seen the result

 private:
  using Cup = Rules::Cup;
  struct Member {
    Player player;
    std::optional<Rules::Lineup> lineup;  // a computer player's is made when he first plays
    Value user;                           // his description in messages, renewed after each match
    bool isSettled = false;               // he has his place and his prize
    bool isAwaited = false;               // he is on a result screen that leads back here
    Timer release;                        // runs while he is out, but not yet free
    Lifetime editor;
  };

  int PlaceOf(const Player& player) const;  // or nobody
  void Admit(const Player& player) const;
  void OnJoined(const Player& player);
  void OnLeft(const Player& player);
  Member& Seat(const Player& player);
  Player AnotherComputer() const;
  const Rules::Lineup& LineupOf(Member& member);

  void Start();
  void Proceed();
  void EnterStage();
  void KickOff(int tie);
  bool StartMatch(int tie);
  void Compute(int tie);
  void Settle(Member& member, int rank);
  std::string TextFor(const Player& player, const char* text) const;  // with the cup's name
  void ReleaseIn(double seconds, Member& member);
  Member& InSlot(int slot) const { return *members[cup.slots[slot].entrant]; }

  void Publish();
  ValueList UsersIn(int slot) const;
  ValueDictionary Side(int slot) const;
  ValueDictionary StateFor(int place) const;

  GameServer& server;
  Cup cup;
  std::array<std::unique_ptr<Member>, Cup::Places> members;
  std::pair<Cup::Stage, int> entered{Cup::Stage::Open, 0};  // the stage and round whose clock runs
  Timer clock;
  Timer retry;  // runs after a transaction has failed
  Lifetime lifetime;
};

}  // namespace Backend
