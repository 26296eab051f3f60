/*
 * Plays the missions features on the game's own screens by scripted clicks and reads back what the
 * scene shows. Each test first brings a guest to the home screen through GoHome, directly or by
 * way of Arrive. From there some tests earn their state by play, while others push a made-up
 * message under the server's command name, which the screens take like a real one. Calendar, facts
 * and interventions change the server's side, and a wait is needed before the scene is read, so
 * that the change can arrive.
 */
#include "backend/commands/match/MatchTable.h"
#include "engine/device/Desktop.h"
#include "engine/ui/RawImage.h"
#include "meta/announcements/AnnouncementPopup.h"
#include "meta/dailytasks/DailyTaskLocalizer.h"
#include "meta/dailytasks/DailyTasksBox.h"
#include "meta/news/NewsBox.h"
#include "meta/usersurvey/SurveyBox.h"
#include "meta/weeklychallenge/WeeklyChallengeBox.h"
#include "tests/game/Census.h"
#include "tests/game/JourneyTest.h"

// Daily tasks, weekly challenge, announcements, news and survey as the player meets them.
namespace {

using testing::ElementsAre;
using testing::EndsWith;
using ChallengePopup = WeeklyChallenge::Views::WeeklyChallengePopupMapping;
using Announcement = Announcements::Views::AnnouncementPopupMapping;
using Backend::Intervention;

// Only missing keys are filled in, and only at the top level: whoever passes "objectives" must
// give both total and fulfilled.
ValueDictionary Challenge(ValueDictionary changes = {}) {
  const ValueDictionary usual{{"title", "Derby week"},
                              {"type", "win_matches_1vs1"},
                              {"relevant_for", "head_to_head"},
                              {"seconds_left", 3 * 86400},
                              {"can_be_fulfilled", true},
                              {"fulfilled", false},
                              {"objectives", ValueDictionary{{"total", 4}, {"fulfilled", 1}}},
                              {"reward", ValueDictionary{{"coins", 1500}, {"cards", std::vector{12, 40}}}}};
  for (const auto& [key, value] : usual)
    if (!changes.Has(key)) changes[key] = value;
  return changes;
}

ValueDictionary Teaser(int unread) {
  return {{"unread", unread}, {"teaser", ValueDictionary{{"title", "Big news"}, {"date", "Today"}}}};
}

class MissionsTest : public JourneyTest {
 protected:
  void GoHome() {
    Start();
    Do("click Guest");
  }
  // The wait lets the game take in the message, so that a test may look at the scene right after
  // the call.
  void Push(const char* command, const ValueDictionary& message) {
    Me().Push(command, message);
    Do("wait 0");
  }
  template <class Mapping>
  int Count() {
    return static_cast<int>(Scene::Current().FindAll<Mapping>().size());
  }
  // Whatever has opened by itself, from the top.
  void CloseAll() {
    // Closing one popup may uncover another, so the names are tried again until a whole pass
    // closes nothing. The exchange resets the flag before each pass. A name that cannot be clicked
    // throws JourneyError, which here only means that there is nothing of that kind to close.
    for (bool closed = true; std::exchange(closed, false);) {
      for (const char* name :
           {"OpenPack", "Continue", "ConfirmAchievement", "CloseAchievement", "CloseChallenge", "NotNow"}) {
        try {
          Do("click " + std::string(name), "wait 1");
          closed = true;
        } catch (const JourneyError&) {
        }
      }
    }
  }
  // A new player in the whole game, who skips the tour and knows the announcements.
  void Arrive() {
    eventful = true;
    GoHome();
    CloseAll();
    // These facts stand for having seen the announcements. They are set before the tour ends, so
    // that none opens over the buttons that the tests click.
    for (const std::string uid : {"welcome", "fair_play", "packs"})
      Me().SetFact("announcements/" + uid, true);
    Do("click SkipTour");
  }
  // Starts a match by clicks but has the server decide it 2:0, so nobody needs to play it. The
  // prizes that follow are closed, since the next call needs a clear home screen. An ASSERT
  // returns from this helper only, and the test that called it goes on.
  void Win(const char* mode, const char* way) {
    Do("click " + std::string(mode), "click " + std::string(way), "wait 8", "click Confirm", "wait 2");
    Backend::DecideMatch(Me(), 2, 0);
    Do("wait 5");
    CloseAll();
    ASSERT_EQ(Place(), Home);
  }
  // Boxes without a bubble are passed over. The result is text, so that a hidden bubble, a missing
  // menu and a number can be told apart in a failed check.
  std::string OpenTasks() {
    for (const auto* box : Scene::Current().FindAll<DailyTasks::Views::DailyTasksBoxMapping>())
      if (box->OpenTasksBubble)
        return box->OpenTasksBubble->ActiveSelf() ? box->OpenTasksAmountText->Text() : "none";
    return "the menu is closed";
  }
  // The names of the pictures of the popup's steps.
  std::string Steps() {
    std::string steps;
    // Takes each picture's name from its first hyphen on, so one full and one empty step give
    // "-full-empty". Inactive steps are left out. The name of an active one must contain a hyphen,
    // or substr throws.
    for (const auto& step : Find<ChallengePopup>()->Progress->ProgressSteps) {
      const std::string& name = step->ProgressImage->GetPicture()->Name();
      if (step->ActiveSelf()) steps += name.substr(name.find('-'));
    }
    return steps;
  }
};

TEST_F(MissionsTest, AfterTheTourComeAnnouncementsOneByOneAndTheNews) {
  eventful = true;
  GoHome();
  CloseAll();
  EXPECT_FALSE(Shows("The season is on") || Find<Announcement>() || Find<ChallengePopup>());
  std::vector<std::string> opened;
  // Replaces the launching of other programs, so that following a link opens no browser and its
  // address, the last part of the command, can be checked.
  program->runtime.System<Desktop>().launch = [&](const auto& command) { opened.push_back(command.back()); };
  Do("click SkipTour", "wait 3", "click Ranking", "click Back");
  EXPECT_FALSE(Find<Announcement>() || Find<ChallengePopup>()) << "he is left in peace for a while";
  // The first homecoming after the pause brings the challenge alone. The announcement follows at a
  // later homecoming, five minutes on.
  SetCalendar("2026-03-11 12:00");
  Do("click Ranking", "click Back");
  EXPECT_FALSE(Find<Announcement>());
  Do("click CloseChallenge");
  SetCalendar("2026-03-11 12:05");
  Do("click Ranking", "click Back", "press AnnouncementLink");
  EXPECT_THAT(opened, ElementsAre(EndsWith("/pages/en/kiosk")));
  Do("release");
  // The title, then whether picture, separator, message and link are visible. The three cases
  // below show that the separator is hidden when either the picture or the message is missing.
  const auto parts = [&] {
    const auto& ui = *Find<Announcement>();
    return std::tuple(ui.TitleText->Text(), ui.Image->ActiveSelf(), ui.SeparatorHolder->ActiveSelf(),
                      ui.MessageHolder->ActiveSelf(), ui.Link->ActiveSelf());
  };
  EXPECT_EQ(parts(), std::tuple("Room for new signings", true, true, true, true));
  EXPECT_THAT(Find<Announcement>()->Image->Image->Get<RawImage>()->GetTexture()->name,
              EndsWith("/banners/squad"));
  Do("click CloseAnnouncement");

  // The fact is set on the server, and the game is then started anew to have it answered with the
  // matching announcement.
  Me().SetFact("gave_up", true);
  Start();
  Do("wait 2");
  EXPECT_EQ(parts(), std::tuple("Play to the whistle", false, false, true, false));
  Push("Announcement.Show", {{"uid", "packs"},
                             {"title", "New packs in the Store"},
                             {"image_url", Server().Address() + "/banners/packs"}});
  // Two quick clicks close only the announcement that is open. The pushed one has waited behind it
  // and must not be swallowed by the second click.
  program->journey.DoAll("click CloseAnnouncement\nclick CloseAnnouncement\nwait 1");
  EXPECT_EQ(parts(), std::tuple("New packs in the Store", true, false, false, false));
  // A click beside the popup does not close it, but Escape does.
  Do("click 10 10");
  EXPECT_TRUE(Find<Announcement>());
  Do("key Escape");
  EXPECT_FALSE(Find<Announcement>());

  // Three items are unread: the teaser names one and counts the other two.
  EXPECT_TRUE(Shows("The season is on") && Shows("and 2 more"));
  const auto hasBadge = [&] {
    return Find<News::Views::NewsBoxMapping>()->UnreadBoxes[0]->ActiveInHierarchy();
  };
  EXPECT_TRUE(hasBadge());
  Do("click OpenNews");
  EXPECT_TRUE(Shows("Missions every day"));
  Do("click Back");
  EXPECT_FALSE(Shows("The season is on") || hasBadge());

  SetCalendar("2026-03-16 00:00");
  Do("wait 1");
  CloseAll();
  EXPECT_TRUE(hasBadge());
  // Closing the teaser counts as reading, so badge and teaser both go. The news can still be
  // reached through the menu.
  Do("click CloseNews");
  EXPECT_FALSE(hasBadge() || Scene::Current().Find("OpenNews"));
  Do("click More", "click News");
  EXPECT_EQ(Place(), "Dashboard, WebView");
}

TEST_F(MissionsTest, ByPlayHeFulfilsTheTasksAndTheChallengeAndTheNextDayBringsNewOnes) {
  Arrive();
  Do("click ShowMissions");
  EXPECT_EQ(OpenTasks(), "5");
  // The open fifth task leads to the survey, and one answer there fulfils it. The menu then no
  // longer offers the survey.
  Do("click FollowLink", "click Collecting cards");
  EXPECT_TRUE(Shows("Your say")) << "the banner";
  Do("click Back to the game", "click More");
  EXPECT_FALSE(Shows("main_menu.more.survey"));
  Do("click CloseMore");

  Win("Classic", "PlayClassic");
  // The count is read before each win: 0/3, 1/3, 2/3. It still starts at 0 after the classic win,
  // which does not count for this challenge.
  for (int match = 0; match < 3; ++match) {
    EXPECT_TRUE(Shows(std::to_string(match) + "/3"));
    Win("Head-to-head", "PlayHeadToHead");
  }
  Do("click WeeklyChallenge");
  EXPECT_TRUE(Shows("weekly_challenge.fulfilled"));
  EXPECT_FALSE(Find<ChallengePopup>()->TimeLeftLabel->GetObject().ActiveSelf());
  // The code fulfils the last open task, so that the menu has none left to count.
  Do("click CloseChallenge", "click UseCode", "wait 1", "click Done");
  CloseAll();
  Do("click Back");
  CloseAll();
  Do("click ShowMissions");
  EXPECT_EQ(OpenTasks(), "none");

  SetCalendar("2026-03-12 00:00");
  Do("wait 1");
  // Four and not five: a guest who has answered the survey gets no fifth task.
  EXPECT_EQ(OpenTasks(), "4") << "and the menu has stayed open";
  EXPECT_TRUE(Shows("12 Mar"));
}

TEST_F(MissionsTest, WithAnAccountTheFifthTaskLeadsToItsPage) {
  Arrive();
  Do("click More", "click Survey", "key Down", "key Down", "key Return", "key Return");
  EXPECT_EQ(Place(), Home) << "by keys, without another arrow on the second page";
  Do("click Connect", "click WithSignup");
  EnterAccount("Mira");
  CompleteNewAccount();
  SetCalendar("2026-03-12 00:00");
  Do("wait 0", "click ShowMissions", "click FollowLink", "click Confirm");
  // Behind that of the new day's first login.
  bool isCongratulated = false;
  // Several congratulations come one after another, so the scene is looked at repeatedly and one
  // sighting is enough. It counts only at Home, after the task's page has been left.
  for (int second = 0; second < 8; ++second, Do("wait 0"))
    isCongratulated |= Place() == Home && Shows("Player's pass");
  EXPECT_TRUE(isCongratulated) << "the banner has waited for the game to reload";
  Do("click ShowMissions");
  EXPECT_EQ(OpenTasks(), "4");
  EXPECT_FALSE(Scene::Current().Find("FollowLink"));
}

TEST_F(MissionsTest, TheBoxShowsAsManyTasksAsItHasPlacesFor) {
  GoHome();
  Do("click ShowMissions");
  const auto task = [](bool fulfilled, std::vector<int> cards) {
    return ValueDictionary{{"fulfilled", fulfilled}, {"reward", ValueDictionary{{"cards", cards}}}};
  };
  // No coins are given in these rewards, which is why the coins' holder must be hidden further
  // down.
  const ValueDictionary open = task(false, {});
  Push("DailyTasks.State", {{"tasks", ValueList{task(true, {12}), open, open, open, open, open, open}}});
  // Seven tasks are sent, the first of them done. The box shows five, so four of those are open.
  EXPECT_EQ(OpenTasks(), "4");
  Push("DailyTasks.State", {{"tasks", ValueList{task(false, {12, 40})}}});
  // The shorter list must also take away the tasks and markers of the longer one before it, and an
  // empty message all of them.
  EXPECT_EQ(Count<DailyTasks::Views::TaskMapping>(), 1);
  EXPECT_EQ(Count<DailyTasks::Views::TaskMarkerMapping>(), 1);
  EXPECT_EQ(Count<Missions::CardRewardMapping>(), 2);
  EXPECT_FALSE(Find<DailyTasks::Views::RewardMapping>()->CoinsHolder->ActiveSelf());
  Push("DailyTasks.State", {});
  EXPECT_EQ(OpenTasks(), "none");
  EXPECT_EQ(Count<DailyTasks::Views::TaskMapping>(), 0);
}

TEST_F(MissionsTest, ATasksTooltipSaysWhatItPays) {
  GoHome();
  // Coins are named by their amount, with a comma at the thousands, but cards without a number. A
  // part that pays nothing is left out of the sentence.
  const std::tuple<bool, int, std::vector<int>, const char*> cases[] = {
      {false, 1500, {}, "Earn 1,500 coins"},
      {false, 0, {12}, "Earn cards"},
      {true, 40, {12}, "You earned 40 coins and cards"}};
  for (const auto& [fulfilled, coins, cards, title] : cases) {
    const auto task = Make<DailyTasks::Models::Task>(
        {{"fulfilled", fulfilled}, {"reward", ValueDictionary{{"coins", coins}, {"cards", cards}}}});
    EXPECT_EQ(Get<DailyTasks::Localizers::IDailyTaskLocalizer>()->ToolTip(*task).Title, title);
  }
}

TEST_F(MissionsTest, ThePopupFollowsTheChallenge) {
  GoHome();
  Push("WeeklyChallenge.Show", Challenge());
  // This reference is used for all the pushes below, so an open popup must be updated in place and
  // not replaced by a new one.
  const auto& ui = *Find<ChallengePopup>();
  EXPECT_EQ(Steps(), "-full-empty-empty-empty");
  EXPECT_TRUE(Shows("1,500 coins, plus"));
  EXPECT_EQ(ui.Decoration->ChallengeTypeImage->GetPicture(), ui.Decoration->TypeWinMatches1vs1H2H.Get());
  EXPECT_FALSE(Shows("weekly_challenge.failed"));
  Push("WeeklyChallenge.Show", Challenge({{"can_be_fulfilled", false}}));
  // When the challenge is lost, the step already done stays full and the three open ones turn to
  // failed.
  EXPECT_EQ(Steps(), "-full-fail-fail-fail");
  EXPECT_TRUE(Shows("weekly_challenge.failed"));

  // Values on both sides of each change of unit, rounded down: 7199 / 60 gives 119 minutes, 7200
  // seconds are 2 hours, 172799 / 3600 gives 47 hours and 172800 seconds are 2 days.
  const std::pair<int, const char*> times[] = {{59, "0 min left"},
                                               {7199, "119 min left"},
                                               {7200, "2 hours left"},
                                               {172799, "47 hours left"},
                                               {172800, "2 days left"}};
  for (const auto& [seconds, text] : times) {
    Me().Push("WeeklyChallenge.Show", Challenge({{"seconds_left", seconds}}));
    // The wait is kept short because the time runs on, and some of these values lie right on a
    // boundary.
    program->journey.Wait(0.1);
    EXPECT_EQ(ui.TimeLeftLabel->Text(), text);
  }
  // No message is pushed here: the popup counts down by itself from 172800 seconds and so falls
  // below two days.
  Do("wait 21");
  EXPECT_EQ(ui.TimeLeftLabel->Text(), "47 hours left");
  // A state without a challenge takes away both the popup and the box on the home screen.
  Push("WeeklyChallenge.State", {});
  EXPECT_FALSE(Find<ChallengePopup>() || Find<WeeklyChallenge::Views::WeeklyChallengeBoxMapping>());
}

TEST_F(MissionsTest, APushWhileThePopupClosesOpensANewOne) {
  GoHome();
  Do("click WeeklyChallenge");
  // After a tenth of a second the old popup is still closing. The push must neither be lost with
  // it nor leave two popups.
  program->journey.DoAll("click CloseChallenge\nwait 0.1");
  Push("WeeklyChallenge.Show", Challenge());
  EXPECT_EQ(Count<ChallengePopup>(), 1);
  EXPECT_TRUE(Shows("Derby week"));
}

TEST_F(MissionsTest, WithoutAChallengeHomeAsksAgainAfterAMinute) {
  GoHome();
  Push("WeeklyChallenge.State", {});
  // After 50 seconds the challenge is still missing; ten more complete the minute, and the
  // server's answer brings it back.
  Do("wait 50");
  EXPECT_FALSE(Scene::Current().Find("WeeklyChallenge"));
  Do("wait 10", "click WeeklyChallenge");
}

TEST_F(MissionsTest, TeaserAndSurveyShowWhatTheServerSaidLast) {
  GoHome();
  Push("News.Update", Teaser(1));
  // With one unread item the teaser already shows it, so there are no more to count.
  EXPECT_EQ(Find<News::Views::PopoverMapping>()->MoreLabel->Text(), "");
  // Holds back the server's next update. Closing the teaser does not hide it at once; it goes when
  // the released update says that nothing is unread.
  Server().interventions.Next("News.Update", {.delay = Intervention::UntilReleased});
  Do("click CloseNews");
  EXPECT_TRUE(Shows("Big news"));
  Server().interventions.Release("News.Update");
  Do("click More");
  EXPECT_FALSE(Shows("Big news"));

  EXPECT_TRUE(Shows("+100"));
  // An empty summary takes away the reward, but the survey's entry stays in the menu.
  Push("Survey.Summary", {});
  EXPECT_TRUE(Shows("main_menu.more.survey"));
  EXPECT_FALSE(Find<UserSurvey::Views::SurveyBoxMapping>()->RewardHolder->ActiveSelf());
}

TEST_F(MissionsTest, ARequestThatIsRefusedHeldBackOrCutOffLocksNobodyOut) {
  GoHome();
  const auto ask = [&] {
    Push("Announcement.Show", {{"uid", "packs"}, {"title", "Hello"}});
    program->journey.DoAll(
        "click CloseAnnouncement\nwait 1\nclick More\nwait 1\nclick News\nwait 1\nclick Back");
    // Longer than the delay of 3 used below, so that a late answer still arrives within its own
    // round.
    Do("wait 4");
  };
  const char* const commands[] = {"DailyTasks.State", "WeeklyChallenge.State", "Survey.Summary",
                                  "News.MarkAllAsRead"};
  Server().interventions.Next("Announcement.Seen", {.error = "Not now."});
  // Each command is first refused and then delayed, and the same walk through the screens must
  // work both times.
  for (const Intervention& answer : {Intervention{.error = "Not now."}, Intervention{.delay = 3}}) {
    for (const char* command : commands) Server().interventions.Next(command, answer);
    ask();
    Do("click ShowMissions", "click CloseMissions");
  }
  EXPECT_TRUE(Scene::Current().Find("WeeklyChallenge"));

  // Here the connection is cut at one command at a time. The player confirms the notice with Ok
  // and must be at Home again.
  for (const std::string command : commands) {
    SCOPED_TRACE(command);
    Server().interventions.Next(command, {.cut = true});
    Do("click More", "click News");
    // For the command sent by the news page itself, Ok is clicked without going back first.
    if (command != "News.MarkAllAsRead") Do("click Back");
    Do("click Ok", "wait 3");
    ASSERT_EQ(Place(), Home);
  }
}

TEST_F(MissionsTest, RoundsThroughAllOfItLeaveNothingBehind) {
  GoHome();
  ExpectNothingLeftBehind(10, [&] {
    // Needs no wait of its own, since the Push below waits for both messages. Each round closes
    // all that it opens, so that ten of them can be compared with where they began.
    Me().Push("News.Update", Teaser(2));
    Push("Announcement.Show", {{"title", "Hello"}, {"image_url", Server().Address() + "/banners/packs"}});
    Do("click CloseAnnouncement", "click ShowMissions", "click CloseMissions", "click WeeklyChallenge",
       "click CloseChallenge", "click OpenNews", "click Back");
  });
}

}  // namespace
