/*
 * Plays cups on a whole server, with test persons as its clients and a clock that the tests move
 * by seconds. A test usually goes to the moment before a start, lets a person join, and then plays
 * one match after another with results of its choice; computer players fill the other places.
 * Prizes are checked in the messages, the coins and the database, also after restarts, kills and a
 * full disk. Much depends on when a person counts as free, because packs and coin notices wait for
 * that.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "backend/commands/Lineups.h"
#include "backend/commands/match/Classic.h"
#include "tests/backend/Books.h"
#include "tests/game/ServerTest.h"
#include "tests/tournament/CupsTest.h"

using namespace Backend;
using Rules::Fixture;
using testing::Contains;
using testing::Not;

namespace {

class CupsServer : public ServerTest {
 protected:
  void SetClock(std::int64_t moment) { SetWall(*time, std::chrono::system_clock::from_time_t(moment)); }
  void Pass(int seconds) {
    for (int i = 0; i < seconds; ++i) Skip(std::chrono::seconds(1));
  }
  // Somebody looks at the lobby, 5 s before that cup's start.
  Fixture Before(std::string_view brand, Person& looker) {
    const Fixture cup = ComingCup(Server(), brand);
    SetClock(cup.start - 5);
    EXPECT_EQ(looker.Join(cup.lobby->room), "");
    return cup;
  }
  bool Plays(const Person& person) { return Server().Feature<Matches>().Of(person.player); }
  // Waits for his next match, and gives its result, which he has read and left.
  ValueDictionary Play(Person& person, int own, int other) {
    // Gives up waiting after 200 s, so the person must still be in the cup. The request at the end
    // is what takes her off the result; without it she would still be there when the next round
    // comes.
    for (int second = 0; second < 200 && !Plays(person); ++second) Pass(1);
    DecideMatch(person.player, own, other);
    const ValueDictionary result = person.Await("Match.GameFinished");
    person.Ask("Me.Interstitial");
    return result;
  }
  static std::vector<std::string> Reminders(const ValueDictionary& summary) {
    std::vector<std::string> uids;
    for (const Value& cup : summary.At("cups").As<ValueList>())
      uids.push_back(cup.As<ValueDictionary>().At("uid").As<std::string>());
    return uids;
  }
};

}  // namespace

TEST_F(CupsServer, WhoMayJoin) {
  Person &ann = NewPerson(), &bob = NewPerson(), &cat = NewPerson();
  // Join returns the reason of a refusal as text in the player's language, and an empty string on
  // success.
  const auto isRefused = [](Person& person, const std::string& room, const char* key) {
    EXPECT_THAT(person.Join(room), testing::EndsWith(person.player.Text(key)));
  };
  isRefused(ann, "cups_masters", "cups.for_winners");
  const Fixture cup = Before("unlimited", ann);
  // The clock stands 5 s before the start, so this cup is 245 s away.
  EXPECT_NE(ann.Join(Fixture{cup.lobby, cup.start + 240}.Uid()), "") << "it hasn't opened";

  bob.player.Begin(Whereabouts::Searching);
  isRefused(bob, cup.Uid(), "club.busy.searching");
  bob.player.End(Whereabouts::Searching);
  EXPECT_EQ(ann.Join(cup.Uid()), "");
  EXPECT_EQ(bob.Join(cup.Uid()), "") << "computer players leave two places";
  isRefused(cat, cup.Uid(), "cups.full");
  // Before the start a lost connection costs the place and frees the player at once. He learns of
  // it when he connects again.
  bob.Disconnect();
  EXPECT_TRUE(bob.player.IsFree());
  bob.Connect();
  EXPECT_EQ(bob.Await("Server.Message").Get("msg"),
            Value(bob.player.Text("cups.place_lost", {{"cup", "Open Cup"}})));

  // From 5 s before the start to 1 s after it: the cup is now closed to newcomers, while those who
  // are in can leave the room and come back.
  Pass(6);
  isRefused(cat, cup.Uid(), "cups.not_open");
  EXPECT_TRUE(cat.IsRefused("Cup.Surrender", {{"scope", "cup_" + cup.Uid()}}, "cups.not_in"));
  ann.Leave(cup.Uid());
  EXPECT_EQ(ann.player.Where(), Whereabouts::Cup) << "after the start only a surrender frees her";
  EXPECT_EQ(ann.Join(cup.Uid()), "");

  GiveStrongLineup(cat.player);
  isRefused(cat, Before("underdogs", cat).Uid(), "cups.restricted");
}

TEST_F(CupsServer, ALobbyTellsWhatChangesAndThenAllIsGivenUp) {
  Person& ann = NewPerson();
  const Fixture cup = Before("unlimited", ann);
  const ValueList init = ann.Await("CupsLobby.Cups").At("init").As<ValueList>();
  // The list also holds the cup before this one, which began 35 s ago. That is why the cup about
  // to start is at index 1.
  ASSERT_EQ(init.Count(), 9);
  EXPECT_EQ(init[1].As<ValueDictionary>().Get("open"), Value(true));
  for (const Value& listed : init) {
    const auto& config = listed.As<ValueDictionary>().At("config").As<ValueDictionary>();
    // An unlimited cup has no restriction to describe.
    if (config.At("cup_type") == Value("unlimited")) continue;
    EXPECT_TRUE(config.At("restriction").As<ValueDictionary>().Has("description"))
        << "what he will play with";
  }
  // Passes the start by one second. The older cup, now 41 s past its own start, drops out of the
  // list, and the joined lobby hears of both changes in one message.
  Pass(6);
  const ValueDictionary change = ann.Await("CupsLobby.Cups");
  EXPECT_THAT(change.At("remove").As<std::vector<std::string>>(),
              Contains(Fixture{cup.lobby, cup.start - 40}.Uid()));
  const auto& begun = change.At("update").As<ValueList>()[0].As<ValueDictionary>();
  EXPECT_EQ(begun.Get("uid"), Value(cup.Uid()));
  EXPECT_EQ(begun.Get("open"), Value(false));
  EXPECT_LE(begun.At("millis_until_start").As<int>(), 0);

  EXPECT_GT(Server().Feature<Cups>().Count(), 0);
  ann.Leave("cups_open");
  // Nobody watches the lobby or has joined a cup, so after three minutes the server must have let
  // go of all its cups.
  Pass(181);
  EXPECT_EQ(Server().Feature<Cups>().Count(), 0);
}

TEST_F(CupsServer, EachRankIsPaidOnceAndOutlastsTheServer) {
  // The coins are the prize for the rank alone, without those for the won matches. With
  // double_coins the winner gets 1200 instead of 600.
  const struct {
    const char* brand;
    int wins, rank, coins, score, packs;
  } cases[] = {{"unlimited", 0, 5, 0, 0, 0},
               {"single_team", 1, 3, 100, 2, 0},
               {"single_edition", 2, 2, 300, 5, 1},
               {"8random", 3, 1, 600, 10, 1},
               {"double_coins", 3, 1, 1200, 10, 1}};
  Person& ann = NewPerson();
  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.brand);
    std::vector<std::pair<int, int>> ended;
    Server().events.On<CupEnded>(
        [&](const CupEnded& event) { ended.emplace_back(event.place, event.score); });
    const Fixture cup = Before(expected.brand, ann);
    const auto cards = ann.player.Cards();
    ASSERT_EQ(ann.Join(cup.Uid()), "");
    // Whoever loses plays one match more than she wins, but there are no more than three: one win
    // means two matches, three wins mean three.
    for (int round = 0; round < std::min(expected.wins + 1, 3); ++round) {
      EXPECT_EQ(ann.player.Cards(), cards) << "lent cards aren't hers";
      EXPECT_EQ(
          Play(ann, round < expected.wins ? 1 : 0, round < expected.wins ? 0 : 1).Get("back_to_cup_room_uid"),
          Value(cup.Uid()));
    }
    // She has read the last result but is still in the cup, so her pack has to wait.
    EXPECT_THAT(ann.Heard(), Not(Contains("Pack.Opened")));
    // She is free when she drops out of the game, stays on the result, or leaves the cup's room.
    if (expected.rank == 5) ann.Disconnect();
    if (expected.rank == 3) Pass(61);
    if (expected.rank <= 2) ann.Leave(cup.Uid());
    EXPECT_TRUE(ann.player.IsFree());
    EXPECT_EQ(std::ranges::count(ann.Heard(), "Pack.Opened"), expected.packs);
    // Taken before the restart and compared after it, to show that the new server doesn't pay the
    // same rank again.
    const int coins = ann.player.Coins();
    Restart();
    ann.Connect();
    EXPECT_THAT(ended, testing::ElementsAre(std::pair(expected.rank, expected.score)));
    EXPECT_EQ(ann.player.Coins(), coins);
    // The key is the cup's own, so the coins for won matches don't enter this sum.
    EXPECT_EQ(Server().database.Number("SELECT sum(change) FROM ledger WHERE key = ?", {"cup/" + cup.Uid()}),
              expected.coins);
  }
}

TEST_F(CupsServer, ASemiFinalistIsToldOfHisCoinsOnceHeIsFree) {
  Person& ann = NewPerson();
  const Fixture cup = Before("unlimited", ann);
  ASSERT_EQ(ann.Join(cup.Uid()), "");
  Play(ann, 1, 0);
  while (!Plays(ann)) Pass(1);
  Server().eventful = true;
  // Decided here and not by Play, because the moment between the result and leaving the cup is
  // what matters. The prize must not be announced until she is out of the room.
  DecideMatch(ann.player, 0, 1);
  Server().eventful = false;
  ann.Ask("Me.Interstitial");  // she leaves the result for the cup
  EXPECT_THAT(ann.Heard(), Not(Contains("Achievement.Receive")));
  ann.Leave(cup.Uid());
  const ValueDictionary prize = ann.Await("Achievement.Receive");
  EXPECT_EQ(prize.Get("args"), Value(std::vector<std::string>{"Open Cup: semi-finalist"}));
  EXPECT_EQ(prize.At("effect").As<ValueDictionary>().Get("coins"), Value(100));
}

TEST_F(CupsServer, AKilledServerHasPaidEverythingOnceOrNothing) {
  Person& ann = NewPerson();
  // Starts a match with the given command and wins it 1:0; the server stays up, so the caller
  // chooses when it dies.
  const auto win = [&](const char* start, const ValueDictionary& request = {}) {
    ann.Ask(start, request);
    Play(ann, 1, 0);
  };
  const std::function<void()> level = [&] { win("Saga.StartLevel", {{"level_uid", "classic_1"}}); };
  const std::function<void()> event = [&] {
    ann.Ask("MatchEvent.Get");
    win("MatchEvent.Participate");
  };
  const std::function<void()> cup = [&] {
    ann.Join(Before("unlimited", ann).Uid());
    for (int round = 0; round < 3; ++round) Play(ann, 1, 0);
  };
  // Dies while the end of the cup is being reported. Of the three wins just two are paid then, 2 *
  // 100: the final's 100, the prize of 600 and the pack are all missing, so they are stored
  // together or not at all.
  const std::function<void()> cupWhilePaying = [&] {
    Server().events.On<CupEnded>([](const CupEnded&) { raise(SIGKILL); });
    cup();
  };
  const struct {
    const std::function<void()>& play;
    int coins, packs;
  } cases[] = {
      {level, 100 + 60, 0}, {event, 100 + 150, 0}, {cupWhilePaying, 2 * 100, 0}, {cup, 3 * 100 + 600, 1}};

  for (const auto& expected : cases) {
    SCOPED_TRACE(expected.coins);
    const int coins = ann.player.Coins();
    // The child starts a server of its own on the same data. The parent's must be down before the
    // fork and stays down until the child is dead, so that two servers never work on one database.
    Stop();
    const pid_t child = fork();
    if (child == 0) {
      Start();
      ann.Connect();
      expected.play();
      // SIGKILL ends the process without destructors or exit handlers. Whatever the server hasn't
      // stored by then is lost, as in a real crash.
      raise(SIGKILL);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // Makes sure that the child reached a kill and didn't end in some other way, which would make
    // the sums below meaningless.
    ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);

    // The first restart delivers a pack that was won but not yet opened. The second must bring no
    // further pack and leave the coins as they are.
    for (const int packs : {expected.packs, 0}) {
      Restart();
      ann.Connect();
      EXPECT_EQ(std::ranges::count(ann.Heard(), "Pack.Opened"), packs);
      EXPECT_EQ(ann.player.Coins() - coins, expected.coins);
      EXPECT_TRUE(ann.player.IsFree());
    }
    EXPECT_EQ(UnbalancedHoldings(Server().database), 0);
  }
  // Four cases were played, but the cup that was killed while paying left no rank behind, so one
  // row remains from the last.
  EXPECT_EQ(Server().database.Number("SELECT count(*) FROM saga_results"), 1);
  EXPECT_EQ(Server().database.Number("SELECT count(*) FROM cup_ranks"), 1);
}

TEST_F(CupsServer, AFullDiskDelaysAPrizeAndKeepsNobody) {
  Person &ann = NewPerson(), &bob = NewPerson();
  const Fixture cup = Before("unlimited", ann);
  for (Person* person : {&ann, &bob}) ASSERT_EQ(person->Join(cup.Uid()), "");
  // Bob drops out before the start while nothing can be stored. He must be freed all the same, and
  // the cup must begin.
  OnFullDisk([&] {
    bob.Disconnect();
    Pass(6);
  });
  EXPECT_TRUE(bob.player.IsFree());
  // Two wins bring her to the final, so giving up there is worth the second rank.
  for (int round = 1; round < 3; ++round) Play(ann, 1, 0);
  ASSERT_EQ(ann.Join(cup.Uid()), "");
  OnFullDisk([&] {
    // The surrender is answered with an error because its prize can't be stored. The cup goes on
    // holding her, which keeps the debt alive until there is room on the disk.
    EXPECT_TRUE(ann.Ask("Cup.Surrender", {{"scope", "cup_" + cup.Uid()}}).Has("error"));
    ann.Leave(cup.Uid());
    Pass(20);
    EXPECT_TRUE(Server().Feature<Cups>().HoldAPerson()) << "the server would end without paying her";
  });
  Pass(6);
  EXPECT_TRUE(ann.player.IsFree());
  // She began with 300, won two matches at 100 each and gets 300 as the losing finalist.
  EXPECT_EQ(ann.player.Coins(), 300 + 2 * 100 + 300);
  EXPECT_EQ(std::ranges::count(ann.Heard(), "Pack.Opened"), 1);
}

TEST_F(CupsServer, APlayerIsToldOnceThatARestartEndedHisCup) {
  Person& ann = NewPerson();
  // Each call restarts the server and collects what it tells her on connecting. A second call
  // therefore shows whether the notice is repeated after another restart.
  const auto told = [&] {
    Restart();
    ann.Connect();
    std::vector<Value> messages;
    while (const auto message = ann.Take("Server.Message")) messages.push_back(message->Get("msg"));
    return messages;
  };
  const Value text = ann.player.Text("cups.lost", {{"cup", "Open Cup"}});
  // The cup is lost once between two matches and once during a match. She must get the same single
  // message both times.
  for (const bool isInMatch : {false, true}) {
    ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
    Play(ann, 1, 0);
    while (isInMatch && !Plays(ann)) Pass(1);
    EXPECT_THAT(told(), testing::ElementsAre(text)) << isInMatch;
    EXPECT_THAT(told(), testing::IsEmpty());
  }
  ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
  Play(ann, 0, 1);
  EXPECT_THAT(told(), testing::IsEmpty()) << "she was out";
}

TEST_F(CupsServer, OnlyTheFinalIsReportedAsTheCupsWinAlsoWhenItIsDrawn) {
  Person& ann = NewPerson();
  int place = 0;
  Server().events.On<CupEnded>([&](const CupEnded& event) { place = event.place; });
  const auto wonCup = [&](int own, int other) {
    return Play(ann, own, other).At("tracking").As<ValueDictionary>().Get("cup_won");
  };
  // The final ends 0:1, 1:1 and 2:1. Who gets the draw isn't known beforehand, so the report is
  // compared with the place from the event and not with a fixed value.
  for (const int goals : {0, 1, 2}) {
    ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
    for (int round = 1; round < 3; ++round) EXPECT_EQ(wonCup(1, 0), Value(false));
    const Value reported = wonCup(goals, 1);
    EXPECT_EQ(reported, Value(place == 1)) << goals;
    // Staying on the result for more than a minute frees her, and she has to be free to join the
    // next cup.
    Pass(70);
  }
}

TEST_F(CupsServer, ACrownThatWasWonInTheCupIsSeenThere) {
  Person& ann = NewPerson();
  // Whether a won cup brings a crown is left to chance, so up to ten are played. The messages of
  // earlier cups are thrown away first, as the last state read below must belong to the cup that
  // brought it.
  for (int cups = 0; cups < 10 && !WearsCrown(ann.player); ++cups) {
    ann.Heard();
    ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
    for (int round = 0; round < 3; ++round) Play(ann, 1, 0);
    Pass(70);
  }
  ValueDictionary last;
  while (const auto state = ann.Take("Cup.State")) last = *state;
  EXPECT_THAT(last.At("cup_finished").As<ValueDictionary>().At("firsts").ToString(),
              testing::HasSubstr("deco_crown"));
}

TEST_F(CupsServer, ADrawIsDecidedAndExplained) {
  Person& ann = NewPerson();
  std::set<bool> outcomes;
  // A draw can go either way, so cups are played until both outcomes have been seen, with 20 as
  // the limit.
  for (int cups = 0; cups < 20 && outcomes.size() < 2; ++cups) {
    const Fixture cup = Before("unlimited", ann);
    ASSERT_EQ(ann.Join(cup.Uid()), "");
    const Value message = Play(ann, 1, 1).Get("message");
    ann.Leave(cup.Uid());
    // Leaving the room doesn't free a player who is still in the cup. Not being free thus means
    // that the draw went to her, and the message must say the same.
    const bool isThrough = !ann.player.IsFree();
    EXPECT_THAT(message.As<std::string>(), testing::HasSubstr(isThrough ? "You win" : "You're out"));
    outcomes.insert(isThrough);
    if (isThrough) Play(ann, 0, 1);
    ann.Connect();
  }
  EXPECT_EQ(outcomes.size(), 2u);
}

TEST_F(CupsServer, AnAbsentPlayersMatchIsPlayedAndTheRoomGoesInTheEnd) {
  Person& ann = NewPerson();
  const Fixture cup = Before("unlimited", ann);
  ASSERT_EQ(ann.Join(cup.Uid()), "");
  Play(ann, 1, 0);
  ann.Disconnect();
  EXPECT_TRUE(Server().Feature<Cups>().HoldAPerson()) << "the server has to wait for her";
  // Between two rounds, a new connection offers her the way back into the cup. Once her next match
  // runs, it leads into the match instead.
  Pass(22 + 55);
  ann.Connect();
  EXPECT_THAT(ann.Heard(), Contains("Cup.Continue"));
  Pass(16);
  ann.Connect();
  EXPECT_THAT(ann.Heard(), testing::AllOf(Contains("Match.GameStart"), Not(Contains("Cup.Continue"))));
  Pass(61 + 60);
  EXPECT_TRUE(ann.player.IsFree());
  EXPECT_FALSE(Server().Feature<Cups>().HoldAPerson());
  // The room stays although she is free and all matches are over, because she hasn't seen the end.
  // After she has been there and left, it goes within two seconds.
  Pass(220);
  EXPECT_EQ(ann.Join(cup.Uid()), "") << "it waits for her to see the end";
  EXPECT_TRUE(ann.Await("Cup.State").Has("cup_finished"));
  ann.Leave(cup.Uid());
  Pass(2);
  EXPECT_EQ(Server().Feature<Cups>().Count(), 0);
}

TEST_F(CupsServer, WhoMissesHisMatchesIsOnlyToldThatHeHasLostOne) {
  Person& ann = NewPerson();
  ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
  while (!Plays(ann)) Pass(1);
  ann.Disconnect();
  // This match is won for her, so she stays in the cup. The loss she is told of is that of a later
  // match, which was played without her.
  DecideMatch(ann.player, 1, 0);
  Pass(240);
  ASSERT_TRUE(ann.player.IsFree());
  ann.Connect();
  EXPECT_THAT(ann.Await("Server.Message").At("msg").As<std::string>(), testing::HasSubstr("lost your match"));
}

TEST_F(CupsServer, WhoIsOutSeesTheGoalsOfAMatchThatRuns) {
  Person &ann = NewPerson(), &bob = NewPerson();
  const Fixture cup = Before("unlimited", ann);
  for (Person* person : {&ann, &bob}) ASSERT_EQ(person->Join(cup.Uid()), "");
  Play(ann, 0, 1);
  while (!Plays(bob)) Pass(1);
  const std::string uid = Server().Feature<Matches>().Of(bob.player)->Uid();
  EXPECT_EQ(bob.Join(uid), "");
  for (const char* command : {"Initialize", "Ready"})
    bob.Send(std::string("Match.Classic.") + command, {{"scope", "match_" + uid}});

  // His time runs out twice, so that cards are played for him.
  std::vector<Value> goals{0, 0}, seen;
  // Reads all waiting states each second and keeps the newest score, until it is no longer 0:0 or
  // 90 s are over.
  for (int second = 0; second < 90 && goals == std::vector<Value>{0, 0}; ++second) {
    Pass(1);
    while (const auto state = bob.Take("Match.Classic.State"))
      goals = {state->Get("team_a_score"), state->Get("team_b_score")};
  }
  ASSERT_NE(goals, (std::vector<Value>{0, 0})) << "the seed no longer brings a goal";
  // Lets the new score reach Ann, who lost her match and follows the others from the cup's room.
  Frames(4);
  ValueDictionary told;
  while (const auto next = ann.Take("Cup.Matches")) told = *next;
  for (const Value& match : told.At("init").As<ValueList>()) {
    if (match.As<ValueDictionary>().Get("running") != Value(true)) continue;
    for (const Value& team : match.As<ValueDictionary>().At("teams").As<ValueList>())
      seen.push_back(team.As<ValueDictionary>().Get("score"));
  }
  // Each running match adds two scores, so this holds only while Bob's is the one still running.
  // The order is left open, as the two messages may list the teams differently.
  EXPECT_THAT(seen, testing::UnorderedElementsAreArray(goals));
}

TEST_F(CupsServer, AMatchThatCannotStartHoldsNobodyUp) {
  Person& ann = NewPerson();
  ASSERT_EQ(ann.Join(Before("unlimited", ann).Uid()), "");
  Pass(10);
  // Five seconds after the start she is put into another match, so the cup can't begin hers. Four
  // players left show that the first round was finished nonetheless.
  StartClassicMatch(
      {.players = {ann.player, Server().players.ComputerByLot(Strength::Rookie)}, .occasion = Occasion::Cup});
  Pass(28);
  ValueDictionary stats;
  while (const auto next = ann.Take("Cup.Stats")) stats = *next;
  EXPECT_EQ(stats.Get("num_players_left"), Value(4));
}

TEST_F(CupsServer, ACupLineupHoldsOnlyLentCards) {
  Person& ann = NewPerson();
  const Fixture cup = Before("pick_from_random", ann);
  ASSERT_EQ(ann.Join(cup.Uid()), "");
  Pass(7);
  const ValueDictionary asked = ann.Await("Lineup.EditOrCreate");
  // Her everyday lineup consists of her own cards. None of them need be among those lent for this
  // cup, so saving it must fail.
  const auto own = PlayedLineup(ann.player)->slots;
  EXPECT_TRUE(
      ann.IsRefused("Lineup.Save",
                    {{"lineup_uid", asked.Get("lineup_uid")}, {"slots", std::vector(own.begin(), own.end())}},
                    "lineup_unsound"));
  // She never hands in a lineup, and no match has begun for her yet. That is why she can still
  // surrender, which also has to close the editor.
  Pass(30);
  EXPECT_FALSE(Plays(ann));
  EXPECT_FALSE(ann.Ask("Cup.Surrender", {{"scope", "cup_" + cup.Uid()}}).Has("error"));
  EXPECT_THAT(ann.Heard(), Contains("Lineup.ForceLeaveEdit"));
  ann.Leave(cup.Uid());
  EXPECT_TRUE(ann.player.IsFree());
}

TEST_F(CupsServer, RemindersAreStoredAndAlwaysAnsweredByTheirSummary) {
  Person& ann = NewPerson();
  const Fixture cup = Rules::CupLobbies()[0].Listed(Server().timers.Now()).back();
  // Sends a command and returns the uids of the summary that answers it, whether or not anything
  // was changed.
  const auto after = [&](const char* command, const Value& uid) {
    ann.Send(command, {{"cup_uid", uid}});
    return Reminders(ann.Await("Cups.Reminder.Summary"));
  };
  // Values that must not be stored: a number in place of a uid, a start long past, and one 4000 s
  // after the last cup on the list are among them.
  for (const Value& foreign :
       {Value(7), Value("cups_open_40"), Value(Fixture{cup.lobby, cup.start + 4000}.Uid()),
        Value(ComingCup(Server(), "double_coins").Uid())})
    EXPECT_THAT(after("Cups.Reminder.Add", foreign), testing::IsEmpty()) << ToText(foreign);
  const std::vector mine{cup.Uid()};
  EXPECT_EQ(after("Cups.Reminder.Add", cup.Uid()), mine);
  // Adding the same cup twice keeps one entry, and removing an unknown one changes nothing.
  EXPECT_EQ(after("Cups.Reminder.Add", cup.Uid()), mine);
  EXPECT_EQ(after("Cups.Reminder.Remove", "another"), mine);

  Restart();
  ann.Connect();
  EXPECT_EQ(Reminders(ann.Await("Cups.Reminder.Summary")), mine);
  // 29 s after the start the reminder is still kept. At 31 s it is gone, and the server sends the
  // new summary without being asked.
  SetClock(cup.start + 27);
  Pass(2);
  EXPECT_THAT(ann.Heard(), Not(Contains("Cups.Reminder.Summary")));
  Pass(2);
  EXPECT_THAT(Reminders(ann.Await("Cups.Reminder.Summary")), testing::IsEmpty());
}
