#pragma once

#include <array>
#include <string>

#include "backend/club/Player.h"

// What players get for a finished match of either mode, however it was arranged.
namespace Backend {

enum class Outcome { Win, Draw, Loss };
// `OnlyComputer` is the opponent of the tour, which offers no other. His match pays in full, because nobody chose him
// for being easy.
enum class Occasion { Lobby, ChosenComputer, OnlyComputer, Challenge, Cup, Saga, MatchEvent };

struct MatchSide {
  Player player;
  Outcome outcome = Outcome::Draw;
  int goals = 0;
  bool gaveUp = false;  // or stayed away too long
};

struct MatchResult {
  std::string uid;
  Mode mode = Mode::Classic;
  Occasion occasion = Occasion::Lobby;
  bool friendly = false;
  std::array<MatchSide, 2> sides;
  bool isPlayed = true;  // false if it ended before its first round
};

struct MatchPay {
  int coins = 0;
  bool isHalved = false;  // because he chose the weak computer opponent
  int xpBefore = 0, xpAfter = 0;
};

// The event, told for each person who has played.
struct MatchEnded {
  const MatchResult& match;
  const MatchSide &own, &other;
  MatchPay pay;
};

// Pays both sides, updates their ratings and tells `MatchEnded`. The result has the order of the sides. Each match uid
// pays only once, so uids must not repeat after a restart.
std::array<MatchPay, 2> PayMatch(const MatchResult& match);

int XpFor(Mode mode, Outcome outcome);  // before it is halved; negative if he loses experience
int Rating(const Player& player, Mode mode);
// His first matches in a lobby don't change his rating.
int UnratedMatchesLeft(const Player& player, Mode mode);

}  // namespace Backend
