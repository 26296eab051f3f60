/*
 * Pushes achievements to a guest and follows their popups on the screen: which view opens, what it
 * says, how it is left and what comes next. They wait in one queue with errors and questions, so
 * many tests look at the order and at clicks that come twice. Play adds no pauses and is used
 * where the moment matters; Do is for the rest. Further tests take a new guest through his first
 * week and try the invitation to save his cards, with good, late and failing answers.
 */
#include "tests/meta/AchievementsTest.h"

#include <set>

#include "backend/commands/match/HeadToHead.h"
#include "core/tracking/Signals.h"
#include "framework/notifications/Notifier.h"
#include "meta/achievements/AchievementViews.h"
#include "meta/youtubers/Youtubers.h"
#include "shell/mainmenu/HomeSignals.h"
#include "tests/game/Census.h"

namespace {

using namespace Achievements::Views;
using testing::ElementsAre;

// The ways out of a popup, written as steps for Play. A pack takes three, as it has to open before
// Continue can be clicked.
constexpr const char *Confirm = "click ConfirmAchievement", *Close = "click CloseAchievement",
                     *Tap = "click Banner", *OpenPack = "click OpenPack\nwait 2\nclick Continue";

TEST_F(AchievementsTest, EachComesInThePopupOfItsKindAndLeavesNothingBehind) {
  const ValueDictionary crown{
      {"layer", "icon"}, {"option", ValueDictionary{{"uid", "icon_crown"}, {"colors", std::vector{1, 2}}}}};
  // Each row is pushed, read and left in turn. The texts show the formatting: 2500 coins become "+
  // 2,500", none become "+ 0", third_7 gives the 7, and a level of -1 is written with a dash
  // instead of a hyphen.
  const struct {
    const char* type;
    std::vector<std::string> args;
    ValueDictionary effect;
    bool obtrusive;
    std::vector<std::string> read;
    const char* leftBy;
  } cases[] = {
      {"level", {"x", "12"}, {{"coins", 2500}, {"cards", Cards()}}, true, {"12", "+ 2,500"}, Confirm},
      {"division_promoted",
       {"Town", "third_7"},
       {{"coins", 0}, {"pack_type", "basic"}},
       false,
       {"7", "+ 0"},
       Confirm},
      {"cards", {"A gift"}, {{"pack_type", "basic"}, {"cards", Cards()}}, true, {"A gift"}, OpenPack},
      {"cards", {"Two"}, {{"pack_type", ""}, {"cards", Cards(23)}}, false, {"Two", "23"}, "key Return"},
      {"cards", {}, {{"pack_type", ""}, {"cards", Cards()}, {"emblem_option", crown}}, false, {}, Close},
      {"trophy", {}, {{"coins", 0}, {"score", 10}, {"emblem_option", crown}}, true, {"0", "+ 10"}, Close},
      {"match_won", {"10"}, {{"level", -1}}, false, {"Win no. 10", "–1"}, Tap}};
  ExpectNothingLeftBehind(10, [&] {
    for (const auto& [type, args, effect, obtrusive, read, leftBy] : cases) {
      Push(type, args, effect, obtrusive);
      Play("wait 1");
      for (const std::string& words : read) EXPECT_TRUE(Shows(words)) << type << ": " << words;
      // The emblem's part may exist only if the effect brings an option for it.
      EXPECT_EQ(Find<EmblemOptionMapping>() != nullptr, effect.Has("emblem_option")) << type;
      Play(leftBy + std::string("\nwait 1"));
      // Ends the test here, since a popup left open would spoil the rows after it.
      ASSERT_EQ(OnShow(), "");
    }
  });
}

TEST_F(AchievementsTest, ALevelThatIsNoNumberHasNoBadgeAndADivisionOnlyItsOwnPicture) {
  // No second argument, a number with letters behind it, and one too large for 32 bits: each must
  // leave the badge hidden.
  for (const std::vector<std::string>& args :
       {std::vector<std::string>{"x"}, {"x", "12th"}, {"x", "99999999999"}}) {
    Push("level", args);
    Play("wait 0.5");
    EXPECT_FALSE(Find<LevelUpAchievementMapping>()->NewUserLevel->ActiveSelf());
    Do(Confirm);
  }
  Push("division_relegated");
  Play("wait 0.5");
  const auto& ui = *Find<DivisionAchievementMapping>();
  EXPECT_TRUE(ui.RelegatedHolder->ActiveSelf());
  EXPECT_FALSE(ui.WinnerHolder->ActiveSelf() || ui.PromotedHolder->ActiveSelf() ||
               ui.StayedHolder->ActiveSelf());
}

TEST_F(AchievementsTest, ThreeAndAnErrorOfOneFrameShowInOrderWhateverIsTappedTwice) {
  Lifetime listening;
  std::vector<std::string> reported;
  Get<Tracking::Signals::EventSignals>()->AchievementReceived.AddListener(
      listening, [&](const auto& payload) {
        // Asks whether there are coins and not how many, so a reward of 0 is noted as "level 0"
        // and one without coins as plain "team".
        reported.push_back(payload.Type + (payload.Coins ? " " + ToText(*payload.Coins) : ""));
        // Raised while the first popup is only just being announced. The error has to wait until
        // that one is closed, but then comes before the two achievements still in the queue.
        if (reported.size() == 1) Get<Qel::Notifications::INotifier>()->ShowError("Offside");
      });
  Push("level", {"x", "2"}, {{"coins", 0}});
  Push("team", {"Norrhamn IF"}, {}, true);
  Push("daily_server_login", {}, {{"coins", 25}});
  Play("wait 1");
  EXPECT_FALSE(Shows("Offside"));
  // The second click comes without a pause and must not close what follows.
  Play("click ConfirmAchievement\nclick ConfirmAchievement\nwait 1");
  EXPECT_TRUE(Shows("Offside"));
  EXPECT_EQ(OnShow(), "");
  Play("click Ok\nwait 1");
  EXPECT_EQ(OnShow(), "team");
  // The banner lives for 3 s and begins only when the large popup has left. So it is still there
  // after these 3 s and gone 0.4 s later.
  Play("click CloseAchievement\nclick CloseAchievement\nwait 3");
  EXPECT_EQ(OnShow(), "daily_server_login");
  Play("wait 0.4");
  EXPECT_EQ(OnShow(), "");
  EXPECT_THAT(reported, ElementsAre("level 0", "team", "daily_server_login 25"));
}

// It rests from 24 to 200 below the top, and goes by itself after 0.4 + 2 + 0.6 s.
TEST_F(AchievementsTest, TheBannerIsTappedFlickedHeldAndCaught) {
  // staysFor counts from the last step. The point 960 180 lies on the resting banner. Pushed up by
  // 80 and held, it comes back; by 120, it goes. A flick needs less: 50 will do if the release
  // follows at once. Whoever holds or catches it gives it the full 3 s again after letting go.
  const struct {
    const char *what, *steps;
    double staysFor;
  } cases[] = {{"left alone", "", 3},
               {"tapped", "wait 1\nclick 960 180", 0.2},
               {"tapped twice", "wait 1\nclick 960 180\nclick 960 180", 0.17},
               {"held", "wait 1\npress 960 180\nwait 5\nrelease", 3},
               {"caught as it leaves", "wait 2.7\npress 960 180\nwait 1\nrelease", 3},
               {"pulled down", "wait 1\npress 960 180\nmove 960 900\nwait 1\nrelease", 3},
               {"pushed a little", "wait 1\npress 960 180\nmove 960 100\nwait 1\nrelease", 3},
               {"pushed far", "wait 1\npress 960 180\nmove 960 60\nwait 1\nrelease", 0.2},
               {"flicked a little", "wait 1\npress 960 180\nwait 1\nmove 960 130\nrelease", 0.2},
               {"flicked over the edge", "wait 1\npress 960 180\nmove 960 4\nwait 0.1\nrelease", 0.08}};
  for (const auto& [what, steps, staysFor] : cases) {
    SCOPED_TRACE(what);
    Push("coin", {"first"});
    Push("level");
    Push("trophy", {}, {}, true);
    while (OnShow().empty()) program->journey.Frame();
    Play(steps);
    int frames = 0;
    // Counts frames at 60 a second and gives up after 600, which is 10 s. The tolerance of 0.07 s
    // is about four frames.
    for (; OnShow() == "coin" && frames < 600; ++frames) program->journey.Frame();
    EXPECT_NEAR(frames / 60.0, staysFor, 0.07);
    Play("wait 1");
    ASSERT_EQ(OnShow(), "level") << "the queue has moved on twice";
    // Empties the queue, so that the next row begins with its own banner.
    Play("click ConfirmAchievement\nwait 1\nclick CloseAchievement\nwait 0.5");
  }
}

TEST_F(AchievementsTest, BannersMakeWayForAQuestionAndADoubleClickAsksItOnce) {
  Do("click Profile", "click EditEmblem", "click icon_fox");
  // The changed emblem makes leaving a question. The button's point is worked out once, before any
  // banner is there.
  const std::string leave = "click " + PointOf(*Scene::Current().Find("Back"));
  // The banner is met coming in, at rest, leaving after a tap and leaving by itself, which it does
  // from 2.4 s on.
  for (const char* moment : {"wait 0.1", "wait 1", "wait 1\nclick 960 180", "wait 2.7"}) {
    SCOPED_TRACE(moment);
    for (const char* reward : {"coin", "trophy"}) Push(reward);
    ASSERT_TRUE(Until([&] { return !OnShow().empty(); }));
    Play(moment);
    // Both clicks come within 0.1 s. If they asked twice, a second question would still be there
    // after the one No below.
    Play(leave + "\nwait 0.1\n" + leave + "\nwait 0.15");
    EXPECT_TRUE(Sees("No"));
    Do("wait 0", "click No");
    EXPECT_FALSE(Sees("No"));
  }
}

TEST_F(AchievementsTest, TheBannerLeavesTheHeaderFreeAndComesBeforeALostConnection) {
  Do("click Binder", "click 2 200");
  Push("coin", {"first"});
  Push("level");
  Play("wait 0.5");
  // Relies on a step throwing when it can't reach its button, as it would if the banner lay over
  // the header.
  for (const char* button : {"Back", "GetCoins", "Friends"})
    EXPECT_NO_THROW(Play("move " + std::string(button)));
  Push("trophy", {}, {}, true);
  Server().realtime.DropAll();
  // The banner runs out and Return closes the level. The trophy was in the queue before the
  // connection broke, so it comes before the error.
  Play("wait 3.5\nkey Return\nwait 1");
  EXPECT_EQ(OnShow(), "trophy");
  Play("key Return\nwait 1");
  EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
}

class FirstWeekTest : public JourneyTest {
 protected:
  FirstWeekTest() { eventful = true; }

  // Closes the popups one after another until there are none.
  void SeeAll() {
    // Closes one popup in each round and returns at the first round that finds none. The limit
    // turns a queue without end into a failure instead of a hang.
    for (int popups = 0; popups < 20; ++popups) {
      if (Presses("CloseAnnouncement") || Presses("CloseChallenge")) continue;
      if (Meets<PackOpeningAchievementView>("pack"))
        Do("click OpenPack", "wait 1", "click Continue");
      else if (Meets<LevelUpAchievementView>("level") || Meets<DivisionAchievementView>("division"))
        Do(Confirm);
      else if (Meets<ObtrusiveAchievementView>("large"))
        Do(Close);
      else if (Meets<TransientAchievementView>("banner"))
        Do("wait 2.5");
      else
        return;
    }
    FAIL() << "the popups don't end";
  }
  // Also notes the kind in met, which grows through the whole test and so tells what the guest has
  // come across.
  template <class View>
  bool Meets(const char* kind) {
    if (Find<View>()) met.insert(kind);
    return Find<View>();
  }
  // With the usual two goals he wins 2:1; with none he loses 0:1.
  void PlayMatch(const std::string& mode, const std::string& way, int goals = 2) {
    Do("click " + mode, "click " + way, "wait 8", "click Confirm", "wait 2");
    Backend::DecideMatch(Me(), goals, 1);
    Do("wait 5");
    // Rewards have to wait until he has left the result, so SeeAll comes after Continue.
    EXPECT_FALSE(Get<Achievements::IAchievementNotification>()->ActiveAchievement())
        << "it lies over the result";
    Do("click Continue");
    SeeAll();
  }

  std::set<std::string> met;
};

TEST_F(FirstWeekTest, ByPlayAGuestMeetsAllFiveKindsAndFollowsTheInterstitial) {
  Start();
  Do("click Guest");
  SeeAll();
  EXPECT_THAT(met, ElementsAre("pack"));
  Do("click SkipTour");
  SeeAll();
  PlayMatch("Classic", "PlayClassic");
  PlayMatch("Head-to-head", "PlayHeadToHead");
  EXPECT_FALSE(Shows("interstitial.text"));
  Do("click UseCode", "wait 2", "click Done");
  SeeAll();
  // A set is sorted, so the kinds stand in alphabetical order and not in the order they came. The
  // division follows only in the next week.
  EXPECT_THAT(met, ElementsAre("banner", "large", "level", "pack"));

  SetCalendar("2026-03-16 09:00");
  Start();
  SeeAll();
  EXPECT_TRUE(met.contains("division"));
  // After a match without a prize.
  for (int match = 0; match < 5 && !Shows("interstitial.text"); ++match)
    PlayMatch("Classic", "PlayClassic", 0);
  Do("click SaveCards", "wait 1");
  EXPECT_EQ(Place(), "Start, QelConnect");
}

using InterstitialTest = AchievementsTest;
using Backend::Intervention;

TEST_F(InterstitialTest, ItLeadsToAnAccountAndNoAnswerLocksHimOut) {
  const auto leaveAMatch = [&](Intervention answer) {
    // Laid down before the match, because the client asks for the interstitial when he leaves it.
    Server().interventions.Next("Me.Interstitial", answer);
    Backend::StartHeadToHead({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
    Play("wait 1");
    Backend::DecideMatch(Me(), 0, 1);
    Do("wait 3", "click Continue");
  };
  const auto invite = [](ValueDictionary& answer) { answer["show"] = "yes"; };
  // Whether the server doesn't invite him or answers with an error, he must get home and read
  // nothing of it.
  for (const Intervention& nothing : {Intervention{}, Intervention{.error = "no"}}) {
    leaveAMatch(nothing);
    EXPECT_EQ(Place(), Home);
    EXPECT_FALSE(Shows("interstitial.text") || Shows("no"));
  }
  // A late invitation is still shown, and Escape declines it without leading away from home.
  leaveAMatch({.change = invite, .delay = 5});
  EXPECT_TRUE(Shows("interstitial.text"));
  Do("key Escape");
  EXPECT_FALSE(Shows("interstitial.text"));
  EXPECT_EQ(Place(), Home);

  leaveAMatch({.change = invite});
  Do("click SaveCards", "wait 1");
  EXPECT_FALSE(Shows("interstitial.text"));
  EXPECT_EQ(Place(), "Start, QelConnect");

  Start();
  Do("wait 3");
  // Here the question itself breaks the connection. Once the error is confirmed he must be home
  // again and not stuck behind the match.
  leaveAMatch({.cut = true});
  Do("click Ok", "wait 3");
  EXPECT_EQ(Place(), Home);
}

TEST_F(InterstitialTest, RoundsLeaveNothingBehind) {
  ExpectNothingLeftBehind(10, [&] {
    Me().Push("Me.Interstitial", {{"show", "yes"}});
    // The second click finds the popup already closing and must do no harm.
    Play("wait 0.5\nclick NotNow\nclick NotNow\nwait 0.5");
  });
}

using SwitchedOffTest = AchievementsTest;

TEST_F(SwitchedOffTest, TheCreatorsBoxStaysAway) {
  EXPECT_FALSE(Find<Youtubers::YoutubersBoxView>());
  // Sends the signal although there is no box to click; even then it must lead nowhere.
  Get<MainMenu::Views::HomeSignals>()->ToYoutubers.Dispatch();
  Do("wait 0");
  EXPECT_EQ(Place(), Home);
}

}  // namespace
