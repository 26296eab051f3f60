/*
 * Settles a finished match in one transaction: each person on its two sides gets coins and
 * experience, a lobby match also moves his rating, and then the listeners of `MatchEnded` are
 * told. The table `ByOutcome` feeds both the pay and the rating. A key made from the match uid
 * keeps a second call from paying again.
 */
#include "backend/club/MatchPay.h"

#include <algorithm>
#include <cmath>

#include "backend/GameServer.h"

namespace Backend {

namespace {

constexpr int FirstRating = 1000, RatingFactor = 32, UnratedMatches = 3;

// The rows stand in the order of `Outcome`. `score` is what the rating formula counts for a win,
// draw or loss.
constexpr struct {
  int coins, classicXp, headToHeadXp;
  double score;
} ByOutcome[] = {{100, 100, 100, 1}, {50, 40, 40, 0.5}, {25, -20, 10, 0}};

void PayGoods(const MatchResult& match, const MatchSide& own, const MatchSide& other, MatchPay& pay) {
  const auto& full = ByOutcome[static_cast<int>(own.outcome)];
  const ComputerPlayer* computer = other.player.Computer();
  pay.isHalved =
      match.occasion == Occasion::ChosenComputer && computer && computer->strength == Strength::Rookie;
  const bool isClassic = match.mode == Mode::Classic;
  // Division drops the fraction towards zero: a halved classic loss costs 10 instead of 20, and
  // below, 25 coins become 12.
  const int xp = XpFor(match.mode, own.outcome) / (pay.isHalved ? 2 : 1);
  Goods goods;
  (isClassic ? goods.classicXp : goods.headToHeadXp) = std::abs(xp);
  // `Goods` holds no negative amounts, so a loss of experience goes through `Take`. The exchange
  // empties `goods`, or the grant below would give the same amount back. Whoever gave up still
  // loses experience, because he is sent off only after this.
  if (xp < 0) own.player.Take(std::exchange(goods, {}));
  if (own.gaveUp) return;
  goods.coins = pay.coins = full.coins / (pay.isHalved ? 2 : 1);
  own.player.Grant(goods);
}

// The Elo formula. At 1000 against 1200 a player is expected to score 0.24, so a win brings 32 ×
// 0.76, rounded to 24, and a loss costs 8.
void MoveRating(Mode mode, const MatchSide& own, int otherRating) {
  const int rating = Rating(own.player, mode);
  const double expected = 1 / (1 + std::pow(10, (otherRating - rating) / 400.0));
  const double surprise = ByOutcome[static_cast<int>(own.outcome)].score - expected;
  const int change =
      UnratedMatchesLeft(own.player, mode) ? 0 : static_cast<int>(std::lround(RatingFactor * surprise));
  // The row is written even if the rating stays, because it also counts the match towards the
  // unrated ones.
  own.player.Server().database.Run(
      "INSERT INTO ratings VALUES (?1, ?2, ?3, 1) ON CONFLICT DO UPDATE SET rating = ?3, matches = matches + "
      "1",
      {own.player.uid, NameOf(mode), rating + change});
}

}  // namespace

std::array<MatchPay, 2> PayMatch(const MatchResult& match) {
  GameServer& server = match.sides[0].player.Server();
  std::array<MatchPay, 2> pays;
  server.database.Transact([&] {
    // Both are read before the loop, which writes the first side's new rating before it works out
    // the second's.
    const int ratings[] = {Rating(match.sides[0].player, match.mode),
                           Rating(match.sides[1].player, match.mode)};
    std::vector<MatchEnded> endings;
    for (const int i : {0, 1}) {
      const MatchSide &own = match.sides[i], &other = match.sides[1 - i];
      MatchPay& pay = pays[i];
      pay.xpBefore = pay.xpAfter = own.player.Xp(match.mode);
      if (own.player.Computer() || !own.player.Once("match/" + match.uid)) continue;
      if (!match.friendly) PayGoods(match, own, other, pay);
      if (!match.friendly && match.occasion == Occasion::Lobby) MoveRating(match.mode, own, ratings[1 - i]);
      pay.xpAfter = own.player.Xp(match.mode);
      // Told only after the loop, so that listeners find both sides paid. What they grant is not
      // in `xpAfter`.
      endings.push_back({match, own, other, pay});
    }
    for (const MatchEnded& ending : endings) server.events.Tell(ending);
  });
  return pays;
}

int XpFor(Mode mode, Outcome outcome) {
  const auto& full = ByOutcome[static_cast<int>(outcome)];
  return mode == Mode::Classic ? full.classicXp : full.headToHeadXp;
}

int Rating(const Player& player, Mode mode) {
  if (player.Computer()) return player.Computer()->rating;
  const auto row = player.Server().database.First("SELECT rating FROM ratings WHERE player = ? AND mode = ?",
                                                  {player.uid, NameOf(mode)});
  return row ? row->Int("rating") : FirstRating;
}

int UnratedMatchesLeft(const Player& player, Mode mode) {
  const int played = player.Server().database.Number(
      "SELECT matches FROM ratings WHERE player = ? AND mode = ?", {player.uid, NameOf(mode)});
  return std::max(0, UnratedMatches - played);
}

}  // namespace Backend
