#pragma once

#include <array>
#include <optional>
#include <vector>

#include "backend/rules/Facts.h"
#include "base/Random.h"

// The short game for two: seven duels, one card each.
namespace Backend::Rules::Duels {

inline constexpr int Rounds = 7, FirstHand = 5, Draws = 3, CardsOfASide = FirstHand + Draws;
inline constexpr int WinningLead = 3, MostTimeouts = 3;

// The `instance` that the opponent gets for a card that lies face down. By the real one he would recognise a card that
// he has seen in the hand.
inline constexpr int FaceDown = 2 * CardsOfASide;

struct DealtCard {
  int instance = 0;  // index in the deal, below `FaceDown`
  int card = NoCard;
  bool isOpen = false;  // the opponent sees it in the hand, too
};

struct Side {
  // The deck's last card is drawn next. The hand is in the order of drawing.
  std::vector<DealtCard> deck, hand;
  std::optional<DealtCard> field;
  Letter letter = Letter::G;
  int goals = 0;
  int timeouts = 0;  // in a row

  bool HasForfeited() const { return timeouts == MostTimeouts; }
  std::vector<DealtCard> BestFirst() const;  // the hand, sorted for this round
};

struct Verdict {
  std::optional<int> scorer;
  bool byTotals = false;
};
// `letter` is that of the first card.
Verdict Judge(const Values& first, Letter letter, const Values& second);

enum class Phase { Before, Play, Reveal, Over };

class Game {
 public:
  Game(std::array<std::vector<int>, 2> players, Random& random);  // each has at least `CardsOfASide` cards

  void GoOn();                        // before the first round and after a reveal
  bool Play(int seat, int instance);  // false, and nothing changes, when it is against the rules
  void TimeOut();                     // for all who haven't played
  bool Asks(int seat) const { return phase == Phase::Play && !sides[seat].field; }
  // A card that was played face down also stays in the opponent's hand, because a gap there would tell which one it is.
  std::array<Side, 2> SeenBy(int seat) const;

  Phase phase = Phase::Before;
  int round = 0;
  std::array<Side, 2> sides;
  Verdict verdict;  // of the latest reveal

 private:
  void Lay(int seat, int instance);

  std::vector<Letter> letters;  // of the first seat, by round
};

}  // namespace Backend::Rules::Duels
