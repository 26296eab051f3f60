/*
 * Checks the rules of a cup without a server: how eight places play down to one winner, which uids
 * name a cup, and whether generated lineups are valid. A cup is filled by Join, begun by Start and
 * then moved on by deadlines, decided ties and the presence of its people. The tests follow its
 * stage from outside and read the ranks of all places in the end.
 */
#include <gmock/gmock.h>

#include "backend/catalogue/Clubs.h"
#include "backend/rules/Cup.h"
#include "backend/rules/CupTimetable.h"
#include "backend/rules/LentCards.h"

using namespace Backend::Rules;
using Stage = Cup::Stage;
using testing::ElementsAre;

namespace {

// Places 0 and 2 are people.
Cup Started(bool withLineups = false) {
  Cup cup;
  for (int place = 0; place < Cup::Places; ++place) cup.Join(place, place == 0 || place == 2);
  cup.Start(withLineups);
  return cup;
}

std::vector<int> Ranks(const Cup& cup) {
  std::vector<int> ranks;
  for (int place = 0; place < Cup::Places; ++place) ranks.push_back(cup.Rank(place));
  return ranks;
}

}  // namespace

TEST(CupRules, ThreeRoundsGiveEverybodyHisRank) {
  // Ties 0 to 3 pair neighbouring places, 4 and 5 are the semi-finals, 6 is the final. A draw goes
  // to the side with the lower number, so 3000 against 2900 sends place 5 on; with equal numbers
  // the second argument names the side. Place 7 passes tie 3 despite 4:0, because the other side
  // gave up.
  const Cup::Result results[] = {{.goals = {2, 1}},
                                 {.goals = {0, 3}},
                                 {.goals = {1, 1}, .drawGoesTo = Cup::SideForDraw({3000, 2900}, 0)},
                                 {.goals = {4, 0}, .gaveUp = {true, false}},
                                 {.goals = {2, 2}, .drawGoesTo = Cup::SideForDraw({2900, 3000}, 1)},
                                 {.goals = {0, 0}, .drawGoesTo = Cup::SideForDraw({2900, 2900}, 1)},
                                 {.goals = {1, 2}}};
  Cup cup = Started();
  for (int tie = 0; tie < Cup::Ties; ++tie) {
    // The final isn't running yet at this point, not even in its own turn, where the countdown
    // comes first. If this counted, place 0 would win the cup 9:0.
    cup.Decide(Cup::Final, {.goals = {9, 0}});
    if (cup.stage == Stage::Countdown) cup.Deadline();
    ASSERT_TRUE(cup.IsRunning(tie)) << tie;
    cup.Decide(tie, results[tie]);
    cup.Decide(tie, {.goals = {0, 9}});
    if (tie == Cup::Final - 1) EXPECT_EQ(cup.CountLeft(), 2);
  }
  EXPECT_EQ(cup.stage, Stage::Over);
  EXPECT_THAT(Ranks(cup), ElementsAre(2, 5, 5, 3, 5, 3, 5, 1));
}

TEST(CupRules, ARoundWaitsForThoseWhoAreStillIn) {
  Cup cup = Started(true);
  cup.SetPresent(0, false);
  cup.HandInLineup(0);
  EXPECT_EQ(cup.stage, Stage::Lineups);
  cup.HandInLineup(2);
  EXPECT_EQ(cup.stage, Stage::Gathering);
  // The first deadline ends the gathering without place 0, the second ends the countdown and
  // starts the matches.
  cup.Deadline();
  cup.Deadline();
  cup.SetPresent(2, false);
  // Ties 0, 2 and 3 end 1:0 and tie 1 ends 0:1, so place 0 is through and place 2 is out. The next
  // round then waits for place 0 alone.
  for (const int tie : {0, 1, 2, 3}) cup.Decide(tie, {.goals = {tie != 1, tie == 1}});
  EXPECT_EQ(cup.stage, Stage::Gathering);
  cup.SetPresent(0, true);
  EXPECT_EQ(cup.stage, Stage::Countdown) << "the other one is away, but out";
  EXPECT_EQ(cup.round, 2);
}

TEST(CupRules, ASurrenderGivesTheNextOpponentTheMatch) {
  Cup cup = Started();
  EXPECT_TRUE(cup.Surrender(1));
  EXPECT_FALSE(cup.Surrender(1));
  EXPECT_EQ(cup.NextTie(0), 4);
  cup.Deadline();
  EXPECT_FALSE(cup.Surrender(2)) << "his match runs";
  EXPECT_TRUE(cup.Surrender(0)) << "before his next opponent is known";
  for (const int tie : {1, 2, 3}) cup.Decide(tie, {.goals = {1, 0}});
  EXPECT_EQ(cup.NextTie(2), Cup::Final);
  // Rank 0 means still in the cup. Place 0 had won its first tie by surrender, so giving up
  // afterwards still earns it a semi-finalist's 3.
  EXPECT_THAT(Ranks(cup), ElementsAre(3, 5, 0, 5, 0, 5, 0, 5));
}

TEST(CupRules, OnlyACupOfTheTimetableIsFoundByItsUid) {
  const auto listed = CupLobbies()[0].Listed(4010);
  EXPECT_EQ(listed.front().start, 4000);
  EXPECT_EQ(listed.back().start, 4280);
  EXPECT_EQ(Fixture::Find(listed[1].Uid()), listed[1]);
  // A number that can be parsed isn't enough: 4001 lies between two starts, and a leading zero or
  // a minus sign is refused too.
  for (const char* uid :
       {"", "4000", "cups_open_4001", "cups_open_04000", "cups_open_-40", "cups_masters_4000"})
    EXPECT_FALSE(Fixture::Find(uid)) << uid;
}

TEST(CupRules, LentCardsAndComputersLineupsAreValid) {
  Random random(1);
  const Restriction oneClub{.oneClub = true};
  for (const auto& club : Backend::Catalogue::Clubs) {
    const Owned thirty = OneOfEach(DrawThirty(random));
    EXPECT_EQ(thirty.size(), 30u);
    EXPECT_EQ(FirstFlaw(Autocomplete({}, thirty), thirty), Flaw::None);

    Lineup own = LineupFor(club.uid, 3200, oneClub);
    EXPECT_FALSE(FindViolation(own, oneClub)) << club.uid;
    // The check below counts just the players as owned, so an add-on left in the lineup would be a
    // flaw.
    own.addOns.fill(NoCard);
    const Lineup swapped = SwapEight(own, random);
    EXPECT_EQ(FirstFlaw(swapped, OneOfEach(swapped.Players())), Flaw::None);
    EXPECT_EQ(std::ranges::count_if(swapped.Players(), [&](int card) { return !own.Has(card); }), 8);
    EXPECT_TRUE(FindViolation(swapped, oneClub));
  }
}
