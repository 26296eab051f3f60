/*
 * Checks the weekly divisions and the rankings on a running server: who rises and drops, what a
 * season's end pays, and how it copes with a crash or a wrong clock. Players get their experience
 * by grants or matches, then the calendar is moved past a Monday, which closes the season and
 * sorts everyone into the next. `Running` and `TableNow` look at the season of the moment, so
 * their answers change with the calendar. A season needed later must be fetched before the date
 * moves.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "backend/club/MatchPay.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/standings/Standings.h"
#include "tests/game/ServerTest.h"

namespace {

using namespace Backend;
using testing::ElementsAre;
using namespace std::string_view_literals;

// Three hours and more before the week ends, and one minute after the next has begun.
constexpr const char *Sunday = "2026-03-15 20:00", *NextMonday = "2026-03-16 00:01",
                     *Table = "Divisions.Hub.Standings";

// Takes keys only. Each step but the last must lead to a dictionary. The inner value is made
// before the old one is overwritten, so it does not vanish along with its parent.
Value At(Value value, std::initializer_list<const char*> path) {
  for (const char* key : path) value = Value(value.As<ValueDictionary>().Get(key));
  return value;
}

class StandingsServerTest : public ServerTest {
 protected:
  StandingsServerTest() : ServerTest(true) {}

  Season Running() { return Server().Feature<Seasons>().Running(); }
  // The division has to exist, as the pointer found is used unchecked.
  std::vector<Standing> TableNow(std::string_view uid) {
    return TableOf(Server(), *Division::Find(uid), Running());
  }
  // With 0 the player stays outside the divisions. He enters the last one only by a match, even a
  // lost one.
  Player WithXp(int xp) {
    const Player player = Server().players.Create();
    player.Grant({.classicXp = xp});
    return player;
  }
  void Play(const Player& player, Outcome outcome) {
    // The counter gives each match of a test its own uid, so no two are taken for the same one.
    PayMatch({.uid = ToText(++matches),
              .sides = {{{player, outcome}, {Server().players.ComputerByLot(Strength::Regular)}}}});
  }

  int matches = 0;
};

TEST_F(StandingsServerTest, ThoseWhoAreMarkedChangePlacesAndTheTablesAreKept) {
  SetCalendar(Sunday);
  const Season season = Running();
  std::vector<Standing> before;
  for (const Division& division : Division::All()) {
    const auto table = TableNow(division.uid);
    SCOPED_TRACE(division.uid);
    ASSERT_EQ(table.size(), division.level == 5 ? 40u : 20u);
    // Indexed by the division's level. In level 2, for example, the first two of 20 rise and the
    // last six drop. As the tables keep their sizes on Monday, as many have to come into a
    // division as leave it.
    constexpr int Rising[] = {0, 0, 2, 2, 0, 18}, Dropping[] = {0, 6, 6, 2, 0, 0};
    for (int place = 0; const Standing& row : table) {
      EXPECT_EQ(row.Rises(), place < Rising[division.level]);
      EXPECT_EQ(row.Drops(), place >= std::ssize(table) - Dropping[division.level]);
      // Without experience there is no rank, whatever the place in the table.
      EXPECT_EQ(row.rank, row.xp ? place + 1 : 0);
      EXPECT_EQ((row.won + row.drawn + row.lost) % 7, 0);
      // Three neighbors feed one division above: numbers 1 to 3 lead to 1, and number 4 to (4 + 2)
      // / 3 = 2.
      if (division.level == 3 && row.Rises()) EXPECT_EQ(row.next->number, (division.number + 2) / 3);
      ++place;
    }
    EXPECT_TRUE(std::ranges::is_sorted(table, std::greater(), &Standing::xp));
    before.insert(before.end(), table.begin(), table.end());
  }

  SetCalendar(NextMonday);
  // Walks through the rows of Sunday in step with the closed tables, so divisions and rows must
  // come in the same order as before.
  auto was = before.begin();
  for (const Division& division : Division::All()) {
    EXPECT_EQ(TableNow(division.uid).size(), division.level == 5 ? 40u : 20u);
    for (const Standing& kept : TableOf(Server(), division, season)) {
      EXPECT_EQ(std::tuple(kept.player.uid, kept.xp, kept.next),
                std::tuple(was->player.uid, was->xp, was->next));
      // The step forward belongs in this last check, after the others have used the row. It shows
      // that each player is now where his row had said he would go.
      EXPECT_EQ(DivisionOf(kept.player), was++->next);
    }
  }
  EXPECT_EQ(was, before.end());
}

TEST_F(StandingsServerTest, WhatASeasonsEndBrings) {
  // The order counts: `winner` and `second` have the same experience, and the one who had it first
  // takes the first place.
  const Player winner = WithXp(5000), second = WithXp(5000), modest = WithXp(1), luckless = WithXp(0),
               idle = WithXp(0);
  Play(luckless, Outcome::Loss);
  modest.Grant({.headToHeadXp = 5000});
  std::map<std::string, std::vector<std::string>> told;
  Server().events.On<Achieved>([&](const Achieved& event) {
    // Keeps only the prizes of divisions, as type, division and coins, in the order they are told.
    const Achievement& prize = event.achievement;
    if (prize.type.starts_with("division_"))
      told[event.player.uid].push_back(prize.type + " " + prize.args[1].As<std::string>() + " " +
                                       ToText(prize.coins));
  });
  const Season first = Running();
  SetCalendar(NextMonday);
  // Falls into the second week. This one point is why `second` still gets 50 coins when he drops,
  // while the winner, idle since, gets none.
  second.Grant({.classicXp = 1});
  SetCalendar("2026-03-23 00:01");

  EXPECT_THAT(told[winner.uid], ElementsAre("division_winner third_1 500", "division_relegated last 0"));
  EXPECT_THAT(told[second.uid], ElementsAre("division_promoted third_2 300", "division_relegated last 50"));
  EXPECT_THAT(told[modest.uid], ElementsAre("division_stayed last 100"));
  // He has played without earning a point, so he belongs to the last division but is told of no
  // prize.
  EXPECT_THAT(told[luckless.uid], ElementsAre());
  EXPECT_EQ(std::tuple(DivisionOf(luckless), DivisionOf(idle)), std::tuple(&Division::Last(), nullptr));
  // Each world has its own crown: `modest` has one point in the first and 5000 in the other.
  EXPECT_EQ(std::tuple(CrownsOf(winner, first).classic, CrownsOf(winner, first).headToHead,
                       CrownsOf(modest, first).classic, CrownsOf(modest, first).headToHead),
            std::tuple(true, false, false, true));
  EXPECT_EQ(std::tuple(DivisionsWon(winner), DivisionsWon(second)), std::tuple(1, 0));
  // The best division stays on record although he has dropped out of it by now.
  EXPECT_EQ(winner.XpProgress(Mode::Classic).Get("best_division_icon_classic"), Value("third_1"));
}

TEST_F(StandingsServerTest, ThePlaceOfADeletedAccountIsFilledFromBelow) {
  const Player ann = WithXp(5000);
  SetCalendar(NextMonday);
  Server().players.Remove(ann);
  // The gap stays open until the week ends. Only the closing fills it, and then both tables are
  // full again.
  ASSERT_EQ(TableNow("third_1").size(), 19u);
  SetCalendar("2026-03-23 00:01");
  EXPECT_EQ(std::tuple(TableNow("third_1").size(), TableNow("last").size()), std::tuple(20u, 40u));
}

TEST_F(StandingsServerTest, KilledWhileClosingItMovesAndPaysOnceAndCatchesUpInOrder) {
  const Player ann = WithXp(5000);
  const int coins = ann.Coins();
  const Season first = Running();
  // The server has to be stopped before the process splits, so that parent and child do not both
  // run on the same database.
  Stop();
  const pid_t child = fork();
  if (child == 0) {
    Start();
    // Dies in the middle of the closing, with no chance to tidy up. What was saved by then is all
    // that the next start finds.
    Server().events.On<SeasonClosed>([](const SeasonClosed&) { raise(SIGKILL); });
    SetCalendar(NextMonday);
    // Reached only if nothing killed the child. The parent then sees a normal exit and fails, and
    // the child never runs on into the other tests.
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));

  // Three Mondays have passed by now. The start has to finish the broken closing and then do the
  // others one by one, and the restart must not pay again.
  SetCalendar("2026-04-01 10:00");
  Start();
  Restart();
  EXPECT_EQ(ann.Coins(), coins + 500);
  std::vector<std::string_view> divisions;
  for (Season season = first; season <= Running(); season = season + 1)
    divisions.push_back(DivisionOf(ann, season)->uid);
  // The weeks from 9, 16, 23 and 30 March: up after the first, down after an idle second, then
  // staying.
  EXPECT_THAT(divisions, ElementsAre("last", "third_1", "last", "last"));
}

TEST_F(StandingsServerTest, AfterAClockThatWasWeeksAheadTheNextSeasonIsPlayedAndPaid) {
  Person& ann = NewPerson();
  const Season first = Running();
  // The clock changes while the server is down, so it meets the new time at its start.
  // `SetCalendar` alone lets time pass for a running server.
  const auto startAt = [this](const char* localTime) {
    Stop();
    SetCalendar(localTime);
    Start();
  };
  ann.player.Grant({.classicXp = 5000});
  startAt("2026-05-06 10:00");
  ann.player.Grant({.classicXp = 5000});
  SetCalendar("2026-05-11 00:01");
  ann.Connect();
  const auto open = ann.Ask("Training.Update").At("open").As<ValueDictionary>();
  const auto any = [&](const char* cards) { return open.At(cards).As<std::vector<int>>().front(); };
  // Begun under the wrong clock, the training would end in May. It must still be done an hour
  // after the clock is right again.
  ann.Ask("Training.Train", {{"player_card", any("available_player_cards")},
                             {"training_card", any("available_training_cards")}});

  startAt(AWednesdayMorning);
  // The first season stays closed and won, so the next one is running already, though its Monday
  // is still to come.
  EXPECT_EQ(std::pair(Running(), DivisionOf(ann.player)->uid), std::pair(first + 1, "third_1"sv));
  SetCalendar("2026-03-11 11:00");
  EXPECT_EQ(Server().database.Number("SELECT done FROM trainings"), 1);
  ann.player.Grant({.classicXp = 5000});
  const int coins = ann.player.Coins();
  // The season that began early lasts until its own end. One minute before it nothing may be paid.
  startAt("2026-03-22 23:59");
  EXPECT_EQ(std::pair(Running(), ann.player.Coins()), std::pair(first + 1, coins));
  startAt("2026-03-23 00:01");
  Restart();
  EXPECT_EQ(std::pair(Running(), ann.player.Coins()), std::pair(first + 2, coins + 500));

  startAt("2000-01-01 00:00");  // its battery is flat
  // A clock from long ago changes neither the season nor the record. The two wins are those of the
  // first two seasons, without the one from May.
  EXPECT_EQ(std::pair(Running(), DivisionsWon(ann.player)), std::pair(first + 2, 2));
}

TEST_F(StandingsServerTest, ATableOpensOnHisOwnPageWithThatSeasonsFigures) {
  Person& ann = NewPerson("de");
  ValueDictionary answer = ann.Ask(Table);
  // Without a division of his own he is shown the last one, along with the reason, in his
  // language.
  EXPECT_EQ(answer.Get("own_missing_reason"), Value(ann.player.Text("divisions.not_in_any")));
  EXPECT_EQ(At(answer, {"division", "name"}), Value("Offene Division"));

  ann.Heard();
  Play(ann.player, Outcome::Loss);
  EXPECT_EQ(ann.Await("Me.User").Get("division_icon_classic"), Value("last"));
  answer = ann.Ask(Table);
  // After a loss he has a row but no points, so the table opens on page 5, where he stands, and he
  // has no rank.
  EXPECT_EQ(
      std::tuple(At(answer, {"page", "current"}), At(answer, {"page", "own"}), At(answer, {"own", "rank"})),
      std::tuple(5, 5, 0));
  for (const char* key : {"own", "own_missing_reason"})
    EXPECT_FALSE(ann.Ask(Table, {{"division_uid", "first"}}).Has(key));

  // Twelve wins at 100 points make the 1200 of the first season. The draw after Monday gives 40 in
  // the new one, and the two must not mix.
  for (int i = 0; i < 12; ++i) Play(ann.player, Outcome::Win);
  SetCalendar(NextMonday);
  Play(ann.player, Outcome::Draw);
  const auto figures = [&](const ValueDictionary& request) {
    const ValueDictionary answer = ann.Ask(Table, request);
    const Value stats = At(answer, {"own", "user_details", "stats_classic"});
    return std::tuple(At(answer, {"division", "uid"}), At(stats, {"challenges_won"}),
                      At(stats, {"challenges_draw"}), At(stats, {"xp_progress", "current_xp"}));
  };
  EXPECT_EQ(figures({}), std::tuple("third_1", 0, 1, 40));
  // A season goes by the date of its Monday. His own row comes with the answer whatever page is
  // asked for.
  EXPECT_EQ(figures({{"season_uid", "2026-03-09"}, {"page", 99}}), std::tuple("last", 12, 0, 1200));
  EXPECT_TRUE(ann.IsRefused(Table, {{"season_uid", "2026-03-02"}}, "divisions.unknown"));
  EXPECT_TRUE(ann.IsRefused(Table, {{"division_uid", "fourth_1"}}, "divisions.unknown"));
}

TEST_F(StandingsServerTest, InEveryRankingHeWhoGotThereFirstIsAhead) {
  Person &ann = NewPerson(), &bob = NewPerson();
  std::vector<int> everyCard;
  for (const Card* card : AllCards()) everyCard.push_back(card->id());
  const struct {
    const char *world, *type;
    std::function<void(const Player&)> earn;
  } cases[] = {
      {"classic", "xp", [](const Player& player) { player.Grant({.classicXp = 9000}); }},
      {"classic", "cups",
       [&](const Player& player) { Server().events.Tell(CupEnded{player, "open", 1, 90}); }},
      {"head_to_head", "xp", [](const Player& player) { player.Grant({.headToHeadXp = 9000}); }},
      {"head_to_head", "collection",
       [&](const Player& player) { player.Grant({.cards = everyCard, .quiet = true}); }},
  };
  for (const auto& [world, type, earn] : cases) {
    SCOPED_TRACE(std::string(world) + " " + type);
    // The request itself names no world. The ranking is that of the world the player is in.
    ann.Ask("Worlds.Enter", {{"world", world}});
    // With one entry a page, page and rank are the same number: Ann is second, so her page is 2
    // while page 1 is shown.
    const ValueDictionary request{{"type", type}, {"per_page", 1}};
    const ValueDictionary before = ann.Ask("Ranking.Page", request);
    EXPECT_EQ(before.Has("own_rank_missing_reason"), type != std::string("collection"));
    EXPECT_NE(before.Has("own_rank"), before.Has("own_rank_missing_reason"));
    if (before.Has("own_rank")) {
      EXPECT_GT(At(before, {"own_rank", "rank"}).As<int>(), 200) << "his first cards are no feat";
    }
    // Both earn exactly the same, so only the order of these two calls puts Bob ahead.
    earn(bob.player);
    earn(ann.player);
    const ValueDictionary after = ann.Ask("Ranking.Page", request);
    EXPECT_EQ(At(after.At("entries").As<ValueList>()[0], {"user_details", "user", "uid"}),
              Value(bob.player.uid));
    EXPECT_EQ(std::tuple(At(after, {"own_rank", "rank"}), At(after, {"page", "own"}),
                         At(after, {"page", "current"})),
              std::tuple(2, 2, 1));
  }
  // The last case has left her in the head-to-head world, which has no ranking of cups.
  EXPECT_TRUE(ann.IsRefused("Ranking.Page", {{"type", "cups"}}, "rankings.unknown"));
  // The newcomer stands behind everyone, Ann and Bob included.
  EXPECT_EQ(std::tuple(RankOf(ann.player), RankOf(WithXp(0))), std::tuple(2, 303));
}

}  // namespace
