/*
 * Checks the duel rules without a server: a table of judged pairs covers the ways to score, and
 * two thousand games run on random input. The random run mixes legal and illegal moves with
 * time-outs and steps forward, and after a legal move it looks at the game from the opponent's
 * seat. One seeded generator feeds both the games and the test, so a failure comes back on the
 * next run.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "backend/rules/HeadToHead.h"

using namespace Backend::Rules;
using namespace Backend::Rules::Duels;

TEST(DuelRulesTest, ALeadOfThreeScoresOrElseTheTotalsDecide) {
  // 53 against 50 is a lead of three and scores whichever side holds it. 52 against 50 in control
  // is two, so the totals decide: 52 against 55 scores for seat 1, while 52 against 54 scores for
  // nobody although byTotals is still true.
  const struct {
    Values first;
    Letter letter;
    Values second;
    std::optional<int> scorer;
    bool byTotals;
  } cases[] = {{{.attack = 53}, Letter::A, {.defence = 50, .attack = 90}, 0, false},
               {{.defence = 50, .attack = 90}, Letter::D, {.attack = 53}, 1, false},
               {{.control = 52}, Letter::G, {.stars = 5, .control = 50}, 1, true},
               {{.control = 52}, Letter::G, {.stars = 4, .control = 50}, {}, true}};
  for (const auto& duel : cases) {
    const Verdict verdict = Judge(duel.first, duel.letter, duel.second);
    EXPECT_EQ(verdict.scorer, duel.scorer);
    EXPECT_EQ(verdict.byTotals, duel.byTotals);
  }
}

TEST(DuelRulesTest, RandomMovesEndEveryGameAndShowNoHiddenCard) {
  Random random(1);
  std::array<std::vector<int>, 2> decks;
  for (int card = 0; card < 28; ++card) decks[card % 2].push_back(AllPlayers()[card]->id);
  for (int games = 0; games < 2000; ++games) {
    Game game(decks, random);
    const auto dealt = game.sides;
    for (int moves = 0; game.phase != Phase::Over; ++moves) {
      ASSERT_LT(moves, 5000);
      // Drawn from the cards of both sides, so many moves name a card that this seat doesn't hold
      // and have to be refused.
      const int seat = random.Below(2), instance = random.Below(2 * CardsOfASide + 1);
      const bool isLegal =
          game.Asks(seat) && std::ranges::count(game.sides[seat].hand, instance, &DealtCard::instance);
      // Taken before the move, as the opponent saw it, to compare with what he sees afterwards.
      const auto handBefore = game.SeenBy(1 - seat)[seat].hand;
      ASSERT_EQ(game.Play(seat, instance), isLegal);
      if (random.Below(20) == 0) game.TimeOut();
      if (random.Below(3) == 0) game.GoOn();

      if (!isLegal) continue;
      const Side seen = game.SeenBy(1 - seat)[seat];
      ASSERT_TRUE(seen.deck.empty());
      // A card of the first deal stays face down to the opponent, and one that came to the hand
      // later is open to him.
      for (const DealtCard& card : seen.hand)
        ASSERT_EQ(card.card == NoCard,
                  std::ranges::count(dealt[seat].hand, card.instance, &DealtCard::instance) == 1);
      if (!seen.field || game.phase != Phase::Play) continue;
      ASSERT_EQ(seen.field->card, NoCard);
      // Seen from the other seat the hand keeps its numbers and their order, and the field shows a
      // number that wasn't among them, so nobody can tell which card was played.
      ASSERT_TRUE(std::ranges::equal(seen.hand, handBefore, {}, &DealtCard::instance, &DealtCard::instance))
          << "the one that is missing lies on the field";
      ASSERT_EQ(std::ranges::count(handBefore, seen.field->instance, &DealtCard::instance), 0);
    }
    ASSERT_TRUE(game.round == Rounds || std::ranges::any_of(game.sides, &Side::HasForfeited));
  }
}
