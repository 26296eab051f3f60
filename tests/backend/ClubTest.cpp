/*
 * Puts players through a test server and checks what they hold afterwards: coins, cards, XP,
 * levels, rating and emblem. A test usually creates a player, changes him with Grant, Take or
 * PayMatch, and compares the balances with fixed numbers, while listeners on the server's events
 * record what was announced. Some tests restart the server in between, so a balance or a used key
 * has to come back from the database file. When a test ends, the fixture counts unbalanced
 * holdings in the same database, so the server has to be running again by then.
 */
#include <climits>
#include <set>

#include "backend/club/MatchPay.h"
#include "engine/device/Files.h"
#include "tests/backend/Books.h"
#include "tests/game/ServerTest.h"

// What players have, and how it changes.
namespace {

using namespace Backend;
using testing::ElementsAre;

class ClubTest : public ServerTest {
 protected:
  // Runs after each test in this class, so a change that leaves the holdings unbalanced fails the
  // test even if its own expectations hold.
  void TearDown() override { EXPECT_EQ(UnbalancedHoldings(Server().database), 0); }
  // The frame has to occur among AllCards(), because the found position is dereferenced without a
  // check.
  static int AnyCard(CardFrame frame) {
    return (*std::ranges::find(AllCards(), frame, [](const Card* card) { return FrameOf(*card); }))->id();
  }
  // A new player on a server whose features no longer listen, because they would pay rewards of their own.
  Player Alone() {
    // The player is created while the features still listen and the events are emptied after that.
    // A test that wants its own listener must add it after this call, or it is dropped with the
    // others.
    const Player player = Server().players.Create();
    Server().events = {};
    return player;
  }
};

TEST_F(ClubTest, ANewPlayerGetsOneClubByTheSeedWithoutEvents) {
  // The first cards are handed out without CardGained, so a listener that counts gains doesn't see
  // them.
  Server().events.On<CardGained>([](const CardGained&) { ADD_FAILURE(); });
  std::set<std::string> clubs;
  for (int i = 0; i < 10; ++i) {
    const Player player = Server().players.Create();
    clubs.insert(player.HomeClub());
    std::map<std::string, int> kinds;
    for (const auto& [id, copies] : player.Cards()) {
      const Card& card = *FindCard(id);
      // Players are counted by sub type and other cards by type, and copies are added up, so a
      // card held twice counts as two. The wanted numbers come to 27 cards.
      kinds[card.IsPlayer() ? card.sub_type() : card.type()] += copies;
      EXPECT_TRUE(!card.HasTeam() || card.team_uid() == player.HomeClub());
      // The goal stopper's first combo partner has to be in the same pack, exactly once.
      if (card.IsSubType("goal_stopper")) EXPECT_EQ(player.Copies(card.combos().at(0).combo_player_id), 1);
    }
    const std::map<std::string, int> wanted{{"base_card", 13},    {"goal_stopper", 1}, {"star_player", 1},
                                            {"fans_favorite", 1}, {"trainer", 1},      {"stadium", 1},
                                            {"modification", 6},  {"action", 1},       {"training", 2}};
    EXPECT_EQ(kinds, wanted);
    EXPECT_EQ(player.Coins(), 300);
  }
  // The set drops duplicates, so ten new players must have at least four different clubs between
  // them.
  EXPECT_GT(clubs.size(), 3u);
  EXPECT_FALSE(clubs.contains("norrhamn")) << "he would meet his own players in the first match of the saga";

  // The same seed gives the first player of both servers the same cards. The passwords must differ
  // all the same, so they can't be made from the seed.
  GameServer one(runtime, {.seed = 7}), other(runtime, {.seed = 7});
  const Player first = one.players.Create(), second = other.players.Create();
  EXPECT_EQ(first.Cards(), second.Cards());
  EXPECT_NE(first.Password(), second.Password());
}

TEST_F(ClubTest, GrantsAndTakesKeepTheirBounds) {
  const Player ann = Alone();
  const int prism = AnyCard(CardFrame::Prism);
  int gains = 0, firsts = 0;
  Server().events.On<CardGained>([&](const CardGained& event) { ++gains, firsts += event.isFirstCopy; });

  // Of eleven copies nine are kept and two are burned for 500 coins each: 300 + 10 + 1000 = 1310.
  // CardGained still comes eleven times, burned copies included, and just one of them is a first
  // copy.
  const Granted granted = ann.Grant({.coins = 10, .cards = std::vector(11, prism), .key = "gift"});
  EXPECT_THAT(granted.fresh, ElementsAre(prism));
  EXPECT_THAT(granted.burned, ElementsAre(prism, prism));
  EXPECT_EQ(std::tuple(ann.Copies(prism), ann.Coins(), gains, firsts),
            std::tuple(9, 300 + 10 + 2 * 500, 11, 1));

  // The key "gift" has to outlast the restart: the second grant under it returns false and adds no
  // coins.
  Restart();
  EXPECT_FALSE(ann.Grant({.coins = 10, .key = "gift"}));
  // Each refused call is just out of bounds: 1311 coins are one more than he has, and ten copies
  // one more than the nine. Where one part is possible and the other isn't, neither happens, so
  // the single coin and the extra prism leave no trace. A negative amount is a caller's mistake
  // and throws invalid_argument instead of a Refusal.
  EXPECT_THROW(ann.Take({.coins = 1311}), Refusal);
  EXPECT_THROW(ann.Take({.coins = 1, .cards = std::vector(10, prism)}), Refusal);
  EXPECT_THROW(ann.Take({.coins = -1}), std::invalid_argument);
  EXPECT_THROW(ann.Grant({.coins = 1, .cards = {prism, 99999}}), Refusal);
  EXPECT_EQ(std::tuple(ann.Copies(prism), ann.Coins()), std::tuple(9, 1310));

  // Taking the last copy removes the card from Cards() instead of leaving a zero. XP stops at 0,
  // so taking 20 from nothing is allowed, unlike taking coins he doesn't have.
  ann.Take({.coins = 1310, .cards = std::vector(9, prism), .classicXp = 20});
  EXPECT_EQ(std::tuple(ann.Cards().count(prism), ann.Coins(), ann.Xp(Mode::Classic)), std::tuple(0u, 0, 0));
  // The second round would overflow an int; coins and XP stay at INT_MAX instead.
  for (int i = 0; i < 2; ++i) ann.Grant({.coins = INT_MAX, .classicXp = INT_MAX, .quiet = true});
  EXPECT_EQ(std::tuple(ann.Coins(), ann.Xp(Mode::Classic)), std::tuple(INT_MAX, INT_MAX));
}

TEST_F(ClubTest, ALevelIsReachedOnceInASeason) {
  const Player ann = Alone();
  std::vector<int> levels;
  Server().events.On<LevelReached>([&](const LevelReached& event) { levels.push_back(event.level); });
  // The handler still sees the old season's XP, which is why -320 ends up in the list. The event
  // carries the Monday on which the ended season began.
  Server().events.On<SeasonEnded>([&](const SeasonEnded& event) {
    EXPECT_EQ(event.monday.Text(), "2026-03-09");
    levels.push_back(-ann.Xp(Mode::Classic));
  });
  // Classic XP goes 300, 280, 320, and levels 2 and 3 are each reported once on the way. The 99
  // head-to-head XP add no entry to the list.
  ann.Grant({.classicXp = 300, .headToHeadXp = 99});
  ann.Take({.classicXp = 20});
  EXPECT_EQ(ann.Level(Mode::Classic), 2);
  ann.Grant({.classicXp = 40});
  // One minute into the next Monday the classic XP is back at 0, while the best level and the
  // head-to-head XP stay.
  SetCalendar("2026-03-16 00:01");
  EXPECT_EQ(std::tuple(ann.Xp(Mode::Classic), ann.BestLevel(Mode::Classic), ann.Xp(Mode::HeadToHead)),
            std::tuple(0, 3, 99));
  // In the new season level 2 can be reported again, here with 100 XP.
  ann.Grant({.classicXp = 100});
  EXPECT_THAT(levels, ElementsAre(2, 3, -320, 2));
}

TEST_F(ClubTest, WhatAMatchPays) {
  using enum Outcome;
  using enum Mode;
  const Player ann = Alone(), rookie = Server().players.ComputerByLot(Strength::Rookie);
  // Gives the losses something to take from; at 0 XP the -20 would be swallowed by the lower
  // bound.
  ann.Grant({.classicXp = 1000});
  int ended = 0, played = 0;
  // Anybody but ann adds 100, so the final comparison also fails if the event is raised for the
  // computer player.
  Server().events.On<MatchEnded>(
      [&](const MatchEnded& event) { ended += event.own.player == ann ? 1 : 100; });
  // Each row is one match as ann ends it, with the change in coins and XP it must bring. A classic
  // win pays 100 and 100, but only 50 and 50 against a chosen computer. Giving up a lobby match
  // pays no coins, yet the classic loss still costs 20 XP.
  const struct {
    Mode mode;
    Outcome outcome;
    int coins, xp;
    Occasion occasion = Occasion::Saga;
    bool friendly = false, gaveUp = false;
  } cases[] = {
      {Classic, Win, 100, 100},
      {Classic, Draw, 50, 40},
      {Classic, Loss, 25, -20},
      {HeadToHead, Loss, 25, 10},
      {Classic, Win, 50, 50, Occasion::ChosenComputer},
      {Classic, Win, 100, 100, Occasion::OnlyComputer},
      {Classic, Loss, 0, 0, Occasion::Challenge, true},
      {Classic, Loss, 0, -20, Occasion::Lobby, false, true},
      {HeadToHead, Loss, 0, 0, Occasion::Lobby, false, true},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(++played);
    const int coins = ann.Coins(), xp = ann.Xp(each.mode);
    // The number was raised in the trace above, so each match gets a text of its own as its first
    // value. Ann is the second side, hence index 1 of the pay.
    const MatchResult match{ToText(played),
                            each.mode,
                            each.occasion,
                            each.friendly,
                            {{{rookie}, {ann, each.outcome, 0, each.gaveUp}}}};
    const MatchPay pay = PayMatch(match)[1];
    // Paying the same match again must change nothing, neither the balances nor the count of
    // MatchEnded.
    PayMatch(match);
    EXPECT_EQ(std::tuple(ann.Coins() - coins, ann.Xp(each.mode) - xp), std::tuple(each.coins, each.xp));
    EXPECT_EQ(std::tuple(pay.coins, pay.xpAfter - pay.xpBefore), std::tuple(each.coins, each.xp));
  }
  EXPECT_EQ(ended, played);
}

TEST_F(ClubTest, TheRatingMovesInLobbyMatchesFromTheFourthOn) {
  const Player ann = Server().players.Create(), bob = Server().players.Create();
  std::vector<int> ratings;
  for (int i = 0; i < 6; ++i) {
    // Matches 0 to 2 leave the rating at 1000, and match 3 is the first to move it, to 1016. Match
    // 4 is a cup match and changes nothing, and match 5 adds 15. Bob loses the same 31 points, and
    // his head-to-head rating stays untouched.
    PayMatch({ToText(i),
              Mode::Classic,
              i == 4 ? Occasion::Cup : Occasion::Lobby,
              false,
              {{{ann, Outcome::Win}, {bob, Outcome::Loss}}}});
    ratings.push_back(Rating(ann, Mode::Classic));
  }
  EXPECT_THAT(ratings, ElementsAre(1000, 1000, 1000, 1016, 1016, 1031));
  EXPECT_EQ(std::tuple(Rating(bob, Mode::Classic), Rating(bob, Mode::HeadToHead)), std::tuple(969, 1000));
}

TEST_F(ClubTest, ComputerPlayersAreKnownButNobodyCanBeOne) {
  std::set<std::string> names;
  std::set<std::pair<std::string_view, Strength>> kinds;
  for (const ComputerPlayer& computer : ComputerPlayers()) {
    names.insert(computer.name);
    // As long as names differ, this takes in the first 72 computers. Finding 72 kinds among them
    // means that no pair of club and strength repeats there.
    if (names.size() <= 72) kinds.emplace(computer.club, computer.strength);
    EXPECT_TRUE(Player::IsName(computer.name)) << computer.name;
  }
  EXPECT_EQ(std::tuple(names.size(), kinds.size()), std::tuple(300u, 72u));

  const Player computer = *Server().players.Find(ComputerPlayers().back().uid);
  EXPECT_EQ(computer.User().Get("ai"), Value(true));
  EXPECT_EQ(computer.User().Get("label"), Value(ComputerPlayers().back().name));
  // A computer player owns every card of his club, not just a first pack.
  for (const Card* card : CardsOfClub(computer.HomeClub()))
    EXPECT_TRUE(computer.Cards().contains(card->id()));
  // Uses the computer's own Player to log in, which must still be turned down.
  Person impostor(runtime, computer, [this] { Frames(); });
  EXPECT_NE(impostor.LogIn(), "");
}

TEST_F(ClubTest, AnOlderFileIsBroughtUpToDateAndANewerOneLeftAlone) {
  // The server has to let go of the file before it is replaced by one with the old layout.
  Stop();
  const std::string file = data / "players.sqlite";
  Files::Delete(file);
  {
    // The block closes this connection before the server opens the file.
    Database first(file);
    first.Run("CREATE TABLE players (uid TEXT PRIMARY KEY, token TEXT NOT NULL, record TEXT NOT NULL)");
    // The three records cover different troubles: ann has old fields to carry over, bob has none,
    // and cy's name holds the byte FF, which is not valid UTF-8.
    first.Run("INSERT INTO players VALUES ('ann', 'word', ?), ('bob', 'word', '{}'), ('cy', 'word', ?)",
              {R"({"label": "Änn", "guest": false, "country": "DE", "corvan_guest": true, "emblem":
                   {"layers": [{"uid": "shape", "option": {"uid": "shape_crest", "colors": [5]}}]}})",
               "{\"label\": \"Cy\xFF\"}"});
  }
  Start();
  // A file that has just been brought up to date must also open a second time, and the values
  // below are read after that.
  Restart();
  const Player ann = *Server().players.Find("ann"), bob = *Server().players.Find("bob");
  // The old table knows no coins, so the 300 come from the update. The two-letter country "DE" has
  // to turn into "DEU", and bob's empty record makes him a guest.
  EXPECT_EQ(std::tuple(ann.Name(), ann.Password(), ann.IsGuest(), ann.Coins()),
            std::tuple("Änn", "word", false, 300));
  EXPECT_EQ(ann.Fact("corvan_guest"), Value(true));
  EXPECT_EQ(ann.User().Get("country_iso3"), Value("DEU"));
  EXPECT_THAT(ToText(ann.Emblem()), testing::HasSubstr("shape_crest"));
  EXPECT_TRUE(bob.IsGuest());
  Person lockedOut(runtime, *Server().players.Find("cy"), [this] { Frames(); });
  lockedOut.Connect();

  // A file counts as newer if a known feature has taken one step more than usual, or if it lists a
  // feature the server doesn't know.
  for (const char* newer : {"UPDATE versions SET steps = steps + 1 WHERE feature = 'club'",
                            "INSERT INTO versions VALUES ('of the future', 1)"}) {
    Stop();
    const std::string present = *Files::Read(file);
    // Makes the server welcome everybody again, which would change the file if it got as far.
    Database(file).Run("DELETE FROM used_keys");
    Database(file).Run(newer);
    // Read after both changes, so the comparison shows only what the failed start did to the file.
    const std::string before = *Files::Read(file);
    EXPECT_THROW(Start(), std::runtime_error);
    EXPECT_TRUE(Files::Read(file) == before);
    // Puts back the working file, for the next round and for the check in TearDown, which needs a
    // running server.
    Files::Write(file, present);
    Start();
  }
}

TEST_F(ClubTest, AnEmblemThatCouldNotBeSentAgainIsRefused) {
  Person& ann = NewPerson();
  const auto layer = [](const char* uid, std::string option, std::vector<int> colors) -> Value {
    return ValueDictionary{{"uid", uid}, {"option", ValueDictionary{{"uid", option}, {"colors", colors}}}};
  };
  const Value background = layer("background", "background_plain", {1}),
              shape = layer("shape", "shape_crest", {2});
  // Each value is too much in its own way: a long text instead of a list, a thousand layers, a
  // very long uid, and ten thousand colors in one layer.
  const Value wrong[] = {std::string(40'000, 'x'), ValueList(1000, shape),
                         ValueList{background, layer("shape", std::string(40'000, 'x'), {2})},
                         ValueList{background, layer("shape", "shape_crest", std::vector(10'000, 1))}};
  for (const Value& layers : wrong)
    EXPECT_TRUE(ann.IsRefused("Me.SaveEmblem", {{"layers", layers}}, "account.bad_emblem"));

  const ValueDictionary emblem{{"layers", ValueList{background, shape}}};
  ann.Ask("Me.SaveEmblem", emblem);
  // Empties the inbox, so the Me.User awaited below comes from the new connection and shows the
  // saved emblem.
  ann.Heard();
  ann.Connect();
  EXPECT_EQ(ann.Await("Me.User").Get("emblem"), Value(emblem));
}

}  // namespace
