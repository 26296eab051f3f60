#pragma once

#include <array>
#include <optional>

// The rules of a knock-out cup of eight, without clocks or random numbers. An entrant is identified by his place, which
// is his slot in the first round. Tie n is played between slots 2n and 2n + 1, and its winner moves to slot 8 + n.
//
//   cup.Join(place, isHuman); …; cup.Start(false);
//   cup.Deadline();                      // the time for the stage is up
//   cup.Decide(0, {.goals = {2, 1}});
namespace Backend::Rules {

class Cup {
 public:
  static constexpr int Places = 8, Rounds = 3, Ties = 7, Final = Ties - 1, Slots = 15, Nobody = -1;
  static constexpr int RoundOf(int tie) { return tie < 4 ? 1 : tie < Final ? 2 : 3; }

  // `Gathering`, `Countdown` and `Playing` repeat in each round.
  enum class Stage { Open, Lineups, Gathering, Countdown, Playing, Over };

  struct Entrant {
    bool isHuman = false;
    bool isPresent = true;  // in the cup's room
    bool owesLineup = false;
    bool hasSurrendered = false;
    int outIn = 0;  // the round in which he lost or gave up
  };
  struct Slot {
    int entrant = Nobody;
    int score = 0;
    bool won = false, lost = false;
  };
  struct Result {
    std::array<int, 2> goals{};
    std::array<bool, 2> gaveUp{};  // a side that gave up loses, whatever the goals say
    int drawGoesTo = 0;            // the side that wins a draw, see `SideForDraw`
  };
  static int SideForDraw(std::array<int, 2> cardSums, int lot) {
    return cardSums[0] == cardSums[1] ? lot : cardSums[1] < cardSums[0];
  }

  std::array<std::optional<Entrant>, Places> entrants;
  std::array<Slot, Slots> slots;
  Stage stage = Stage::Open;
  int round = 0;

  int Count() const;
  int CountLeft() const;
  bool HasHuman() const;
  int Rank(int place) const;        // 1, 2, 3 or 5; 0 while he is in
  int NextTie(int place) const;     // for an entrant who is still in
  int OpponentOf(int place) const;  // in that tie, or nobody yet
  bool IsDecided(int tie) const { return slots[Places + tie].entrant != Nobody; }
  bool IsDue(int tie) const { return RoundOf(tie) == round && !IsDecided(tie); }
  bool IsRunning(int tie) const { return stage == Stage::Playing && IsDue(tie); }

  // The moves. One that doesn't fit the stage changes nothing.
  void Join(int place, bool isHuman);
  void Withdraw(int place);
  void Start(bool withLineups);  // once the cup is full
  void HandInLineup(int place);
  void SetPresent(int place, bool isPresent);
  bool Surrender(int place);                             // not while his match runs
  void Score(int tie, const std::array<int, 2>& goals);  // while the match runs
  void Decide(int tie, const Result& result);
  void Deadline();  // when the time for `Gathering` or `Countdown` is up

 private:
  int SlotOf(int place) const;  // the last slot that he has reached
  void Promote(int tie, int side);
  void Proceed();
};

}  // namespace Backend::Rules
