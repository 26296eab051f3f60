/*
 * Checks the rules that judge a line-up and the functions that fill one, without a server. Cards
 * are picked by their position in a squad, so squad[0] is a keeper and squad[20] the trainer. A
 * line-up has 21 places: the goal, five each for defence, midfield and attack, and five on the
 * bench. FirstFlaw is first tested on hand-made cases; later tests use it to judge what
 * Autocomplete builds, also from random collections, where a separate count decides whether a
 * line-up is possible.
 */
#include <gmock/gmock.h>

#include "backend/catalogue/Cards.h"
#include "backend/catalogue/Clubs.h"
#include "backend/rules/Restriction.h"
#include "base/Random.h"

using namespace Backend::Rules;

namespace {

// A club's cards in the order of its album page: 2 keepers, 6 defenders, 6 midfielders, 5 forwards, its treasure, then
// trainer, stadium and the two crests.
std::vector<int> Squad(std::string_view club) {
  std::vector<int> ids;
  for (const auto* card : Backend::CardsOfClub(club)) ids.push_back(card->id());
  return ids;
}

int CountOf(const Lineup& lineup, int club) {
  return std::ranges::count(lineup.Players(), club, [](int card) { return FactsOf(card).club; });
}

TEST(LineupRules, TheFirstFlawIsNamed) {
  const std::vector<int> squad = Squad("norrhamn"), strangers = Squad("veslo");
  const Owned owned = OneOfEach(squad);
  Lineup valid;
  // Four defenders, three midfielders and three forwards stand before the keeper, with three cards
  // on the bench. Both totals lie on a limit: one field player more or fewer is a flaw, and so is
  // a bench of two.
  valid.slots = {squad[0], squad[2],  squad[3], squad[4], squad[5],  -1,        squad[8],
                 squad[9], squad[10], -1,       -1,       squad[14], squad[15], squad[16],
                 -1,       -1,        squad[1], squad[6], squad[11], -1,        -1};
  // On place 20 come a fourth substitute, a card not owned, one that already plays, the trainer,
  // an unknown id and a number that is neither a card nor -1. A forward in defence and a defender
  // in goal follow. The last four break the counts: no keeper, eleven in the field, nine in the
  // field, two on the bench.
  const struct {
    int slot, card;
    Flaw flaw;
  } cases[] = {{20, squad[17], Flaw::None},   {20, strangers[3], Flaw::Unsound},
               {20, squad[2], Flaw::Unsound}, {20, squad[20], Flaw::Unsound},
               {20, 99999, Flaw::Unsound},    {20, -2, Flaw::Unsound},
               {1, squad[17], Flaw::Unsound}, {0, squad[7], Flaw::Unsound},
               {0, -1, Flaw::NoKeeper},       {5, squad[7], Flaw::TooMany},
               {1, -1, Flaw::TooFew},         {16, -1, Flaw::Bench}};
  for (const auto& [slot, card, flaw] : cases) {
    Lineup changed = valid;
    changed.slots[slot] = card;
    EXPECT_EQ(FirstFlaw(changed, owned), flaw) << card << " on " << slot;
  }
  // A stadium in the trainer's entry is refused, and so is a trainer who isn't owned.
  for (const int card : {squad[20], squad[21], strangers[20]}) {
    valid.addOns[TrainerEntry] = card;
    EXPECT_EQ(FirstFlaw(valid, owned), card == squad[20] ? Flaw::None : Flaw::Unsound);
  }
}

TEST(LineupRules, AutocompleteTakesTheStrongestThenWeakerOnesThenASmallerBench) {
  const std::vector<int> squad = Squad("norrhamn");
  Owned owned = OneOfEach(squad);
  // A second trainer, whom the club's own one has to beat.
  owned[Squad("veslo")[20]] = 1;

  const Lineup best = Autocomplete({}, owned);
  EXPECT_THAT((std::array{best.Count(Defence), best.Count(Midfield), best.Count(Attack), best.Count(Bench)}),
              testing::ElementsAre(4, 3, 3, 5));
  EXPECT_EQ(best.slots[0], squad[0]);
  EXPECT_THAT(best.addOns, testing::ElementsAre(squad[22], squad[20], squad[21], squad[23]));
  EXPECT_EQ(best.slots[FirstSlot(Defence) + 2], NoCard) << "four defenders stand evenly";
  const int treasure = std::ranges::find(best.slots, squad[19]) - best.slots.begin();
  EXPECT_EQ(FactsOf(squad[19]).slotBonus[treasure], 4) << "as near to his best place as that allows";

  // A limit one point below the best sum costs strength but no substitute, while 2700 shrinks the
  // bench to three. 2000 is out of reach: a line-up still comes back, and FirstFlaw reports it as
  // over the limit.
  const Lineup weaker = Autocomplete({}, owned, best.CardSum() - 1), small = Autocomplete({}, owned, 2700);
  EXPECT_EQ(weaker.Count(Bench), 5);
  EXPECT_THAT(best.CardSum() - weaker.CardSum(), testing::AllOf(testing::Gt(0), testing::Lt(80)));
  EXPECT_EQ(small.Count(Bench), 3);
  EXPECT_EQ(FirstFlaw(small, owned, 2700), Flaw::None);
  EXPECT_EQ(FirstFlaw(Autocomplete({}, owned, 2000), owned, 2000), Flaw::OverLimit);

  for (const auto& club : Backend::Catalogue::Clubs) owned[Squad(club.uid)[0]] = 1;
  // Also called with NoCard for the empty places, so FactsOf has to accept that.
  const auto isKeeper = [](int card) { return FactsOf(card).Fits(0); };
  EXPECT_EQ(std::ranges::count_if(Autocomplete({}, owned).slots, isKeeper), 2)
      << "only one sits on the bench";
}

// Whether the cards allow a line-up with ten players in three lines of five, worked out by counting.
bool AllowALineup(const Owned& owned) {
  // Ten players can stand if no set of lines is a bottleneck. For each set, five places per line
  // in it are added to the cards that can play outside it, and the smallest total is the most that
  // can stand. With eight cards for defence alone and four for midfield alone, the set of just the
  // defence gives 5 + 4 = 9, so twelve cards aren't enough.
  int keepers = 0, most = 99;
  for (const auto& [card, copies] : owned) keepers += FactsOf(card).Fits(0);
  for (unsigned full = 0; full < 8; ++full) {
    int places = 5 * std::popcount(full);
    for (const auto& [card, copies] : owned)
      places += std::ranges::any_of(FactsOf(card).lines,
                                    [&](Line line) { return line && !(full >> (line - 1) & 1); });
    most = std::min(most, places);
  }
  return keepers > 0 && most >= 10 && owned.size() >= 14;
}

TEST(LineupRules, AnElevenIsSpreadOverThePitch) {
  for (const auto& club : Backend::Catalogue::Clubs) {
    const Lineup lineup = Autocomplete({}, OneOfEach(Squad(club.uid)));
    for (const Line line : {Defence, Midfield, Attack}) {
      // Offsets from the middle place cancel out in an even line: four players stand at -2, -1, 1
      // and 2.
      int lean = 0;
      for (int place = -2; place <= 2; ++place)
        if (lineup.slots[FirstSlot(line) + 2 + place] != NoCard) lean += place;
      EXPECT_EQ(lean, 0) << club.uid << " " << line;
    }
  }
}

TEST(LineupRules, AutocompleteKeepsWhatStandsAndFailsOnlyWhenItMust) {
  Random random(5);
  // Counted so that the test can't pass merely because few rounds got as far as the checks.
  int playable = 0, limited = 0;
  for (int round = 0; round < 3000; ++round) {
    Owned owned;
    for (int left = 12 + random.Below(14); left > 0; --left)
      owned[AllPlayers()[random.Below(AllPlayers().size())]->id] = 1;
    const Lineup whole = Autocomplete({}, owned);
    ASSERT_EQ(FirstFlaw(whole, owned) == Flaw::None, AllowALineup(owned)) << round;
    if (FirstFlaw(whole, owned) != Flaw::None) continue;
    ++playable;

    Lineup begun = whole;
    // About one place in four keeps its card.
    for (int& card : begun.slots) card = random.Below(4) ? NoCard : card;
    const int limit = 2500 + random.Below(800);
    const Lineup filled = Autocomplete(begun, owned, limit);
    for (int slot = 0; slot < SlotCount; ++slot)
      ASSERT_TRUE(begun.slots[slot] == NoCard || begun.slots[slot] == filled.slots[slot]);
    ASSERT_EQ(FirstFlaw(filled, owned), Flaw::None) << round;
    // Going over the limit is accepted only if the strongest line-up was over it too.
    if (filled.CardSum() > limit) ASSERT_LT(limit, whole.CardSum());
    limited += filled.CardSum() <= limit && limit < whole.CardSum();
  }
  EXPECT_GT(playable, 1500);
  EXPECT_GT(limited, 500);
}

TEST(LineupRules, ALineupThatMoreCardsCannotRepairIsBuiltFromScratch) {
  const std::vector<int> squad = Squad("norrhamn");
  // Both keepers sit on the bench, so filling empty places can't supply one for the goal.
  Lineup benched;
  benched.slots[16] = squad[0];
  benched.slots[17] = squad[1];
  EXPECT_EQ(MadePlayable(benched, OneOfEach(squad))->slots[0], squad[0]);
  EXPECT_FALSE(MadePlayable({}, OneOfEach({squad.begin() + 2, squad.end()})));
}

TEST(LineupRules, AComputersLineupIsNearItsSumAndMeetsTheRestriction) {
  const Restriction noLegends{.maxCardSum = 2950, .deniedEditions = {"legends"}};
  for (int club = 0; club < 20; ++club) {
    const std::string_view uid = Backend::Catalogue::Clubs[club].uid;
    const Lineup lineup = LineupFor(uid, 2800 + 25 * club);
    EXPECT_NEAR(lineup.CardSum(), 2800 + 25 * club, 25);
    // Clubs 7 to 12 are asked for sums from 2975 to 3100, where 14 cards must be the club's own;
    // for the other sums six are enough.
    EXPECT_GE(CountOf(lineup, club), club >= 7 && club <= 12 ? 14 : 6) << uid;
  }
  const Lineup restricted = LineupFor("veslo", 3200, noLegends);
  EXPECT_FALSE(FindViolation(restricted, noLegends));
  EXPECT_NEAR(restricted.CardSum(), 2950, 25);
  // A sum that is too high is no single card's fault, so this violation names none.
  EXPECT_EQ(FindViolation(LineupFor("veslo", 3000), {.maxCardSum = 2950})->card, NoCard);
  EXPECT_EQ(FindViolation(LineupFor("veslo", 3200), {.deniedSubTypes = {"goal_stopper"}})->card,
            Squad("veslo")[0]);
  // That edition has no keeper.
  EXPECT_THROW(LineupFor("veslo", 3000, {.allowedEditions = {"legends"}}), std::invalid_argument);
}

}  // namespace
