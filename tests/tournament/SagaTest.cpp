/*
 * Plays the saga on its map and in the details of its levels, with the server at hand in the same
 * test. A test first puts results, friends or facts straight into that server, then walks through
 * the screens by clicks and keys and reads what the widgets show. Matches aren't played out: the
 * test sets the score and goes on from there. Interventions change, delay or cut off the next
 * answer to a named request, so they have to be placed before the step that sends it.
 */
#include "tests/tournament/SagaTest.h"

#include "backend/commands/match/Classic.h"
#include "core/tracking/Signals.h"
#include "engine/ui/Pointer.h"
#include "framework/notifications/Notifier.h"
#include "tests/game/Census.h"
#include "tests/tournament/GivenLineups.h"

using namespace Saga::Views;
using Backend::Intervention;
using testing::ElementsAre;

namespace {

// Earned stars are told from the rest of the row by an alpha of exactly 1.
int BrightStars(const LevelStarsMapping& row) {
  return static_cast<int>(
      std::ranges::count_if(row.Stars, [](const auto& star) { return star->GetColor().a == 1; }));
}

TEST_F(SagaTest, ALevelIsLockedRestrictedMendedAndWon) {
  Server().database.Transact([&] { GiveLineup(Me(), JustTooStrongForLevelFour()); });
  Beat(2);
  ToTheMap();
  Open(4);
  EXPECT_TRUE(Stop(4).LevelStatus->LockedIndicator->ActiveSelf());
  EXPECT_TRUE(Detail()->StartLevel->LevelLockedIcon->ActiveSelf());
  Do("click PrevLevel");
  EXPECT_TRUE(Stop(3).LevelStatus->ViewedIndicators[0]->ActiveSelf());
  EXPECT_FALSE(Stop(4).LevelStatus->ViewedIndicators[0]->ActiveSelf());
  Do("click StartLevel");
  Decide(1, 0);
  Do("click Continue", "wait 3");
  ASSERT_EQ(Place(), Map);
  EXPECT_FALSE(Detail());
  EXPECT_TRUE(Stop(4).LevelStatus->CurrentIndicator->ActiveSelf());

  Open(4);
  EXPECT_TRUE(Shows("Card sum up to 2,950"));
  EXPECT_TRUE(Detail()->Restrictions->ViolationHolder->ActiveSelf());
  EXPECT_THAT(Detail()->Restrictions->ViolationText->Text(), testing::EndsWith("2,950."));
  EXPECT_FALSE(Detail()->StartLevel->StartButton->Interactable());
  // The line-up exceeds level 4's limit by less than a substitute, so emptying a single place is
  // enough to bring it down to 2,950 or less.
  Do("click EditLineup", "click Edit", "click 20", "click NoCard", "click Save", "click Back");
  ASSERT_TRUE(Detail());
  EXPECT_FALSE(Detail()->Restrictions->ViolationHolder->ActiveSelf());
  Do("click CloseLevel");
  EXPECT_FALSE(Stop(4).LevelStatus->ViewedIndicators[0]->ActiveSelf());

  // A lead of one goal earns one star, a lead of three earns all three. The third tier is
  // therefore paid by the second win, while the first tier is marked as paid after both.
  for (const int lead : {1, 3}) {
    Play(4, lead, 0);
    EXPECT_EQ(BrightStars(*Stop(4).LevelStars), lead);
    Open(4);
    EXPECT_EQ(BrightStars(*Detail()->RewardTiers->StarsOfAllTiers[2]), lead);
    EXPECT_TRUE(Detail()->RewardTiers->RewardTiers[0]->PaidMark->ActiveSelf());
    EXPECT_EQ(Detail()->RewardTiers->RewardTiers[2]->PaidMark->ActiveSelf(), lead == 3);
    Do("key Escape");
  }
  Do("click Back");
  EXPECT_EQ(Place(), Home);
}

TEST_F(SagaTest, TheKeysBeginAtTheNextLevelAndComeBackToTheOneLastSeen) {
  Beat(6);
  ToTheMap();
  Do("key Tab", "key Return");
  EXPECT_TRUE(Shows("Level 7"));
  Do("key Escape", "wait 0.6", "key Return");
  EXPECT_TRUE(Shows("Level 7")) << "the new marker has the focus of the old one";
  // The click moves on from level 7 to level 8, and the steps of Tab after Escape must end on
  // level 9.
  Do("click NextLevel", "key Escape", "key Tab", "key Tab", "key Return");
  EXPECT_TRUE(Shows("Level 9"));
}

TEST_F(SagaTest, ALevelsStarsOpenItToo) {
  ToTheMap();
  const Vector2 stars = Journey::CentreOf(Stop(3).LevelStars->GetObject());
  Pointer& pointer = program->runtime.System<Pointer>();
  pointer.Press(stars);
  pointer.Release(stars);
  Do("wait 0");
  EXPECT_TRUE(Shows("Level 3"));
}

TEST_F(SagaTest, ThePlaneFliesOnceToTheLevelThatWasUnlocked) {
  ToTheMap();
  Open(1);
  Do("click StartLevel");
  Decide(1, 0);
  Journey& journey = program->journey;
  journey.Do("click Continue");
  Get<Qel::Notifications::INotifier>()->ShowNotification("Here's your prize!", {});
  Do("wait 3");
  EXPECT_FALSE(Find<AirplaneView>()) << "nobody would see it";
  journey.Do("click Ok");
  // Frames pass one at a time because the waits below count from the first frame that has the
  // plane; the search gives up after 300.
  for (int frame = 0; frame < 300 && !Find<AirplaneView>(); ++frame) journey.Frame();
  ASSERT_TRUE(Find<AirplaneView>());

  const Transform& plane = Find<AirplaneMapping>()->Transform->transform;
  const Vector3 from = Stop(1).GetTransform().Position(), to = Stop(2).GetTransform().Position();
  // The flight lasts longer the further apart the stops are: at a distance of 100 it takes 0.75 +
  // 1.35 = 2.1 seconds. The waits allow half a second before take-off, and halfway the plane has
  // double size. It still stands at its target 0.4 seconds after landing, and 0.2 seconds later it
  // is gone.
  const double seconds = 0.75 + 0.0135 * (to - from).Length();
  EXPECT_NEAR((plane.Position() - from).Length(), 0, 0.01);
  EXPECT_NEAR(plane.LocalEulerAngles().z, 262.8, 0.1);
  journey.Wait(0.5 + seconds / 2);
  EXPECT_NEAR(plane.LocalScale().x, 2, 0.01);
  journey.Wait(seconds / 2 + 0.4);
  EXPECT_NEAR((plane.Position() - to).Length(), 0, 0.01);
  journey.Wait(0.2);
  EXPECT_FALSE(Find<AirplaneView>());

  Do("click Back", "click Classic");
  journey.DoAll("click Saga\nwait 2");
  EXPECT_FALSE(Find<AirplaneView>());
}

TEST_F(SagaTest, LevelElevenWaitsForTheCodeBonus) {
  Beat(10);
  ToTheMap();
  Open(11);
  EXPECT_TRUE(Shows("saga.level.needs_bonus"));
  Do("click BonusInfo", "click CloseBonus", "click StartLevel");
  EXPECT_TRUE(Shows(Me().Text("solo.needs.enter_codes_bonus")));
  Do("click Ok");
  ASSERT_TRUE(Detail());

  // The fact changes on the server only, so level 11 is opened anew further down to get details
  // that know of it.
  Me().SetFact("codes_entered", 5);
  Do("click CloseLevel");
  Open(20);
  EXPECT_TRUE(Shows(Me().Text("solo.needs.linked_account")));
  EXPECT_FALSE(Detail()->NextLevelButton->Interactable());
  Do("click CloseLevel");
  Open(11);
  EXPECT_FALSE(Shows("saga.level.needs_bonus"));
  Do("click StartLevel");
  EXPECT_EQ(Place(), Pitch);
}

TEST_F(SagaTest, FriendsResultsStandBestFirst) {
  std::vector<std::string> tracked;
  Lifetime lifetime;
  auto& screens = *Get<Tracking::Signals::ScreenSignals>();
  screens.SagaFriendsSignal.AddListener(lifetime, [&] { tracked.push_back("friends"); });
  screens.SagaLevelScreenSignal.AddListener(lifetime, [&](const Tracking::Models::SagaPayload& level) {
    tracked.push_back(level.Locked ? "locked" : "open");
  });
  ToTheMap();
  Open(1);
  EXPECT_TRUE(Shows("saga.friends.none"));
  MakeFriends();
  Do("click NextLevel");
  EXPECT_TRUE(Detail()->FriendResults->Friends->Emblems[2]->ActiveSelf());

  const auto entry = [](const char* name, int stars, int scored, int received) {
    return ValueDictionary{
        {"user", ValueDictionary{{"uid", name}, {"label", name}}},
        {"match_result",
         ValueDictionary{{"beaten_stars", stars}, {"scored", scored}, {"received", received}}}};
  };
  // Stars come first, so Rita's 9:0 with two stars stands below Quin's 2:0 with three. Between
  // equal results the name decides, and Änna precedes Bert although she is sent last and her first
  // letter has the higher code. Idle has no result at all, which reads as 0:0 and comes last.
  const ValueList friends{ValueDictionary{{"label", "Idle"}}, entry("Bert", 3, 4, 1), entry("Quin", 3, 2, 0),
                          entry("Rita", 2, 9, 0), entry("Änna", 3, 4, 1)};
  Server().interventions.Next("Saga.GetLevelFriends",
                              {.change = [&](ValueDictionary& answer) { answer["friends"] = friends; }});
  Do("click ShowAll");
  auto rows = Scene::Current().FindAll<FriendResultMapping>();
  std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->GetTransform().Position().y; });
  std::vector<std::string> read;
  for (const auto* row : rows) read.push_back(row->FriendName->Text() + " " + row->Result->Text());
  EXPECT_THAT(read, ElementsAre("Änna 4:1", "Bert 4:1", "Quin 2:0", "Rita 9:0", "Idle 0:0"));

  Do("click CloseResults", "click CloseLevel");
  Open(20);
  EXPECT_TRUE(Shows("saga.friends.no_results"));
  EXPECT_THAT(tracked, ElementsAre("open", "locked", "friends", "locked"));
}

TEST_F(SagaTest, AnotherServersLevelsFindAPlaceAndTheirNeighbours) {
  const auto level = [](const char* uid, int number) {
    return ValueDictionary{{"level_uid", uid}, {"level_number", number}};
  };
  Server().interventions.Next(
      "Saga.Worldmap", {.change = [&](ValueDictionary& answer) {
        // The levels come out of order, without a number 3 and with uids of several forms, and the
        // progress leads to a level that isn't in the list.
        answer = {{"levels", ValueList{level("moon", 4), level("evo_2", 2), level("1", 1)}},
                  {"progress", ValueDictionary{{"from_level_uid", "1"}, {"to_level_uid", "sun"}}}};
      }});
  Server().interventions.Next("Saga.GetLevelDetail",
                              {.change = [](ValueDictionary& answer) { answer.Remove("own_lineup"); }});
  // No level in the answer has this uid, yet level 2 has to open. Its neighbour below is level 1;
  // it has none above, as number 3 is missing and 4 doesn't count as the next.
  Get<Qel::Sections::ISwitcher>()->To("SagaWorldmap", std::make_shared<WorldmapPayload>("classic_2"));
  Do("wait 0");
  EXPECT_EQ(Scene::Current().FindAll<LevelView>().size(), 3u);
  EXPECT_TRUE(Scene::Current().Find("moon")->GetInChildren<LevelView>());
  EXPECT_TRUE(Stop(2).LevelStatus->ViewedIndicators[0]->ActiveSelf());
  EXPECT_TRUE(Detail()->PrevLevelButton->Interactable());
  EXPECT_FALSE(Detail()->NextLevelButton->Interactable());
  EXPECT_FALSE(Detail()->OwnLineup->ActiveSelf());

  Server().interventions.Next("Saga.GetLevelDetail", {.error = "Not now."});
  Do("click PrevLevel");
  EXPECT_TRUE(Shows("Level 1"));
  EXPECT_FALSE(Detail()->StartLevel->StartButton->Interactable());
}

TEST_F(SagaTest, AMapThatIsLeftWhileItsLevelsPopInBlocksNothing) {
  Do("click Classic");
  // Holding the answer back until the release fixes the moment at which the levels begin to pop
  // in. A tenth of a second later the screen is still blocked, and that is when the map is left.
  Server().interventions.Next("Saga.Worldmap", {.delay = Intervention::UntilReleased});
  program->journey.DoAll("click Saga\nwait 2");
  Server().interventions.Release("Saga.Worldmap");
  program->journey.Wait(0.1);
  ASSERT_TRUE(Find<Qel::Suspending::BlockPopupView>());
  Get<Qel::Sections::ISwitcher>()->Back();
  Do("wait 0");
  EXPECT_EQ(Place(), Home);
}

TEST_F(SagaTest, StarsAndPrizesOutliveAGameThatEndsBeforeItsResultScreen) {
  const int coins = Me().Coins();
  ToTheMap();
  Open(1);
  Do("click StartLevel");
  Backend::DecideMatch(Me(), 2, 0);
  Start();
  ToTheOffer();
  Do("click Participate");
  Backend::DecideMatch(Me(), 1, 0);
  const int paid = Me().Coins();
  // Two wins at 100 each, 60 for the first star of level 1 and 150 for the event. The second star
  // of the 2:0 adds no coins.
  EXPECT_EQ(paid, coins + 2 * 100 + 60 + 150);
  Start();
  ToTheMap();
  EXPECT_EQ(BrightStars(*Stop(1).LevelStars), 2);
  EXPECT_EQ(Me().Coins(), paid);
}

TEST_F(SagaTest, EveryRequestHeldBackBlocksAndCutOffCanBeReadAndClosed) {
  MakeFriends();
  const std::pair<const char*, std::vector<std::string>> requests[] = {
      {"Saga.Progress", {"Classic"}},
      {"Saga.Worldmap", {"Classic", "Saga"}},
      {"Saga.GetLevelDetail", {"Classic", "Saga", "Level1"}},
      {"Saga.GetLevelFriends", {"Classic", "Saga", "Level1", "ShowAll"}},
      {"Saga.StartLevel", {"Classic", "Saga", "Level1", "StartLevel"}},
      {"MatchEvent.Participate", {"Classic", "BigMatch", "Participate"}}};
  for (const auto& [request, way] : requests) {
    SCOPED_TRACE(request);
    // The steps before the last run undisturbed, so that the intervention meets the request which
    // the last click sends. The answer is held for 3 seconds: after 2.5 the screen is blocked,
    // after 3.5 the lost connection is shown.
    for (const std::string& step : std::span(way).first(way.size() - 1)) Do("click " + step);
    Server().interventions.Next(request, {.delay = 3, .cut = true});
    program->journey.DoAll("click " + way.back() + "\nwait 2.5");
    EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
    Do("wait 1");
    EXPECT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Do("click Ok", "wait 3");
    if (!Me().IsFree()) {  // the start was carried out
      Decide(0, 1);
      Do("click Continue");
      if (Place() == Map) Do("click Back");
    }
    ASSERT_EQ(Place(), Home);
  }
}

TEST_F(SagaTest, RoundsOfLevelAndEventLeaveNothingBehind) {
  MakeFriends();
  ExpectNothingLeftBehind(10, [this] {
    ToTheMap();
    Open(1);
    Do("click ShowAll", "click CloseResults", "click StartLevel");
    Decide(1, 1);
    Do("click Continue", "click Back");
    // Every round needs the event again, so the used try is wiped and the calendar is set back to
    // the start of the offer.
    Me().SetFact("match_event_tried", {});
    SetCalendar("2026-03-11 10:00");
    ToTheOffer();
    Do("click Participate");
    Decide(1, 1);
    Do("click Continue");
    EXPECT_EQ(Server().Feature<Backend::Matches>().Count(), 0);
  });
}

}  // namespace
