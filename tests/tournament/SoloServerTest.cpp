/*
 * Puts the solo part of the server to the test without screens: ann sends requests as a client
 * would, and the tests read the raw answers and messages. Play and Decide end a match at once and
 * return only what came on top of the usual pay, so prizes can be compared as plain numbers.
 * Several tests restart the server and connect ann again, because results, used tries and the news
 * of a lost match have to survive that. Times follow turns of ten minutes, of which an offer fills
 * the first seven.
 */
#include "backend/catalogue/Clubs.h"
#include "backend/commands/Lineups.h"
#include "backend/commands/match/MatchTable.h"
#include "backend/commands/solo/MatchEvent.h"
#include "tests/game/ServerTest.h"
#include "tests/tournament/GivenLineups.h"

using namespace Backend;
using namespace std::chrono_literals;

namespace {

// By keys, and by positions in lists.
template <class... Rest>
Value Dig(const Value& value, auto step, Rest... rest) {
  // Each call takes one step into the value and hands the rest on to itself: Dig(map, "levels", 0,
  // "match_result", "scored") goes by key, position, key and key. The choice has to fall at
  // compile time, as a position doesn't fit a dictionary nor a key a list.
  Value found;
  if constexpr (std::is_integral_v<decltype(step)>) {
    found = value.As<ValueList>()[step];
  } else {
    found = value.As<ValueDictionary>().Get(step);
  }
  if constexpr (sizeof...(rest) > 0) return Dig(found, rest...);
  return found;
}

ValueDictionary Level(int number) { return {{"level_uid", "classic_" + std::to_string(number)}}; }

class SoloServerTest : public ServerTest {
 protected:
  // What he has gained beside the match's own pay.
  struct Gain {
    int coins, cards;
    bool operator==(const Gain&) const = default;
  };
  Gain Decide(int own, int other) {
    const auto count = [&] {
      int cards = 0;
      for (const auto& [card, copies] : ann.player.Cards()) cards += copies;
      return cards;
    };
    // Coins and cards are counted before the match is decided, and the pay for the score is taken
    // off again: a first 2:1 on level 1 brings 160 coins, 100 of them for the win, which leaves
    // Gain{60, 0}.
    const Gain before{ann.player.Coins(), count()};
    DecideMatch(ann.player, own, other);
    const int pay = own > other ? 100 : own == other ? 50 : 25;
    return {ann.player.Coins() - before.coins - pay, count() - before.cards};
  }
  Gain Play(int level, int own, int other) {
    EXPECT_FALSE(ann.Ask("Saga.StartLevel", Level(level)).Has("error"));
    return Decide(own, other);
  }
  void Beat(int levels) {
    // IGNORE leaves a result that is already there, so a level won before with more stars keeps
    // them.
    for (int level = 1; level <= levels; ++level)
      Server().database.Run("INSERT OR IGNORE INTO saga_results VALUES (?, ?, 1, 0)",
                            {ann.player.uid, level});
  }

  Value Offer() { return ann.Ask("MatchEvent.Get").Get("match"); }
  void ExpectNoEvent(const char* why) {
    // What has come in so far is thrown away first, so that the list below holds only what this
    // request sets off. A refusal brings the message, the reply and a fresh MatchEvent.Get, and it
    // leaves her free.
    ann.Heard();
    ann.Send("MatchEvent.Participate");
    EXPECT_EQ(ann.Await("Server.Message").Get("msg"), Value(ann.player.Text(why)));
    EXPECT_THAT(ann.Heard(), testing::ElementsAre("MatchEvent.Participate", "MatchEvent.Get"));
    EXPECT_TRUE(ann.player.IsFree());
  }

  Person& ann = NewPerson();
};

TEST_F(SoloServerTest, EachStarPaysOnceAndTheBestResultStays) {
  // The lead counts, not the goals scored: 3:2 doesn't replace 2:1, while 5:0 does replace 4:1.
  // The 4:1 earns the second and third star at once, and the later 5:0 pays nothing more. The
  // flight to level 2 is told after the first win alone.
  const struct {
    int own, other;
    Gain gain;
    int bestScored, stars;
    bool flies;
  } matches[] = {{1, 2, {0, 0}, 1, 0, false},   {2, 1, {60, 0}, 2, 1, true}, {3, 2, {0, 0}, 2, 1, false},
                 {4, 1, {100, 3}, 4, 3, false}, {0, 3, {0, 0}, 4, 3, false}, {5, 0, {0, 0}, 5, 3, false}};
  for (const auto& match : matches) {
    SCOPED_TRACE(std::to_string(match.own) + ":" + std::to_string(match.other));
    EXPECT_EQ(Play(1, match.own, match.other), match.gain);
    EXPECT_EQ(Dig(ann.Await("Match.GameFinished"), "for_saga_level"), Value(Level(1)));
    Restart();
    ann.Connect();
    const Value map = ann.Ask("Saga.Worldmap");
    EXPECT_EQ(Dig(map, "levels", 0, "match_result", "scored"), Value(match.bestScored));
    EXPECT_EQ(Dig(map, "levels", 0, "match_result", "beaten_stars"), Value(match.stars));
    EXPECT_EQ(Dig(map, "levels", 1, "level_locked"), Value(match.stars == 0));
    EXPECT_EQ(Dig(map, "progress", "to_level_uid"), match.flies ? Value("classic_2") : Value());
  }
  EXPECT_EQ(Dig(ann.Ask("Saga.Progress"), "progress", "completion_perc"), Value(5));
}

TEST_F(SoloServerTest, OnePopupShowsAllThatAMatchHasWon) {
  const auto popup = [&](int own) {
    Server().eventful = true;
    DecideMatch(ann.player, own, 0);
    Server().eventful = false;
    ann.Ask("Me.Interstitial");  // she has left the result
    std::vector<Value> popups;
    while (const auto told = ann.Take("Achievement.Receive"))
      if (told->Get("type") == Value("cards") || told->Get("type") == Value("card_challenge"))
        popups.push_back(*told);
    // This expectation doesn't end the test, so `at` throws when there was no popup instead of
    // reading past the end.
    EXPECT_THAT(popups, testing::SizeIs(1));
    return popups.at(0);
  };
  ann.Ask("Saga.StartLevel", Level(1));
  EXPECT_EQ(Dig(popup(1), "effect", "coins"), Value(60));
  // The 1:0 has paid the first star, so a 3:0 brings the other two together, still in one popup.
  // Two copies of the same card stand in its list as two entries.
  ann.Ask("Saga.StartLevel", Level(1));
  const Value stars = popup(3);
  EXPECT_EQ(Dig(stars, "args"), Value(std::vector<std::string>{"Saga level 1: three stars"}));
  EXPECT_EQ(Dig(stars, "effect", "coins"), Value(100));
  EXPECT_EQ(Dig(stars, "effect", "cards", 1, "card_id"), Dig(stars, "effect", "cards", 0, "card_id"));

  const std::string opponent = Dig(Offer(), "opponent", "user", "label").As<std::string>();
  ann.Ask("MatchEvent.Participate");
  EXPECT_THAT(Dig(popup(1), "args").ToString(), testing::HasSubstr("Big match won against " + opponent));
}

TEST_F(SoloServerTest, WhoGivesUpWhileHeLeadsHasNoResult) {
  ann.Ask("Saga.StartLevel", Level(1));
  Server().database.Transact([&] {
    Server().Feature<Matches>().Of(ann.player)->Finish({.goals = {3, 0}, .gaveUp = {true, false}});
  });
  EXPECT_TRUE(ann.IsRefused("Saga.StartLevel", Level(2), "solo.locked"));
}

TEST_F(SoloServerTest, TheStartChecksEverythingAgain) {
  const auto refused = [&](int level, const char* why) {
    EXPECT_TRUE(ann.IsRefused("Saga.StartLevel", Level(level), why)) << level;
    EXPECT_TRUE(ann.player.IsFree());
  };
  refused(2, "solo.locked");
  refused(21, "solo.unknown_level");
  // With nineteen levels won none is locked any more, so the refusals that follow come from the
  // restrictions and needs alone.
  Beat(19);
  GiveLineup(ann.player, JustTooStrongForLevelFour());
  refused(4, "solo.restricted");
  refused(11, "solo.needs.enter_codes_bonus");
  Play(10, 0, 0);
  ann.player.SetFact("codes_entered", 5);
  for (const int level : {8, 11, 12, 16}) Play(level, 0, 0);  // the opponent meets the restrictions too
  refused(20, "solo.needs.linked_account");
  Server().accounts.Link(ann.player, Accounts::Key::Device, "hers");
  ann.Ask("Saga.Worldmap");
  Play(20, 1, 0);
  // Nineteen entered wins and this one make 100 percent. The whole progress is compared, so this
  // also shows that no flight follows the last level.
  EXPECT_EQ(Dig(ann.Ask("Saga.Worldmap"), "progress"), Value(ValueDictionary{{"completion_perc", 100}}));
}

TEST_F(SoloServerTest, EveryLevelHasItsClubsOpponentAndCards) {
  for (int number = 1; number <= 20; ++number) {
    SCOPED_TRACE(number);
    const Value detail = ann.Ask("Saga.GetLevelDetail", Level(number));
    const std::string_view club = Catalogue::Clubs[number - 1].uid;
    const ComputerPlayer& opponent =
        *FindComputerPlayer(Dig(detail, "level", "opponent", "uid").As<std::string>());
    EXPECT_EQ(opponent.club, club);
    // The comparisons count as 0 or 1: levels 1 to 6 expect strength 0, levels 7 to 14 expect 1
    // and levels 15 to 20 expect 2.
    EXPECT_EQ(static_cast<int>(opponent.strength), (number > 6) + (number > 14));
    const Card& paper = *FindCard(Dig(detail, "stars", 1, "reward", "cards", 0, "id").As<int>());
    const Card& best = *FindCard(Dig(detail, "stars", 2, "reward", "cards", 0, "id").As<int>());
    EXPECT_EQ(FrameOf(paper), CardFrame::Paper);
    EXPECT_TRUE(paper.team_uid() == club && best.team_uid() == club);
    // The card for the third star is silver except on levels 5, 10, 15 and 20, which give one of
    // the rarer kinds below.
    if (number % 5) {
      EXPECT_EQ(FrameOf(best), CardFrame::Silver);
    } else {
      EXPECT_THAT(best.sub_type(), testing::AnyOf("legend", "master", "top_master", "special"));
    }
  }
}

TEST_F(SoloServerTest, FriendsResultsAreThoseOfHisFriends) {
  Person &bob = NewPerson(), &stranger = NewPerson();
  Play(1, 2, 0);
  Beat(4);
  Server().database.Run("INSERT INTO friendships VALUES (?1, 'computer_1'), (?1, ?2)",
                        {bob.player.uid, ann.player.uid});
  std::map<std::string, std::vector<int>> stars, onMap;
  // Collects each friend's stars in the order of the levels where he is listed; a position in the
  // result is no level number.
  const auto note = [](auto& results, const Value& friends) {
    for (const Value& other : friends.As<ValueList>())
      results[Dig(other, "user", "uid").As<std::string>()].push_back(
          Dig(other, "match_result", "beaten_stars").As<int>());
  };
  for (int number = 1; number <= 20; ++number) {
    note(stars, bob.Ask("Saga.GetLevelFriends", Level(number)).Get("friends"));
    note(onMap, Dig(bob.Ask("Saga.Worldmap"), "levels", number - 1, "friends"));
  }
  const Value first = bob.Ask("Saga.GetLevelFriends", Level(1)).Get("friends");
  EXPECT_THAT(first.As<ValueList>(), testing::SizeIs(1)) << "the computer player is the opponent himself";
  const Value second = bob.Ask("Saga.GetLevelFriends", Level(2)).Get("friends");
  EXPECT_EQ(Dig(second, 0, "user", "uid"), Value(ann.player.uid)) << "people come first";
  EXPECT_EQ(Dig(second, 1, "user", "uid"), Value("computer_1")) << "nobody gets past it without a win";
  EXPECT_THAT(stars[ann.player.uid], testing::ElementsAre(2, 1, 1, 1));
  EXPECT_EQ(onMap[ann.player.uid], stars[ann.player.uid]);
  EXPECT_THAT(stars["computer_1"], testing::Each(testing::Gt(0)));
  EXPECT_THAT(onMap["computer_1"], testing::SizeIs(3));
  EXPECT_EQ(bob.Ask("Saga.GetLevelFriends", Level(20)).Get("friends"), Value(ValueList()));
  EXPECT_EQ(stranger.Ask("Saga.GetLevelFriends", Level(1)).Get("friends"), Value(ValueList()));
}

TEST_F(SoloServerTest, OffersTakeTurnsAndAWinPaysWhatWasOffered) {
  int won = 0;
  Server().events.On<MatchEventWon>([&](const MatchEventWon&) { ++won; });
  std::vector<Gain> gains;
  // Ten minutes later the next offer stands. Three turns bring three different prizes, and as the
  // test doesn't rely on which comes first, they are compared in any order.
  for (int turn = 0; turn < 3; ++turn, Skip(600s), ann.Connect()) {
    const Value offer = Offer();
    EXPECT_EQ(Dig(offer, "opponent", "slots").As<ValueList>().Count(), 11);
    ann.Ask("MatchEvent.Participate");
    EXPECT_EQ(Dig(ann.Await("Match.GameStart"), "match", "seats", 1, "user"), Dig(offer, "opponent", "user"));
    gains.push_back(Decide(1, 0));
    EXPECT_EQ(Value(gains.back().coins), Dig(offer, "reward", "coins"));
  }
  EXPECT_THAT(gains, testing::UnorderedElementsAre(Gain{150, 1}, Gain{300, 0}, Gain{0, 4}));
  ann.Ask("MatchEvent.Participate");
  EXPECT_EQ(Decide(1, 1), (Gain{0, 0}));
  EXPECT_EQ(won, 3);
}

TEST_F(SoloServerTest, WhoseConnectionBreaksBeforeTheFirstRoundKeepsHisTry) {
  ann.Ask("MatchEvent.Participate");
  ann.Disconnect();
  for (int second = 0; second < 62; ++second) Skip(1s);
  EXPECT_TRUE(ann.player.IsFree());
  ann.Connect();
  EXPECT_FALSE(Offer().IsNull());
}

TEST_F(SoloServerTest, WhoseMatchTheServerDoesntSurviveIsToldOnceAndKeepsHisTry) {
  const Value opponent = Dig(Offer(), "opponent", "user", "label");
  ann.Ask("MatchEvent.Participate");
  // The restart in the middle of the match loses it. The message with the opponent's name comes
  // with the next connection, and the second restart shows that it isn't repeated.
  Restart();
  ann.Connect();
  EXPECT_EQ(ann.Await("Server.Message").Get("msg"),
            Value(ann.player.Text("match.lost", {{"name", opponent}})));
  EXPECT_FALSE(Offer().IsNull());
  Restart();
  ann.Connect();
  EXPECT_THAT(ann.Heard(), testing::Not(testing::Contains("Server.Message")));
}

TEST_F(SoloServerTest, NothingStartsForAnOfferThatIsUsedOrOver) {
  // Half an hour holds three turns of ten minutes, so three offers are left. This moment stays
  // fixed while the clock moves on: the first offer is used, the second passes, and at 10:20 one
  // remains.
  const std::int64_t inHalfAnHour = Server().timers.Now() + 1800;
  EXPECT_EQ(MatchEventsLeft(ann.player, inHalfAnHour), 3);
  ann.Ask("MatchEvent.Participate");
  Decide(0, 1);
  Restart();
  ann.Connect();
  EXPECT_EQ(MatchEventsLeft(ann.player, inHalfAnHour), 2);
  EXPECT_TRUE(Offer().IsNull());
  ExpectNoEvent("solo.event_tried");

  SetCalendar("2026-03-11 10:16");
  EXPECT_NEAR(Dig(Offer(), "expires_in_sec").As<int>(), 60, 1);
  SetCalendar("2026-03-11 10:17");
  ExpectNoEvent("solo.event_over");
  EXPECT_NEAR(ann.Ask("MatchEvent.Get").Get("next_match_in_sec").As<int>(), 180, 1);
  SetCalendar("2026-03-11 10:20");  // he hasn't seen this one
  ExpectNoEvent("solo.event_over");

  // Asking shows her the new offer, so the next refusal is about the line-up and no longer about
  // the time.
  EXPECT_FALSE(Offer().IsNull());
  ann.player.Take({.cards = PlayedLineup(ann.player)->Players()});
  EXPECT_TRUE(Offer().IsNull());
  ExpectNoEvent("lineups.none_valid");
  EXPECT_EQ(MatchEventsLeft(ann.player, inHalfAnHour), 1);  // a refusal doesn't use up his try
}

}  // namespace
