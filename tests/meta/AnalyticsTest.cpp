/*
 * Checks what is recorded about the use of the app. Signals are raised directly or by real clicks,
 * and the analytics client writes each call as a line of JSON to a file, which Recorded turns into
 * short texts to compare. The lines come about two seconds late, so the tests wait before they
 * read. Others look at the paths of the screens, at the change of files when one is full, and at
 * the server, which reports a new player and his account once each.
 */
#include "engine/device/Analytics.h"

#include <sstream>

#include "backend/commands/match/HeadToHead.h"
#include "base/Json.h"
#include "core/services/HostServices.h"
#include "core/services/LevelLoader.h"
#include "core/tracking/Signals.h"
#include "engine/device/Files.h"
#include "framework/logging/Logger.h"
#include "meta/analytics/TrackingScreenNames.h"
#include "tests/game/JourneyTest.h"
#include "tests/game/ServerTest.h"

namespace {

using namespace Tracking::Models;
using Lines = std::vector<std::string>;
using testing::ElementsAre;

// "search search_term=noa"; of a screen view only its path.
Lines Recorded(const std::filesystem::path& folder) {
  Lines lines;
  // A file that doesn't exist yet counts as one without lines.
  std::istringstream file(Files::Read(folder / Analytics::FileName).value_or(""));
  for (std::string json; getline(file, json);) {
    const auto call = Json::Parse(json).As<ValueDictionary>();
    std::string line = call.At("name").As<std::string>();
    for (const Value& parameter : call.At("parameters").As<ValueList>()) {
      const auto& pair = parameter.As<ValueList>();
      const auto* text = pair[1].If<std::string>();
      // Texts are written without quotes and all other values as JSON, so a number reads
      // "value=0".
      line += " " + pair[0].As<std::string>() + "=" + (text ? *text : Json::Write(pair[1]));
    }
    constexpr std::string_view Screen = "screen_view screen_name=", Class = " screen_class=Runtime";
    // "screen_view screen_name=/landing screen_class=Runtime" becomes "/landing". A line that
    // lacks either end stays whole, so a different class would show up in the comparison.
    if (line.starts_with(Screen) && line.ends_with(Class))
      line = line.substr(Screen.size(), line.size() - Screen.size() - Class.size());
    lines.push_back(line);
  }
  return lines;
}

class AnalyticsTest : public JourneyTest {
 protected:
  // What has been recorded since the last time.
  Lines News() {
    Lines lines = Recorded(data);
    // Drops the lines handed out before and remembers the new total in one go: with 3 seen and 5
    // in the file, the last 2 are returned and seen becomes 5. This holds as long as the file only
    // grows.
    lines.erase(lines.begin(), lines.begin() + std::exchange(seen, std::ssize(lines)));
    return lines;
  }
  Lines After(const std::function<void()>& action) {
    // A little more than the two seconds that a line takes, so whatever is still under way arrives
    // and is discarded by News. The second wait does the same for the lines of the action itself.
    program->journey.Wait(2.1);
    News();
    action();
    program->journey.Wait(2.1);
    return News();
  }
  static Lines WithoutProperties(Lines lines) {
    // A user's property has its value as the only parameter, as in "level value=2". The single
    // space tells it from events that have a value among others.
    std::erase_if(lines, [](const std::string& line) {
      return std::ranges::count(line, ' ') == 1 && line.find(" value=") != line.npos;
    });
    return lines;
  }

 private:
  // How many lines of the file News has already returned.
  std::ptrdiff_t seen = 0;
};

TEST_F(AnalyticsTest, EventsAndScreens) {
  Start();
  Do("click Guest");
  auto& events = *Get<Tracking::Signals::EventSignals>();
  auto& screens = *Get<Tracking::Signals::ScreenSignals>();
  // Shared by all payloads, which is why each match line below has match_id=m1.
  const auto match = Make<Core::Models::MatchInfo>({{"uid", "m1"}});
  const auto start = [&](const ValueDictionary& tracking) {
    return MatchStartPayload{match, Make<MatchStartPayload::TrackingInfo>(tracking)};
  };
  const auto result = [&](std::optional<bool> won, const ValueDictionary& tracking) {
    return MatchResultPayload{match, won, false, Make<MatchResultPayload::TrackingInfo>(tracking)};
  };
  // Returns the dispatch as an action for After to run later, so the payloads are captured by
  // value. type_identity_t leaves the types to be deduced from the signal alone; only so can a
  // case give its payload as a list in braces.
  const auto raise = []<class... Payload>(Signal<Payload...>& signal,
                                          std::type_identity_t<Payload>... payload) {
    return [&signal, payload...] { signal.Dispatch(payload...); };
  };
  using Account = AccountPayload;
  using enum TournamentTrackingState;
  // An empty list means that the signal must leave no line. Codes typed or scanned come out as
  // ***, while a card's id stays readable. Numbers missing from a match are written as -1, but an
  // unknown outcome of a tournament leaves out tournament_win: false gives 0, nothing given gives
  // no parameter. A match without a winner counts as a draw and has no match_result. Some signals
  // leave two lines, a screen and an event, and their order counts too.
  const std::pair<std::function<void()>, Lines> cases[] = {
      {raise(events.FriendshipRequestDecline), {"friend_request_removed"}},
      {raise(events.VirtualBinderBurnEvent), {}},
      {raise(events.FriendshipSearch, {"noa"}), {"search search_term=noa"}},
      {raise(events.AccountEventSignal, {Account::TrackingCategory::Registration,
                                         Account::TrackingProvider::Gigya, Account::TrackingState::Success}),
       {"sign_up method=gigya"}},
      {raise(events.AccountEventSignal, {Account::TrackingCategory::Login, Account::TrackingProvider::Gigya,
                                         Account::TrackingState::Start}),
       {}},
      {raise(events.AchievementReceived, {"team"}), {"unlock_achievement achievement_id=team"}},
      {raise(events.AchievementReceived, {"coin", 0}),
       {"unlock_achievement achievement_id=coin",
        "earn_virtual_currency virtual_currency_name=coins value=0 item_name=coin"}},
      {raise(events.ItemPurchasedEventSignal, ItemPurchasedPayload::WithCoins("pack", 150)),
       {"spend_virtual_currency virtual_currency_name=coins value=150 item_name=pack"}},
      {raise(events.ItemPurchasedEventSignal, ItemPurchasedPayload::WithMoney("pack", "1.99")), {}},
      {raise(screens.CoinsBoughtScreenSignal,
             {.ProductPrice = 1.5, .ProductQuantity = 1, .Currency = "EUR", .OrderId = "o1"}),
       {"/store_hub/get_coins/success",
        "purchase value=1.5 currency=EUR transaction_id=o1 coins_purchased=1"}},
      {raise(events.CodeActivateEventSignal, {"activate_for_card", "612", "base_card", "qr"}),
       {"redeem_code_ok card_id=612 card_type=base_card source=qr"}},
      {raise(events.CodeActivateEventSignal, {"code_activate", "AB12-CD34", "", "qr"}),
       {"redeem_code_ok card_id=*** source=qr"}},
      {raise(events.CodeActivateEventSignal, {"failing_activation", "AB12-CD34", "", "qr"}),
       {"redeem_code_ko source=qr"}},
      {raise(events.OcrScan, {OcrPayload::OcrState::Confirmed, "A812", "AB12"}),
       {"code_confirmed predicted_string=*** modified_string=***"}},
      {raise(events.QrScan, {QrPayload::QrState::Detected, "AB12"}),
       {"qr_code_detected detected_string=***"}},
      {raise(events.MatchStartEventSignal, start({{"match_type", "saga"}})),
       {"match_start match_oppponent=ai match_id=m1 match_type=saga"}},
      {raise(events.MatchSurrenderEventSignal, start({{"match_type", "pvsai"}, {"cup_type", "2vs2"}})),
       {"match_surrender match_oppponent=human match_id=m1 match_type=pvsai tournament_type=2vs2 "
        "tournament_phase=-1"}},
      {raise(screens.MatchResultScreenSignal, result(true, {{"match_type", "tournament"},
                                                            {"my_score", 3},
                                                            {"opponent_score", 1},
                                                            {"total_score", 4},
                                                            {"match_duration", 90},
                                                            {"cup_type", "unlimited"},
                                                            {"cup_phase", 2},
                                                            {"cup_won", true}})),
       {"/classic/tournaments/end",
        "match_end match_opponent=human match_id=m1 match_type=tournament match_result=W your_score=3 "
        "opponent_score=1 total_score=4 match_time=90 match_win=1 match_lose=0 match_draw=0 "
        "match_completion_counter=1 tournament_type=unlimited tournament_phase=2 tournament_win=1"}},
      {raise(screens.MatchResultScreenSignal, result({}, {})),
       {"match_end match_opponent=human match_id=m1 match_type=unknown your_score=-1 opponent_score=-1 "
        "total_score=-1 match_time=-1 match_win=0 match_lose=0 match_draw=1 match_completion_counter=1"}},
      {raise(events.TournamentStateEvent, {Ended, "2vs2", 1, false}),
       {"tournament_end tournament_type=2vs2 tournament_phase=1 tournament_win=0"}},
      {raise(events.TournamentStateEvent, {Ended, "2vs2", 1}),
       {"tournament_end tournament_type=2vs2 tournament_phase=1"}},
      {raise(events.TournamentStateEvent, {InBetween, "2vs2", 1}), {}},
      {raise(screens.TournamentScreenSignal, {InBetween}), {"/classic/tournaments/inbetween"}},
      {raise(events.TrainingStartEventSignal, {"7"}),
       {"/classic/training/start", "training_start training_id=7"}},
      {raise(events.LineupSave, {"l1", true}), {"lineup_created lineup_id=l1"}},
      {raise(events.LineupSave, {"l1", false}), {}},
      {raise(screens.LineupScreenSignal, {"l1", true, true}), {"/classic/tournaments/lineup"}},
      {raise(events.ServerInvokedCall, Make<ServerInvokedCallPayload>({{"event", "anything"}})), {}},
      {raise(screens.TrackMarketplaceSignal, {{"vip", "penalty", "stadium", "training"}}),
       {"/store_hub/training_and_penalty", "/store_hub/training_and_penalty", "/store/vip"}},
      {raise(events.ShopPurchase, {"virtual_pack", "premium"}), {"/store_hub/virtual_pack_premium/success"}},
      {raise(events.ShopPurchase, {"stadium", "premium"}), {"/store_hub/bonus/success"}},
      {raise(events.ShopPurchase, {"evolution", "basic"}), {}},
      {raise(screens.SagaLevelScreenSignal, {true}), {"/classic/play_area/saga/level_locked"}},
      {raise(screens.WebScreenSignal, WebviewPayload::HeadToHeadRules), {"/h2h/rules"}},
      {raise(events.TournamentStateEvent, {Join, "8random", 0, true}),
       {"tournament_join tournament_type=8random tournament_phase=0"}},
      {raise(events.TournamentSurrenderEventSignal, {InBetween, "8random", 2}),
       {"tournament_give_up tournament_type=8random tournament_phase=2"}},
      {raise(events.DailyTasks), {"daily_task daily_task_selected=missions"}},
      {raise(screens.FriendsScreenSignal, FriendsPayload::Search), {"/friends/search_users"}},
      {raise(screens.WebviewScreenSignal, "Any Name"), {"Any Name"}},
      {raise(screens.WebviewScreenSignal, ""), {}},
  };
  // All cases run in one visit. After throws away what the earlier ones left, so each is compared
  // with its own lines.
  for (int number = 0; const auto& [action, expected] : cases)
    EXPECT_EQ(After(action), expected) << "case " << number++;
}

TEST(ScreenPathsTest, ASectionsPathFollowsTheWorld) {
  // An empty path means that the section has none in that world. ShopHub gets its path even in a
  // world nobody knows, whereas Rankings needs one it knows.
  const std::array<const char*, 3> cases[] = {{"SagaWorldmap", "head_to_head", "/classic/play_area/saga"},
                                              {"SagaWorldmap", "evolution", "/evolution/play_area/saga"},
                                              {"SagaWorldmap", "none", ""},
                                              {"CardTraining", "evolution", ""},
                                              {"Rankings", "reality", "/real_data/ranking"},
                                              {"Rankings", "elsewhere", ""},
                                              {"ShopHub", "elsewhere", "/store_hub"}};
  for (const auto& [section, world, path] : cases)
    EXPECT_EQ(Tracking::Trackers::Analytics::TrackingScreenNames::OfSection(section, world), path)
        << section << world;
}

TEST_F(AnalyticsTest, TheUsersPropertiesAreThoseOfTheLatestMessage) {
  Start();
  Do("click Guest", "click Head-to-head");
  Me().Grant({.headToHeadXp = 100});
  // The cases sit on the edges. A rank belongs to the limit it equals: 25000 is still top25000,
  // and 25001 is top50000. Percentages change at the ten itself, so 9 gives 0-10% and 10 already
  // 11-20%. A -1 falls into the first group of both.
  const std::tuple<int, int, std::string, std::string> cases[] = {{-1, -1, "top10", "0-10%"},
                                                                  {11, 10, "top1000", "11-20%"},
                                                                  {25000, 89, "top25000", "81-90%"},
                                                                  {25001, 100, "top50000", "91-100%"},
                                                                  {50001, 9, "other", "0-10%"}};
  for (const auto& [rank, percentage, ranking, completion] : cases) {
    // Changes a copy, so only the message carries the made-up rank and country and the player
    // himself stays as he is.
    ValueDictionary user = Me().User();
    user["country_iso3"] = "NOR";
    user["tracking"] = ValueDictionary{{"rank", rank}, {"percentage", percentage}};
    EXPECT_THAT(
        After([&] { Me().Push("Me.User", user); }),
        ElementsAre("country value=NOR", "ranking value=" + ranking, "level value=2",
                    "collection_completition value=" + completion, "friends value=0", "kids_mode value=0"));
  }
}

TEST_F(AnalyticsTest, AVisitIsRecordedInOrderAndTwoSecondsLate) {
  Start();
  Do("wait 2");
  // The start alone leaves three lines, and reading them here keeps them out of the next
  // comparison.
  EXPECT_THAT(News(), ElementsAre("app_open", "campaign_details", "/landing"));
  // Coming back to a screen is recorded like the first visit, hence /menu_main three times.
  Do("click Guest", "click Head-to-head", "click CloseHeadToHead", "click Store", "click Back", "wait 2");
  EXPECT_THAT(WithoutProperties(News()), ElementsAre("login", "user_created", "/menu_main", "/h2h/menu_main",
                                                     "/menu_main", "/store_hub", "/menu_main"));

  Get<Tracking::Signals::EventSignals>()->EmblemSave.Dispatch();
  // Nothing after 1.9 s and the line after 2.1 s: together they pin the delay down to about two
  // seconds.
  program->journey.Wait(1.9);
  EXPECT_THAT(News(), ElementsAre());
  program->journey.Wait(0.2);
  EXPECT_THAT(News(), ElementsAre("emblem_saved"));

  // The link's deferred_event becomes the name of the line, and the utm parameters lose their
  // prefix. Campaign comes before term, although the link has them the other way round.
  Do("link https://example.com/in?deferred_event=from_poster&utm_term=autumn&utm_campaign=kiosk", "wait 2");
  EXPECT_THAT(News(), ElementsAre("from_poster campaign=kiosk term=autumn"));
  // A link without parameters must leave no line, so only the logout and the landing are expected.
  Do("link https://example.com/in", "click More", "click LogoutAndDelete", "click Yes", "wait 4");
  EXPECT_EQ(Place(), StartScreen);
  EXPECT_THAT(News(), ElementsAre("logout", "/landing"));
}

TEST_F(AnalyticsTest, OfALinkOnlyWhereItLeadsIsLogged) {
  Start();
  Do("click Guest");
  std::string log;
  // Lowered so that the line about the link is written at all. The level and the former sink are
  // put back before the checks, because the sink set here writes to a variable of this test.
  const auto level = std::exchange(Qel::Logging::Logger::LogLevel, Qel::Logging::Level::LOG);
  Log::Sink former = Log::SetSink([&](Log::Level, std::string_view line) { log += line; });
  Do("link https://example.com/code/AB12CD34?utm_source=poster", "wait 2");
  Log::SetSink(std::move(former));
  Qel::Logging::Logger::LogLevel = level;
  // Only the host may appear. The path holds a code that is worth a card to whoever reads it.
  EXPECT_THAT(log, testing::HasSubstr("Received dynamic link: https://example.com, strength: "));
  EXPECT_THAT(log, testing::Not(testing::HasSubstr("AB12CD34")));
}

TEST_F(AnalyticsTest, AHeadToHeadMatchIsReportedAsOne) {
  Start();
  Do("click Guest");
  EXPECT_THAT(
      After([&] {
        // The occasion decides the path: a computer player he has chosen himself counts as
        // training.
        Backend::StartHeadToHead(
            {.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)},
             .occasion = Backend::Occasion::ChosenComputer});
      }),
      ElementsAre("/h2h/play_area/train_vs_ai/start", testing::StartsWith("match_start match_oppponent=ai")));
}

using AnalyticsFileTest = EngineTest;

TEST_F(AnalyticsFileTest, AFullFileReplacesTheOlderOne) {
  const std::filesystem::path folder = runtime.System<Folders>().Persistent();
  auto& client = runtime.System<Analytics>();
  client.logLevel = Log::Level::Warning;
  // Each text is half the permitted size, and with the JSON around it two of them fill a file. So
  // a and b are gone by the end, c and d are in the older file, and e stands alone in the new one.
  for (const char letter : {'a', 'b', 'c', 'd', 'e'})
    client.LogEvent({letter}, {{"text", std::string(Analytics::LargestFile / 2, letter)}});
  EXPECT_THAT(Recorded(folder), ElementsAre(testing::StartsWith("e text=")));
  const std::string older = *Files::Read(folder / Analytics::OlderFileName);
  // Two lines and no trace of b show that the older file was replaced and not added to.
  EXPECT_EQ(std::tuple(older.find("bbb"), std::ranges::count(older, '\n')), std::tuple(older.npos, 2));
}

using TrackingServerTest = ServerTest;

TEST_F(TrackingServerTest, ANewPlayerAndHisAccountAreEachReportedOnce) {
  Person& ann = NewPerson();
  const auto invoked = [&] {
    ann.Ask("Tracking.Ready");
    // Without a message to take, the empty dictionary has no calls and is written as "null". That
    // is how the test sees that there was nothing to report.
    return Json::Write(ann.Take("Tracking.Invoke").value_or(ValueDictionary()).Get("calls"));
  };
  EXPECT_EQ(invoked(), R"([{"event":"user_created"}])");
  EXPECT_EQ(invoked(), "null");
  // Makes the guest an account holder directly in the database. The next question must report
  // that, and the one after it nothing.
  Server().database.Run("UPDATE players SET kind = 'account' WHERE uid = ?", {ann.player.uid});
  EXPECT_EQ(invoked(), R"([{"event":"user_confirmed"}])");
  EXPECT_EQ(invoked(), "null");
}

}  // namespace
