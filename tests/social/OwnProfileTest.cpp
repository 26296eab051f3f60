/*
 * Leads a guest through his profile on the screen: season cards and their lists, the popup about
 * another player, further modes, and requests that are refused or cut off. Matches and events go
 * straight into the server, then written commands steer the client, and the views are read. A
 * special answer is prepared with `interventions.Next` before the step that sends the request,
 * since it applies to a coming one. Several tests end where they began, at home, because a new
 * round or a new case starts from there.
 */
#include "tests/social/OwnProfileTest.h"

#include "backend/commands/Achievements.h"
#include "backend/commands/missions/Missions.h"
#include "core/tracking/Signals.h"
#include "social/userinfo/views/OwnProfile.h"
#include "social/userinfo/views/UserInfoViews.h"
#include "tests/game/Census.h"
#include "tests/social/Friendships.h"

namespace {

using namespace UserInfo::Views;
using namespace UserInfo::Views::OwnProfile;
using Backend::Intervention;
using Backend::Player;
using Results::Computer;
using Results::Win;

// Something for each of the four lists.
void FillLists(const Player& player) {
  Win(player, Computer(player));
  Backend::Achieve(player, {.key = "once", .type = "coin", .args = {"Hat-trick"}});
  player.Server().events.Tell(Backend::CodeUsed{player, "ABCD1234", 600});
  player.Server().events.Tell(Backend::TaskDone{player, "task", 1250, {600, 601}});
}

TEST_F(OwnProfileTest, AWeekThatHasEndedKeepsItsCardAndItsLists) {
  FillLists(Me());
  // Together with the win in `FillLists` this makes 17 matches, which fill three pages of 8, 8 and
  // 1.
  Win(Me(), Computer(Me()), 16);
  SetCalendar("2026-03-16 00:00");
  Do("wait 4");
  while (Sees("ConfirmAchievement")) Do("click ConfirmAchievement");
  // Two clicks in a row must count as one. If the second opened a page as well, the single Back
  // near the end would not reach home.
  Do("click Profile", "click Profile");

  const auto cards = All<SeasonMapping>();
  ASSERT_EQ(cards.size(), 2u);
  EXPECT_EQ(cards[0]->TitleText->Text(), "Season 2");
  // The newest season comes first. Nothing has been played in it, so its card offers no matches.
  EXPECT_FALSE(cards[0]->MatchesButton->GetObject().ActiveSelf());
  EXPECT_FALSE(cards[0]->CrownClassic->ActiveSelf());
  EXPECT_TRUE(cards[1]->CrownClassic->ActiveSelf());
  EXPECT_EQ(cards[1]->MatchesText->Text(), "17");
  std::vector<std::string> captions;
  for (const Ref<Label>& caption : cards[1]->Captions) captions.push_back(caption->Text());
  EXPECT_THAT(captions, testing::ElementsAre("Achievement", "Matches", "Code", "Mission"));

  Do("click SeasonMatches");
  EXPECT_TRUE(Shows("Season 1: matches"));
  EXPECT_FALSE(Sees("FirstPage"));
  const struct {
    std::string button, page;
    std::size_t items;
  } turns[] = {{"NextPage", "2 / 3", 8},
               {"FirstPage", "1 / 3", 8},
               {"LastPage", "3 / 3", 1},
               {"PreviousPage", "2 / 3", 8}};
  // Each turn starts on the page where the one before has ended: from 1 to 2, back to 1, on to 3,
  // back to 2. Another order would need other expectations.
  for (const auto& turn : turns) {
    Do("click " + turn.button);
    EXPECT_TRUE(Shows(turn.page)) << turn.button;
    EXPECT_EQ(All<ItemView>().size(), turn.items);
  }

  for (const auto& [list, text] :
       {std::pair{"Achievements", "Hat-trick"}, {"EnteredCodes", "ABCD1234"}, {"DailyTasks", "1,250"}}) {
    // Escape closes the list that is still open, at first that of the matches, before the next one
    // is asked for.
    Do("key Escape", std::string("click Season") + list);
    EXPECT_TRUE(Shows(text)) << list;
  }
  // The list of tasks holds one entry. More would mean that items of the matches, shown before,
  // had stayed visible.
  EXPECT_EQ(All<ItemView>().size(), 1u);

  Do("click CloseList", "click Back");
  EXPECT_EQ(Place(), Home) << "the second click on the emblem has led nowhere";
  // The list was closed before leaving, and the profile must not bring it back when it opens
  // again.
  Do("click Profile");
  EXPECT_FALSE(Sees("CloseList"));
}

TEST_F(OwnProfileTest, ALongCareerComesCardByCardAndAShorterOneHidesTheRest) {
  auto& hub = Get<UserInfo::Controllers::IOwnProfileController>()->HubInfo();
  // Feeds the hub without the server and lets a single frame pass, so that the cards can be
  // counted while they are still being made.
  const auto receive = [&](int count) {
    Qel::Remote::ApiCollection seasons;
    for (int i = 1; i <= count; ++i) seasons.Add(ApiObject{{"label", std::to_string(i)}});
    hub.Update({{"seasons", seasons}});
    program->journey.Frame();
  };
  Do("click Profile");
  receive(21);
  EXPECT_LT(All<SeasonMapping>().size(), 4u);
  Do("wait 0");
  ASSERT_EQ(All<SeasonMapping>().size(), 21u);
  // Labels count up from 1 and the cards stand the other way round: the last of 21 is "1", and of
  // two the first is "2".
  EXPECT_EQ(All<SeasonMapping>().back()->TitleText->Text(), "1");
  receive(2);
  ASSERT_EQ(All<SeasonMapping>().size(), 2u);
  EXPECT_EQ(All<SeasonMapping>().front()->TitleText->Text(), "2");
}

TEST_F(OwnProfileTest, APersonIsLookedAtByTappingAndHoldingAndTheComputerIsNot) {
  const Player bob = Server().players.Create();
  Friendships::SignUp(bob, "Bob");
  Win(bob, Me(), 2);
  Win(Me(), Computer(Me()));
  int screens = 0;
  Lifetime listening;
  // Counts how often the popup is reported as a screen. By the check below only the click on Bob
  // may have done so, not the presses and not the overlay.
  Get<Tracking::Signals::ScreenSignals>()->UserScreenSignal.AddListener(listening, [&] { ++screens; });
  Do("click Profile", "click SeasonMatches");

  Do("press " + Computer(Me()).Name());
  EXPECT_FALSE(Find<UserInfoOverlayView>());
  Do("release", "click " + Computer(Me()).Name());
  EXPECT_FALSE(Sees("CloseDetails"));

  Do("press Bob");
  EXPECT_TRUE(Find<UserInfoOverlayView>());
  // A long hold takes the overlay away by itself, and letting go afterwards must not pass for a
  // click that opens the popup.
  Do("wait 3");
  EXPECT_FALSE(Find<UserInfoOverlayView>());
  Do("release");
  EXPECT_FALSE(Sees("CloseDetails"));

  Do("click Bob");
  const auto& popup = *Find<UserInfoPopupMapping>();
  EXPECT_EQ(popup.UserDetails->ClassicStats->MatchesWonText->Text(), "2");
  EXPECT_FALSE(popup.StatsKringler->ActiveSelf());
  EXPECT_EQ(screens, 1);
  Do("click AddFriend");
  EXPECT_TRUE(Sees("RemoveFriend"));

  // Goes back through the switcher and not through the popup's own button, so the popup has to
  // close although nobody has closed it.
  Get<Qel::Sections::ISwitcher>()->Back();
  Do("wait 0");
  EXPECT_FALSE(Sees("CloseDetails"));
}

TEST_F(OwnProfileTest, ThePopupShowsNothingOfThePlayerBefore) {
  const Player bob = Server().players.Create(), cat = Server().players.Create();
  bob.SetFact("country", "DE");
  cat.SetFact("country", "NO");
  const auto show = [&](const Player& player) {
    Get<Core::Services::IUserInfoPresenter>()->PopupShow(Make<Core::Models::User>(player.User()));
    Do("wait 0");
  };
  show(bob);
  // Two answers are prepared in turn: the next request, for Bob, hangs until it is released, and
  // the one after it, for Cat, is refused. So no figures of Cat ever arrive that could cover up
  // Bob's.
  Server().interventions.Next("User.Details", {.delay = Intervention::UntilReleased});
  Server().interventions.Next("User.Details", {.error = "Not now."});
  show(bob);
  Do("click CloseDetails");
  show(cat);
  // The country comes with the user handed to the popup, so it shows although the details were
  // refused.
  EXPECT_TRUE(Shows("NOR"));
  // Now Bob's late answer comes in while Cat is on the screen. It has to be dropped: her name
  // stays and no statistics appear.
  Server().interventions.Release("User.Details");
  Do("wait 0");
  EXPECT_TRUE(Shows(cat.Name()));
  EXPECT_FALSE(Find<StatsView>());
  Do("key Escape");
  EXPECT_FALSE(Sees("CloseDetails"));

  Server().interventions.Next("User.Details", {.cut = true});
  show(bob);
  Do("click Ok", "wait 2");
  EXPECT_EQ(Place(), Home);
  EXPECT_FALSE(Sees("CloseDetails"));
}

TEST_F(OwnProfileTest, OtherModesAndTheTokenAreShownWhereAServerHasThem) {
  // Makes an answer in which the given keys replace those of the server as a whole, without
  // merging what lies inside them. `more` is copied into the change, since that runs long after
  // this call.
  const auto with = [](ValueDictionary more) {
    return Intervention{.change = [more](ValueDictionary& answer) {
      for (const auto& [key, value] : more) answer[key] = value;
    }};
  };
  const ValueDictionary on{{"enabled", true}}, off{{"enabled", false}};
  const auto stats = [](ValueDictionary xp) { return ValueDictionary{{"xp_progress", xp}}; };
  // The bar shows the way from one level to the next: (150 - 100) / (300 - 100) = 0.25. Where both
  // bounds are 5 there is no way left and the bar is full, and without any figures it is empty.
  // The cards give 30 / 120 = 0.25 too.
  const ValueDictionary hub{
      {"details",
       ValueDictionary{
           {"cards", ValueDictionary{{"collected", 30}, {"total", 120}}},
           {"stats_classic", stats({{"current_xp", 150}, {"current_level_xp", 100}, {"next_level_xp", 300}})},
           {"stats_evo", stats({{"current_xp", 7}, {"current_level_xp", 5}, {"next_level_xp", 5}})},
           {"stats_reality", stats({})}}},
      {"seasons", ValueList{ValueDictionary{{"reached_level_evo", 11}, {"reached_level_reality", 12}}}}};
  // Evolution goes before Reality where both are on. An empty level marks the case with no second
  // mode, and the token is switched on in that case alone.
  const struct {
    ValueDictionary config;
    std::string mode, level;
    float bar;
    bool hasCups;
  } cases[] = {
      {{{"evolution", on}, {"reality", on}}, "Evolution", "11", 1, true},
      {{{"reality", on}}, "Reality", "12", 0, false},
      {{{"head_to_head", off}, {"divisions", off}, {"codes", ValueDictionary{{"brivantor_token", "TOKEN"}}}},
       "Classic",
       "",
       0.25f,
       true}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.mode);
    const bool isAlone = each.level.empty();
    Start({{"boot", with({{"features", ValueDictionary{{"profile_brivantor_token", isAlone}}}})},
           {"GameConfig", with(each.config)},
           {"UserProfile.Hub", with(hub)}});
    Do("click Profile");
    const auto shown = All<StatsMapping>();
    ASSERT_EQ(shown.size(), isAlone ? 1u : 2u);
    // The first entry shows its experience only when it stands alone.
    EXPECT_EQ(shown[0]->XpProgressHolder->ActiveSelf(), isAlone);
    EXPECT_EQ(shown.back()->GameModeText->Text(), each.mode);
    EXPECT_EQ(shown.back()->XpProgressBar->Value(), each.bar);
    EXPECT_EQ(shown.back()->CupsStatsHolder->ActiveSelf(), each.hasCups);
    const auto& badge = *Find<SeasonMapping>()->LevelSecondMode;
    EXPECT_EQ(badge.ActiveSelf() ? badge.UserLevelText->Text() : "", each.level);
    EXPECT_EQ(Find<Core::Views::BrivantorToken::BrivantorTokenView>() != nullptr, isAlone);
    EXPECT_EQ(Shows("TOKEN"), isAlone);
    EXPECT_EQ(Find<CollectionProgressEntryMapping>()->CollectionProgressBar->Value(), 0.25f);
  }
}

TEST_F(OwnProfileTest, NoAnswerLocksThePlayerOut) {
  FillLists(Me());
  const struct {
    const char* command;
    std::string before, click, shown;  // after a refusal
  } requests[] = {
      {"UserProfile.Hub", "", "Profile", "profile.title"},
      {"UserProfile.GetAchievements", "click Profile", "SeasonAchievements", "profile.season.empty"},
      {"UserProfile.GetPlayedMatches", "click Profile", "SeasonMatches", "profile.season.empty"},
      {"UserProfile.GetEnteredCodes", "click Profile", "SeasonEnteredCodes", "profile.season.empty"},
      {"UserProfile.GetCompletedDailyTasks", "click Profile", "SeasonDailyTasks", "profile.season.empty"},
      {"Me.EditEmblem", "click Profile", "EditEmblem", "Not now."},
      {"Me.SaveEmblem", "click Profile\nwait 1\nclick EditEmblem", "SaveEmblem", "Not now."},
  };
  Do("wait 4");
  for (const auto& request : requests) {
    SCOPED_TRACE(request.command);
    const auto send = [&](const Intervention& answer) {
      program->journey.DoAll(request.before + "\nwait 1");
      Server().interventions.Next(request.command, answer);
      program->journey.DoAll("click " + request.click + "\nwait 1");
    };
    // The refusal is held back first, so that the block over the screen can be seen while the
    // client waits.
    send({.error = "Not now.", .delay = Intervention::UntilReleased});
    EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
    Server().interventions.Release(request.command);
    Do("wait 0");
    EXPECT_TRUE(Shows(request.shown));
    // What is open after a refusal differs by request, so each button is clicked only if it is
    // there. Back comes twice, for the editor on top of the profile.
    for (const std::string button : {"Ok", "CloseList", "Back", "Back"})
      if (Place() != Home && Sees(button)) Do("click " + button);

    send({.cut = true});
    EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Do("click Ok", "wait 2");
    // A failure here ends the test, as the steps of the next request would start from the wrong
    // place.
    ASSERT_EQ(Place(), Home);
  }
}

TEST_F(OwnProfileTest, TenRoundsLeaveNothingBehind) {
  FillLists(Me());
  Do("wait 4");
  // The round must end where it began, at home, or the second one would not find `Profile`.
  ExpectNothingLeftBehind(10, [&] {
    for (const std::string& target :
         std::vector<std::string>{"Profile", "SeasonAchievements", "CloseList", "SeasonEnteredCodes",
                                  "CloseList", "SeasonDailyTasks", "CloseList", "SeasonMatches", "OwnTeam",
                                  "CloseDetails", "CloseList", "EditEmblem", "icon_ball", "ShapeTab",
                                  "ShapeColor1", "Black", "AcceptColor", "BackgroundColor1", "Back"})
      program->journey.DoAll("click " + target + "\nwait 0.8");
    // The emblem has been changed but not saved, so Back has asked first and Yes lets the changes
    // go.
    Do("click Yes", "click Back", "wait 1");
  });
}

}  // namespace
