#pragma once

#include <variant>

#include "backend/rules/Lineup.h"

// The rules of the classic match, without clocks or random numbers. Seat 0 is team A.
//
//   Game game({ann, bob}, random.Below(2));
//   while (game.phase != Phase::Over) {
//     if (game.IsShowing()) game.GoOn();
//     else game.Make(game.actor, ChooseMove(game.SeenBy(game.actor), strength, random));
//   }
namespace Backend::Rules::Classic {

inline constexpr int Rounds = 8, ScoutingRound = 4;
inline constexpr int HiddenCard = 0;  // in a seat's view: a card that the player mustn't know

// What a player brings into the match.
struct Team {
  Lineup lineup;
  std::map<int, Values> training;  // by card
  Owned cards;                     // of which modifications and action cards count
};

// The moves. A card is played with up to one add-on of each kind.
enum AddOn { Combo, Modification, Bonus };
inline constexpr AddOn AddOnKinds[] = {Combo, Modification, Bonus};
using AddOns = std::array<int, 3>;  // a card for each kind
inline constexpr AddOns NoAddOns{NoCard, NoCard, NoCard};

struct Play {
  int slot = 0;
  Letter letter = Letter::A;
  AddOns addOns = NoAddOns;
  bool operator==(const Play&) const = default;
};
struct Substitute {
  int out, from, to;
};
struct Shoot {
  int slot;
};
struct Scout {
  int slot;  // the opponent's
};
using Move = std::variant<Play, Substitute, Shoot, Scout>;

struct Slot {
  int card = NoCard;
  bool revealed = false;
  Values training;
  Values fromClub;  // what the line-up's add-ons give this card
  bool operator==(const Slot&) const = default;
};

struct Side {
  Slot slots[SlotCount];
  int trainer = NoCard, stadium = NoCard;
  int keeper = NoCard;  // who last stood in the goal
  bool keeperRevealed = false;
  std::vector<int> spare;        // modifications and action cards, once for each copy
  int playsLeft[3] = {0, 2, 1};  // of each kind of add-on; combos aren't counted
  int substitutionsLeft = 2;
  int score = 0;
  std::optional<Play> pick;  // of this round, until it has been shown
  int pickedPartner = -1;    // the slot of its combo's partner

  bool Holds(int slot, int first = 0, int end = FieldSlots) const {
    return slot >= first && slot < end && slots[slot].card != NoCard;
  }
  int PartnerSlot(int slot) const;  // on the field, or -1
  // The add-ons that can be played with that card, once for each copy.
  std::vector<int> Offer(int slot, AddOn kind) const;
  bool MayAdd(int slot, const AddOns& addOns) const;
  bool MayMake(const Substitute& substitute) const;
  bool CanSubstitute() const;

  // The parts of a card's values, and their sum.
  Values Trained(int slot) const;
  Values FromTeam(int slot) const;
  Values From(int slot, AddOn kind, int card) const;
  Values ValuesOf(int slot, const AddOns& addOns = NoAddOns) const;

  bool operator==(const Side&) const = default;
};

// How the two picks of a round compare.
struct Verdict {
  enum Kind { Higher, MoreStars, Draw, Foul, BothFoul } kind;
  int better;  // the seat that scores, or that is fouled; means nothing in a draw
  bool Scores() const { return kind == Higher || kind == MoreStars; }
};
Verdict Judge(Letter letterOfA, const Values& a, const Values& b);

// Up to `Scouted`, something is shown to both players, and takes effect with `GoOn`. Then come the phases in which the
// actor has to make a move.
enum class Phase { Coin, Stadium, Duel, Penalty, Scouted, PickCard, PickShooter, PickScouted, Over };

struct Game {
  Game(const std::array<Team, 2>& teams, int coinWinner);

  std::array<Side, 2> sides;
  int coinWinner;
  int round = 0;  // from 1
  Phase phase = Phase::Coin;
  int actor = 0;       // the seat that has to act, or that has just shot a penalty or scouted a card
  int shownSlot = -1;  // the shooter's, or the scouted one

  int Leader() const { return (coinWinner + round + 1) % 2; }
  bool IsShowing() const { return phase < Phase::PickCard; }
  bool Asks(int seat) const { return !IsShowing() && phase != Phase::Over && actor == seat; }
  std::optional<Letter> RequiredLetter() const;  // that the second card of a round must answer with
  bool RequiresBonus() const;                    // whether the actor must play a bonus card
  Verdict Judged() const;                        // while the duel is shown
  bool IsGoal() const;                           // while the penalty is shown

  bool Make(int seat, const Move& move);  // false, and nothing has changed, when it is against the rules
  void GoOn();                            // ends a phase that shows something

  // The game without anything that this seat mustn't know.
  Game SeenBy(int seat) const;

  bool operator==(const Game&) const = default;

 private:
  bool Make(const Play& play);
  bool Make(const Substitute& substitute);
  bool Make(const Shoot& shoot);
  bool Make(const Scout& scout);
  void Enter(Phase next, int seat);
  void SettleDuel();
  void EndRound(int firstScout);
};

}  // namespace Backend::Rules::Classic
