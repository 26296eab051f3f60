#pragma once

#include <array>
#include <string>

#include "backend/club/Player.h"

// What follows from a finished match of either mode, whoever has arranged it.
namespace Backend {

enum class Outcome { Win, Draw, Loss };
// The tour leads to the only computer opponent that it offers, so that one isn't chosen.
enum class Occasion { Lobby, ChosenComputer, OnlyComputer, Challenge, Cup, Saga, MatchEvent };

struct MatchSide {
  Player player;
  Outcome outcome = Outcome::Draw;
  int goals = 0;
  bool gaveUp = false;  // or stayed away
};

struct MatchResult {
  std::string uid;
  Mode mode = Mode::Classic;
  Occasion occasion = Occasion::Lobby;
  bool friendly = false;
  std::array<MatchSide, 2> sides;
};

struct MatchPay {
  int coins = 0;
  bool isHalved = false;  // against the easy opponent of his own choice
  int xpBefore = 0, xpAfter = 0;
  int ratingChange = 0;
};

// The event, told for each person who has played.
struct MatchEnded {
  const MatchResult& match;
  const MatchSide &own, &other;
  MatchPay pay;
};

// Pays both sides, moves their ratings and tells `MatchEnded`; once for each uid, which therefore must not come
// again after a restart. In the order of the sides.
std::array<MatchPay, 2> PayMatch(const MatchResult& match);

int XpFor(Mode mode, Outcome outcome);  // in full; negative where it is lost
int Rating(const Player& player, Mode mode);
int UnratedMatchesLeft(const Player& player, Mode mode);  // his first ones in a lobby don't count

}  // namespace Backend
