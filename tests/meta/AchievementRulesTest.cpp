/*
 * Checks when the server grants achievements and that it pays each of them once. No screen takes
 * part: a person sends commands, and the tests move the calendar or restart the server in between.
 * Shown gathers the popups that have arrived, while Play has matches paid that nobody played.
 * Coins and cards are compared with what he had before, because a prize can be shown once and
 * still be paid twice.
 */
#include "backend/club/MatchPay.h"
#include "backend/club/Popups.h"
#include "backend/commands/Achievements.h"
#include "backend/commands/shop/Shop.h"
#include "base/Json.h"
#include "tests/game/ServerTest.h"

namespace {

using namespace Backend;
using testing::ElementsAre;
using testing::IsEmpty;

class AchievementRulesTest : public ServerTest {
 protected:
  AchievementRulesTest() : ServerTest(true) {}

  // The popups of one type that have reached him since the last question, as "args: effect".
  std::vector<std::string> Shown(Person& person, const std::string& type) {
    // The answer to this question comes after whatever was sent before it, so the inbox is up to
    // date. Matching popups are taken out and others stay, so a second call returns only what is
    // new.
    person.Ask("KeepAlive");
    std::vector<std::string> shown;
    std::erase_if(person.inbox, [&](const Person::Message& message) {
      if (message.command != "Achievement.Receive" || message.content.Get("type") != Value(type))
        return false;
      shown.push_back(Json::Write(message.content.Get("args")) + ": " +
                      Json::Write(message.content.Get("effect")));
      return true;
    });
    return shown;
  }
  // Goes straight to the paying. The counter gives each match a uid of its own, so that none is
  // taken for one already paid.
  void Play(Outcome outcome, Mode mode = Mode::Classic, Occasion occasion = Occasion::Lobby) {
    PayMatch({.uid = ToText(++matches),
              .mode = mode,
              .occasion = occasion,
              .sides = {{{ann.player, outcome}, {Server().players.ComputerByLot(Strength::Regular)}}}});
  }
  bool IsInvited() { return ann.Ask("Me.Interstitial").Has("show"); }

  Person& ann = NewPerson();
  int matches = 0;
};

TEST_F(AchievementRulesTest, TheFirstDaysBonusOutlastsTheNight) {
  ann.Disconnect();
  // A player fresh from the server takes the place of the fixture's, whose first day may already
  // be used up.
  ann.player = Server().players.Create();
  const int coins = ann.player.Coins();
  ann.Connect();
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  SetCalendar("2026-03-12 10:00");
  ann.Connect();
  for (int visit = 0; visit < 2; ++visit) {
    Skip(std::chrono::seconds(BetweenPopups));
    ann.Ask("StartupMessage");
  }
  // Two days at 25 coins each: the day he was created and the one that the calendar was moved to.
  EXPECT_EQ(ann.player.Coins(), coins + 50);
}

TEST_F(AchievementRulesTest, ThePackComesOnceAndTheBonusOnceADay) {
  ann.Disconnect();
  ann.player = Server().players.Create();
  // Counts copies and not different cards, since a pack may hold one that he already has.
  const auto copies = [&] {
    int sum = 0;
    for (const auto& [card, count] : ann.player.Cards()) sum += count;
    return sum;
  };
  const int coins = ann.player.Coins(), cards = copies();
  ann.Connect();
  EXPECT_THAT(Shown(ann, "cards"), ElementsAre(testing::HasSubstr(R"("pack_type":"basic")")));
  const auto comeHome = [this] {
    Skip(std::chrono::seconds(BetweenPopups));
    ann.Ask("StartupMessage");
  };
  comeHome();
  EXPECT_THAT(Shown(ann, "daily_server_login"), IsEmpty()) << "he is being shown around";
  SetCalendar("2026-03-12 10:00");
  ann.Connect();
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  EXPECT_THAT(Shown(ann, "daily_server_login"), IsEmpty()) << "there is news";
  comeHome();
  EXPECT_THAT(Shown(ann, "daily_server_login"), testing::SizeIs(2)) << "one for each day";
  EXPECT_FALSE(ann.Take("Pack.Opened"));

  Restart();
  ann.Connect();
  EXPECT_FALSE(ann.Take("Achievement.Receive"));
  SetCalendar("2026-03-13 00:01");
  EXPECT_EQ(Shown(ann, "daily_server_login").size(), 1) << "he has played past midnight";
  ann.Connect();
  EXPECT_THAT(Shown(ann, "cards"), IsEmpty());
  EXPECT_THAT(Shown(ann, "daily_server_login"), IsEmpty());
  // Three days at 25 coins: the first, the 12th and the 13th, which began while he was connected.
  // Connecting again on the 13th adds nothing.
  EXPECT_EQ(ann.player.Coins(), coins + 75);
  EXPECT_EQ(copies(), cards + BasicPack.size);
}

TEST_F(AchievementRulesTest, WinsLevelsAndTheFirstCup) {
  Play(Outcome::Draw);
  EXPECT_THAT(Shown(ann, "match_won"), IsEmpty());
  // Of eleven wins only the first and the tenth are rewarded. The first three are head-to-head and
  // bring the levels 2 and 3 as well.
  for (int win = 1; win <= 11; ++win) Play(Outcome::Win, win <= 3 ? Mode::HeadToHead : Mode::Classic);
  EXPECT_THAT(Shown(ann, "match_won"), ElementsAre(R"(["1"]: {"coins":50})", R"(["10"]: {"coins":200})"));
  EXPECT_THAT(Shown(ann, "level"), ElementsAre(R"(["head_to_head","2"]: {"coins":100})",
                                               R"(["head_to_head","3"]: {"coins":100})"));

  // A second place earns no trophy, and winning the same cup again brings no second one.
  for (const auto& [place, score] : {std::pair{2, 5}, {1, 10}, {1, 10}})
    Server().events.Tell(CupEnded{ann.player, "unlimited", place, score});
  EXPECT_THAT(Shown(ann, "trophy"), ElementsAre(testing::EndsWith(R"({"coins":200,"score":10})")));
}

TEST_F(AchievementRulesTest, ACompleteClubIsShownBehindItsLastCardAndPaysOnce) {
  // All cards of the club that he lacks. The last is held back, so that one gift can complete the
  // club.
  std::vector<int> missing;
  for (const Card* card : CardsOfClub(ann.player.HomeClub()))
    if (!ann.player.Copies(card->id())) missing.push_back(card->id());
  const std::vector<int> last{missing.back()};
  missing.pop_back();
  ann.player.Grant({.cards = missing});
  EXPECT_THAT(Shown(ann, "team"), IsEmpty());

  ann.Heard();
  Achieve(ann.player, {.key = "gift", .type = "gift", .cards = last});
  EXPECT_EQ(ann.Await("Achievement.Receive").Get("type"), Value("gift"));
  EXPECT_THAT(Shown(ann, "team"), ElementsAre(testing::EndsWith(R"({"coins":300})")));
  // Completes the club a second time, which must not be rewarded again.
  ann.player.Take({.cards = last});
  ann.player.Grant({.cards = last});
  EXPECT_THAT(Shown(ann, "team"), IsEmpty());
}

TEST_F(AchievementRulesTest, WhatWasEarnedBeforeTheServerEndedIsShownAfterwardsAndPaidOnce) {
  const Achievement prize{.key = "prize", .type = "prize", .coins = 70};
  const int coins = ann.player.Coins();
  // During a match popups are held back: the prize is granted, but nothing is shown yet.
  ann.player.Begin(Whereabouts::Match);
  EXPECT_TRUE(Achieve(ann.player, prize));
  EXPECT_THAT(Shown(ann, "prize"), IsEmpty());
  // The held popup survives the first restart and is shown then; after the second there is none
  // left. Achieve refuses the known key both times, so the 70 coins are paid once.
  for (const std::size_t popups : {1, 0}) {
    Restart();
    ann.Connect();
    EXPECT_FALSE(Achieve(ann.player, prize));
    EXPECT_EQ(Shown(ann, "prize").size(), popups);
  }
  EXPECT_EQ(ann.player.Coins(), coins + 70);
}

TEST_F(AchievementRulesTest, AGuestIsInvitedAfterThreeMatchesOnceAWeekButNotInHisTourOrACup) {
  for (int i = 0; i < 3; ++i) Play(Outcome::Loss);
  EXPECT_FALSE(IsInvited());
  ann.Ask("Onboarding.Skip", {{"uid", "main_menu"}});
  std::string invitations;
  using enum Occasion;
  // The first match brings an invitation, and the next three fall into the same week. Before the
  // cup the calendar moves on a week, so that only the occasion can hold the invitation back; the
  // lobby match after it brings the second.
  for (const Occasion occasion : {Lobby, Lobby, Saga, Lobby, Cup, Lobby}) {
    if (occasion == Cup) SetCalendar("2026-03-16 09:00");
    Play(Outcome::Loss, Mode::Classic, occasion);
    invitations += IsInvited() ? 'x' : '-';
  }
  EXPECT_EQ(invitations, "x----x");

  SetCalendar("2026-03-23 09:00");
  for (int i = 0; i < 3; ++i) Play(Outcome::Loss);
  // Week and matches would allow another invitation, so it must be the account that prevents it.
  Server().database.Run("UPDATE players SET kind = 'account' WHERE uid = ?", {ann.player.uid});
  EXPECT_FALSE(IsInvited());
}

}  // namespace
