/*
 * Checks the rules of the classic game directly, without a server: values, verdicts, add-ons,
 * penalties, substitutes, scouting and what each side may see. The fixture holds one game between
 * two fixed clubs, and PlayRound bends the training of a card to get the lead that a test needs. A
 * game alternates between showing, which GoOn passes, and waiting for a move of the actor, which
 * Make accepts or refuses. The later tests play thousands of matches between computers or build
 * many lineups, and compare averages within a tolerance.
 */
#include <gmock/gmock.h>

#include "backend/catalogue/Cards.h"
#include "backend/catalogue/Clubs.h"
#include "backend/rules/ClassicComputer.h"
#include "backend/rules/Restriction.h"

using namespace Backend::Rules;
using namespace Backend::Rules::Classic;
using Backend::Strength;

namespace {

int IdOf(std::string_view type, int number = 0) { return Backend::CardsOfType(type).at(number)->id(); }

// Builds a complete lineup from one card of each kind in the club, without training. The add-ons
// are one copy of the first modification and two each of the second and of the action, and the
// counting tests rely on these numbers.
Team TeamOf(std::string_view club) {
  std::vector<int> squad;
  for (const auto* card : Backend::CardsOfClub(club)) squad.push_back(card->id());
  return {Autocomplete({}, OneOfEach(squad)),
          {},
          {{IdOf("modification"), 1}, {IdOf("modification", 1), 2}, {IdOf("action"), 2}}};
}

// Ends only at a slot that holds a card, so there must be one at or after from.
int FirstHeld(const Side& side, int from = 0) { return side.Holds(from) ? from : FirstHeld(side, from + 1); }

class ClassicRules : public testing::Test {
 protected:
  // A new game begins with something to show, and moves are possible only after it.
  ClassicRules() {
    while (game.IsShowing()) game.GoOn();
  }

  // Trains the two cards so that team A's is ahead by this much, and goes on to the end of the playback.
  void PlayRound(Letter letterOfA, int lead, AddOns addOnsOfA = NoAddOns) {
    const int slots[] = {FirstHeld(a), FirstHeld(b)};
    // For example, if B has 50, A has 44 and the lead is to be 5, the training is 5 + 50 - 44 = 11
    // and A reaches 55. This counts on A's card having no training yet. The 0 in second place
    // leaves the stars alone.
    const int more =
        lead + b.ValuesOf(slots[1]).For(AnswerTo(letterOfA)) - a.ValuesOf(slots[0], addOnsOfA).For(letterOfA);
    a.slots[slots[0]].training = {more, 0, more, more};
    const Play plays[] = {{slots[0], letterOfA, addOnsOfA}, {slots[1], AnswerTo(letterOfA)}};
    // The plays are indexed by side and taken for whoever has the turn, so the helper works
    // whichever side begins the round.
    for (int picks = 0; picks < 2; ++picks) ASSERT_TRUE(game.Make(game.actor, plays[game.actor]));
    game.GoOn();
  }

  Game game{{TeamOf("norrhamn"), TeamOf("veslo")}, 0};
  // References into game, so they must be declared after it. They also see the changes when a test
  // assigns a saved game to it.
  Side &a = game.sides[0], &b = game.sides[1];
};

TEST(ClassicVerdict, FollowsValuesStarsAndFouls) {
  // Lead and starLead are those of side 0. With A, a lead of 8 is still a foul and 9 wins
  // outright, while D at -8 is the same duel with side 1 better. With G both foul at a distance of
  // 2, and 3 decides. Stars count only when the values are equal.
  const struct {
    Letter letter;
    int lead, starLead;
    Verdict::Kind kind;
    int better;
  } cases[] = {{Letter::A, 9, -1, Verdict::Higher, 0},    {Letter::A, 8, 0, Verdict::Foul, 0},
               {Letter::A, 1, 0, Verdict::Foul, 0},       {Letter::A, -1, 1, Verdict::Higher, 1},
               {Letter::D, -8, 0, Verdict::Foul, 1},      {Letter::D, 1, 0, Verdict::Higher, 0},
               {Letter::G, -2, 0, Verdict::BothFoul, 1},  {Letter::G, -3, 0, Verdict::Higher, 1},
               {Letter::G, 0, -1, Verdict::MoreStars, 1}, {Letter::A, 0, 0, Verdict::Draw, 0}};
  for (const auto& [letter, lead, starLead, kind, better] : cases) {
    const Verdict verdict = Judge(letter, {50 + lead, 3 + starLead, 50 + lead, 50 + lead}, {50, 3, 50, 50});
    EXPECT_EQ(std::pair(verdict.kind, verdict.better), std::pair(kind, better)) << lead;
  }
}

TEST_F(ClassicRules, ValuesAddTrainingSlotOwnClubsAddOnsAndWhatIsPlayed) {
  Team team = TeamOf("norrhamn");
  const int defender = Backend::CardsOfClub("norrhamn")[2]->id();
  const int slot = std::ranges::find(team.lineup.slots, defender) - team.lineup.slots.begin();
  team.training[defender] = {3, 0, 0, 0};
  // A stadium of another club, so that the own one adds nothing to the sum expected below.
  team.lineup.addOns[StadiumEntry] = TeamOf("veslo").lineup.addOns[StadiumEntry];
  const Side side = Game({team, team}, 0).sides[0];

  const int all = 4 + 2 + 2 + FactsOf(defender).slotBonus[slot];  // trainer, both crests, slot
  const Values plain = FactsOf(defender).values + Values{3 + all, 1, all, all};
  EXPECT_EQ(side.ValuesOf(slot), plain);
  // Add-ons are given in the order partner, modification, action, with -1 for none.
  EXPECT_EQ(side.ValuesOf(slot, {side.keeper, IdOf("modification"), IdOf("action")}),
            (plain + Values{10 + 12, 0, 8, 4 + 4}));
}

TEST_F(ClassicRules, AddOnsAreCountedAndTheBonusIsRequiredAtTheEnd) {
  const int once = IdOf("modification"), twice = IdOf("modification", 1), action = IdOf("action");
  const int partner = FactsOf(a.keeper).partner;
  EXPECT_THAT(a.Offer(0, Modification), testing::ElementsAre(once, twice, twice));
  // Three refusals: a partner from the other team, an action in the place of a modification, and a
  // modification that the team does not own.
  for (const AddOns wrong : {AddOns{b.keeper, -1, -1}, {-1, action, -1}, {-1, IdOf("modification", 2), -1}})
    EXPECT_FALSE(game.Make(0, Play{0, Letter::A, wrong}));

  PlayRound(Letter::D, 20, {partner, once, action});
  // The partner lends his help without being played, so he is still in his slot.
  EXPECT_EQ(std::ranges::count(a.slots, partner, &Slot::card), 1);
  EXPECT_THAT(a.Offer(1, Modification), testing::ElementsAre(twice, twice));
  EXPECT_TRUE(a.Offer(1, Bonus).empty());
  EXPECT_EQ(game.actor, 1);
  PlayRound(Letter::D, 20, {-1, twice, -1});
  // One copy of the second modification is left, yet nothing is offered: two modifications in a
  // match are the limit.
  EXPECT_TRUE(a.Offer(1, Modification).empty());

  // Jumps to the last round by hand, with side 1 to begin.
  game.round = Rounds;
  game.actor = 1;
  // Side 1 has not used its action and is refused without it. Side 0, which played one in its
  // first round, may go without, but must answer G with G.
  EXPECT_FALSE(game.Make(1, Play{FirstHeld(b), Letter::G}));
  EXPECT_TRUE(game.Make(1, Play{FirstHeld(b), Letter::G, {-1, -1, action}}));
  EXPECT_FALSE(game.Make(0, Play{FirstHeld(a), Letter::A}));
  EXPECT_TRUE(game.Make(0, Play{FirstHeld(a), Letter::G}));
}

TEST_F(ClassicRules, ACardThatIsPlayedForAnAbsentPlayerHasItsBestLetterAndRequiredAddOns) {
  const int slot = FirstHeld(a, 5);
  // Raises only the first value, by so much that D is the best letter whatever card is in the
  // slot.
  a.slots[slot].training = {90, 0, 0, 0};
  const Play lead = PlayCard(game.SeenBy(0), slot);
  EXPECT_EQ(lead, (Play{slot, Letter::D}));
  EXPECT_TRUE(game.Make(0, lead));
  game.round = Rounds;
  // In the last round Make refuses a play without the required add-on, so this passes only if
  // PlayCard has added it.
  EXPECT_TRUE(game.Make(1, PlayCard(game.SeenBy(1), FirstHeld(b))));
}

TEST_F(ClassicRules, APenaltyIsTakenAgainstTheLastKeeperAndRevealsBoth) {
  for (const bool isGoal : {true, false}) {
    const int before = a.score, keeper = TeamOf("veslo").lineup.slots[0];
    // A lead of 5 with A lies between 1 and 8 and is therefore a foul, which leads to the penalty.
    PlayRound(Letter::A, 5);  // the first round plays both keepers, who leave the pitch
    ASSERT_EQ(game.phase, Phase::PickShooter);
    int shooter = FirstHeld(a);
    // A shot is saved if the shooter's strike and the keeper's saves have a bit in common. The
    // loop skips shooters until that matches the wanted result.
    while (bool(FactsOf(a.slots[shooter].card).strike & FactsOf(keeper).saves) == isGoal)
      shooter = FirstHeld(a, shooter + 1);
    // Only the side that was fouled may shoot.
    EXPECT_FALSE(game.Make(1, Shoot{shooter}));
    EXPECT_TRUE(game.Make(0, Shoot{shooter}));
    game.GoOn();
    EXPECT_EQ(a.score - before, isGoal);
    EXPECT_EQ(game.SeenBy(1).sides[0].slots[shooter].card, a.slots[shooter].card);
    EXPECT_EQ(game.SeenBy(0).sides[1].keeper, keeper);
  }
}

TEST_F(ClassicRules, TwoSubstitutesTakeTheFreedSlotOrAnEmptyOneOfTheirLetter) {
  const auto squad = Backend::CardsOfClub("norrhamn");
  a.slots[16].card = squad[1]->id();
  a.slots[17].card = squad[18]->id();
  int taken = FirstHeld(a, 11), empty = 11;
  while (a.Holds(empty)) ++empty;
  // The fields are who goes out, the bench slot and where the new card goes. Refused are a card in
  // a line that is not its own, a slot held by someone else, an empty slot to leave, and a bench
  // slot as the target.
  for (const Substitute wrong :
       {Substitute{taken, 16, taken}, {0, 17, taken}, {empty, 17, empty}, {0, 17, 18}})
    EXPECT_FALSE(game.Make(0, wrong));

  EXPECT_TRUE(game.Make(0, Substitute{0, 16, 0}));
  EXPECT_EQ(a.keeper, squad[1]->id());
  EXPECT_TRUE(game.Make(0, Substitute{0, 17, empty}));
  EXPECT_FALSE(a.Holds(0));
  // Slot 0 is empty now, but the last keeper is remembered, since penalties are still taken
  // against him.
  EXPECT_EQ(a.keeper, squad[1]->id());
  EXPECT_FALSE(a.CanSubstitute());
  a.slots[18].card = squad[17]->id();
  EXPECT_FALSE(game.Make(0, Substitute{taken, 18, taken}));
}

TEST_F(ClassicRules, WhoIsNotAheadScoutsAfterTheFourthRound) {
  const Game start = game;
  // Side 0 wins two rounds and loses the third. Winning the fourth makes it 3:1 and only side 1
  // scouts, while losing it makes it 2:2 and both do, side 0 first.
  for (const auto& [lastLead, scouts] : {std::pair{20, std::vector{1}}, {-20, {0, 1}}}) {
    game = start;
    for (const int lead : {20, 20, -20, lastLead}) PlayRound(Letter::G, lead);
    for (const int scout : scouts) {
      EXPECT_EQ(game.SeenBy(scout).sides[1 - scout].slots[16].card, HiddenCard);
      // A card that is already face up can't be scouted.
      game.sides[1 - scout].slots[1].revealed = true;
      EXPECT_FALSE(game.Make(scout, Scout{1}));
      EXPECT_TRUE(game.Make(scout, Scout{16}));
      EXPECT_EQ(game.SeenBy(scout).sides[1 - scout].slots[16].card, game.sides[1 - scout].slots[16].card);
      game.GoOn();
    }
    EXPECT_EQ(std::pair(game.round, game.phase), std::pair(5, Phase::PickCard));
  }
}

TEST_F(ClassicRules, AViewDoesNotDependOnWhatIsHidden) {
  Game other = game;
  // The two games differ in the order of the bench, in training and in the add-ons played, but not
  // in slot and letter. Side 1 must see no difference, not even in the number of add-ons, while
  // side 0 does.
  std::swap(other.sides[0].slots[16], other.sides[0].slots[17]);
  other.sides[0].slots[0].training = {3, 0, 0, 0};
  game.Make(0, Play{0, Letter::D, {-1, IdOf("modification"), -1}});
  other.Make(0, Play{0, Letter::D, {-1, IdOf("modification", 1), IdOf("action")}});
  EXPECT_TRUE(game.SeenBy(1) == other.SeenBy(1));
  EXPECT_FALSE(game.SeenBy(0) == other.SeenBy(0));
}

// Buying cards of many clubs gives a higher card sum, but hardly a stronger team.
TEST(ClassicLineups, AComputersLineupIsAsStrongAsAPersonsWhateverHeHasBought) {
  Random random(3);
  Owned owned = OneOfEach(TeamOf("norrhamn").lineup.Players());
  for (const int bought : {0, 60}) {
    for (int i = 0; i < bought; ++i) owned[AllPlayers()[random.Below(AllPlayers().size())]->id] = 1;
    Team own = TeamOf("norrhamn");
    own.lineup = Autocomplete({}, owned);
    double share = 0;
    constexpr int Matches = 1000;
    Team other = own;
    for (int match = 0; match < Matches; ++match) {
      // A new opponent every 100 matches, so the ten of them come from the clubs at index 0, 2, 4
      // and so on up to 18.
      if (match % 100 == 0)
        other.lineup = LineupAgainst(own.lineup, Backend::Catalogue::Clubs[match / 50].uid);
      Game game({own, other}, match % 2);
      while (game.phase != Phase::Over)
        game.IsShowing()
            ? game.GoOn()
            : void(game.Make(game.actor, ChooseMove(game.SeenBy(game.actor), Strength::Regular, random)));
      // A win counts 1, a draw 0.5 and a loss 0, whatever the margin: at 3:1 the difference is
      // clamped to 1, which gives 0.5 + 0.5.
      share += (0.5 + 0.5 * std::clamp(game.sides[0].score - game.sides[1].score, -1, 1)) / Matches;
    }
    EXPECT_NEAR(share, 0.5, 0.12) << bought;
  }
}

TEST(ClassicLineups, WithinACardSumMoreCardsMakeAStrongerTeamThanTheFirstSixteen) {
  Random random(3);
  std::map<int, double> gains;  // by card sum
  for (const auto& club : Backend::Catalogue::Clubs) {
    // The squad without its treasure, its star forward, the winter cards and the crests.
    std::vector<int> first;
    for (const auto* card : Backend::CardsOfClub(club.uid)) first.push_back(card->id());
    // Erased from the highest index down, so that the lower ones still point at the intended
    // cards.
    for (const int later : {23, 22, 19, 14, 13, 7}) first.erase(first.begin() + later);
    Owned owned = OneOfEach(first);
    const Lineup before = Autocomplete({}, owned);
    for (int bought = random.Below(400); bought > 0; --bought)
      owned[random.Pick(Backend::AllCards())->id()] = 1;

    Lineup begun;
    // The last slot is the only one given in advance, and filling up the lineup must leave it as
    // it is.
    begun.slots[SlotCount - 1] = before.slots[SlotCount - 1];
    for (const int limit : {2950, 3000, 3100}) {
      // A lineup that is above the limit itself would be no fair measure.
      if (before.CardSum() > limit) continue;
      const Lineup filled = BestAutocomplete(begun, owned, limit);
      EXPECT_EQ(FirstFlaw(filled, owned, limit), Flaw::None);
      EXPECT_EQ(filled.slots[SlotCount - 1], begun.slots[SlotCount - 1]);
      // The factor 1.0 keeps the division from being cut to a whole number. A strength of 1050
      // against 1000 is a gain of 0.05. A single club may lose up to 5 percent, but the sum for
      // each limit must be positive.
      const double gain = 1.0 * StrengthOnPitch(filled) / StrengthOnPitch(before) - 1;
      EXPECT_GT(gain, -0.05);
      gains[limit] += gain;
    }
  }
  EXPECT_EQ(gains.size(), 3u);
  for (const auto& [limit, gain] : gains) EXPECT_GT(gain, 0) << limit;
}

TEST(ClassicLineups, EvenTheWeakestTeamMeetsACompleteOne) {
  auto players = AllPlayers();
  std::ranges::sort(players, {}, [](const Facts* player) { return player->values.Total(); });
  int wanted[] = {1, 5, 5, 3};  // of each line
  Owned weakest;
  // Goes from the weakest player up and takes the first 1, 5, 5 and 3 of the four lines, 14 in
  // all. Counters that fall below zero stay there and take nobody else.
  for (const Facts* player : players)
    if (wanted[player->lines[0]]-- > 0) weakest[player->id] = 1;
  EXPECT_GE(LineupAgainst(Autocomplete({}, weakest), "norrhamn").Players().size(), 14u);
}

class ClassicComputers : public testing::TestWithParam<std::pair<Strength, Strength>> {};

TEST_P(ClassicComputers, PlayFairAndTheStrongerOneWins) {
  std::vector<Team> teams;
  for (const auto& club : Backend::Catalogue::Clubs) {
    teams.push_back(TeamOf(club.uid));
    teams.back().lineup = LineupFor(club.uid, 3050);
  }
  constexpr int Matches = 2000;
  const auto [stronger, weaker] = GetParam();
  Random random(7);
  double ofStronger = 0, ofCoinWinner = 0, draws = 0;
  std::set<Verdict::Kind> verdicts;
  for (int match = 0; match < Matches; ++match) {
    // The stronger computer changes seats with each match, so an advantage of one seat evens out.
    const int seat = match % 2;
    Game game({teams[random.Below(teams.size())], teams[random.Below(teams.size())]}, random.Below(2));
    while (game.phase != Phase::Over) {
      if (game.phase == Phase::Duel) verdicts.insert(game.Judged().kind);
      if (game.IsShowing())
        game.GoOn();
      else
        ASSERT_TRUE(game.Make(
            game.actor, ChooseMove(game.SeenBy(game.actor), game.actor == seat ? stronger : weaker, random)));
    }
    const auto points = [&](int of) {
      return 0.5 + 0.5 * std::clamp(game.sides[of].score - game.sides[1 - of].score, -1, 1);
    };
    ofStronger += points(seat) / Matches;
    ofCoinWinner += points(game.coinWinner) / Matches;
    draws += (points(0) == 0.5) / double{Matches};
  }
  RecordProperty("shares", testing::PrintToString(std::tuple(ofStronger, ofCoinWinner, draws)));
  // Pairings of equal strength have no favourite and are played only for the checks that follow.
  if (stronger != weaker) EXPECT_GE(ofStronger, 0.57);
  EXPECT_NEAR(ofCoinWinner, 0.5, 0.08);
  EXPECT_LT(draws, 1.0 / 3);
  // All five kinds of verdict have to occur in real play, not just in the table of cases.
  EXPECT_EQ(verdicts.size(), 5u);
}

using enum Strength;
INSTANTIATE_TEST_SUITE_P(Pairings, ClassicComputers,
                         testing::Values(std::pair{Regular, Rookie}, std::pair{Champion, Regular},
                                         std::pair{Champion, Rookie}, std::pair{Rookie, Rookie},
                                         std::pair{Regular, Regular}, std::pair{Champion, Champion}));

}  // namespace
