/*
 * Plays through the screens for divisions and rankings as a guest, against a server that the test
 * can steer. The fixture starts the program and enters; each test then clicks its way with `Do`
 * and compares short summaries of what is shown, such as "third_1 Season 2 page 2". Odd answers,
 * refusals and delays come from interventions, which have to be set before the click that sends
 * the request, as each is meant for the next answer to that command.
 */
#include "backend/commands/standings/Standings.h"

#include "backend/commands/match/Classic.h"
#include "core/controllers/RealtimeControllers.h"
#include "social/divisions/HubView.h"
#include "social/rankings/RankingsView.h"
#include "tests/game/Census.h"
#include "tests/game/JourneyTest.h"

namespace {

using namespace Divisions::Views;
using Backend::Intervention;
using Rankings::Views::RankingsMapping;

// Of a server that counts its pages from 0.
const ValueDictionary FromZero{{"current", 1}, {"prev", 0}, {"next", 2}};

class StandingsTest : public JourneyTest {
 protected:
  void SetUp() override {
    Start();
    Do("click Guest");
  }

  // Reads the controller's model and not the labels, so it tells which page has been loaded. What
  // is drawn has to be checked apart from it, through `Rows` or `Shows`.
  std::string ShownTable() {
    const auto& shown = Get<Divisions::Controllers::IHubController>()->Standings;
    return shown.division()->uid() + " " + shown.season()->name() + " page " +
           ToText(shown.page()->current());
  }
  std::vector<DivisionStandingMapping*> Rows() {
    return program->runtime.System<Scene>().FindAll<DivisionStandingMapping>();
  }
  RankingsMapping& Ranking() { return *Find<RankingsMapping>(); }
  // The rank in the first row stands for the page: with ten rows to a page, "from 11" is page 2.
  // Before a first answer both labels are empty, which gives " from ".
  std::string ShownRanking() {
    return Ranking().TitleLabel->Text() + " from " + Ranking().Rankings[0]->RankLabel->Text();
  }
  // Sets the change first and then asks for the config, so that the change meets that very answer.
  // Each key given replaces its whole entry, and other keys stay as the server sent them. The
  // dictionary is captured as a copy and doesn't depend on the caller's.
  void Configure(const ValueDictionary& changes) {
    Server().interventions.Next("GameConfig", {.change = [changes](ValueDictionary& config) {
                                  for (const auto& [key, value] : changes) config[key] = value;
                                }});
    Get<Qel::Remote::IRealtimeApi>()->Send("GameConfig");
    Do("wait 0");
  }
};

TEST_F(StandingsTest, HePlaysRisesAndBrowsesDivisionsAndSeasons) {
  Do("click Divisions");
  EXPECT_TRUE(Shows(Me().Text("divisions.not_in_any")));
  EXPECT_FALSE(Shows("divisions.hub.back_to_own"));
  Do("click Back");

  // These 1,100 XP and the won match make the "1,200" and the one win that his row of season 1
  // shows further down.
  Me().Grant({.classicXp = 1100});
  Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Regular)}});
  Do("wait 3");
  Backend::DecideMatch(Me(), 3, 1);
  Do("wait 8", "click Continue");
  ASSERT_EQ(Place(), Home);
  Server().eventful = true;  // for the season's prize
  // A Monday. The new season that begins with it shows the Sunday after, 22 March, as its last
  // day.
  SetCalendar("2026-03-16 09:00");
  // Runs a frame while the server is still eventful, because the flag is taken back on the next
  // line.
  program->journey.Frame();
  Server().eventful = false;
  Do("wait 2");
  EXPECT_TRUE(Shows("+ 500"));
  Do("click ConfirmAchievement", "click CloseAchievement", "click Divisions");  // the second: the crown icon
  EXPECT_EQ(Get<Core::Controllers::IUserController>()->Me()->division_icon_classic(), "third_1");
  EXPECT_EQ(ShownTable(), "third_1 Season 2 page 2");
  EXPECT_TRUE(Shows("Last day: 22 Mar"));
  ASSERT_EQ(Rows().size(), 10u);
  // The hub opens at the page with his own row, here the tenth of page 2. He hasn't played in the
  // new season, so his rank is "-".
  const auto& own = *Rows()[9];
  EXPECT_EQ(std::tuple(own.RankLabel->Text(), own.UserItem->Username->Text()), std::tuple("-", Me().Name()));
  EXPECT_EQ(own.RowBackgrounds[0]->GetPicture(), own.RowBgOwn.Get());
  EXPECT_NE(Rows()[8]->RowBackgrounds[0]->GetPicture(), own.RowBgOwn.Get());
  EXPECT_EQ(own.StandingTypeBackground->GetPicture(), own.StandingTypeBgDescending.Get());

  // Each way starts where the one before it ended. The new division keeps season 2, and season 1
  // keeps the division "last". Both choices go back to page 1: one `NextPage` after "Season 1"
  // leads to page 2, though page 3 was shown before.
  const std::pair<std::vector<const char*>, const char*> ways[] = {
      {{"PreviousPage"}, "third_1 Season 2 page 1"},
      {{"AllDivisions", "last", "NextPage", "NextPage"}, "last Season 2 page 3"},
      {{"Season", "Season 1", "NextPage"}, "last Season 1 page 2"},
      {{"FirstPage"}, "last Season 1 page 1"}};
  for (const auto& [clicks, shown] : ways) {
    for (const char* target : clicks) Do("click " + std::string(target));
    EXPECT_EQ(ShownTable(), shown);
  }
  EXPECT_EQ(std::tuple(Rows()[0]->WonLabel->Text(), Rows()[0]->XpLabel->Text()), std::tuple("1", "1,200"));
  EXPECT_TRUE(Shows("Your place: No. 1"));
  // `MyDivision` has to undo three things at once: the other division, the old season and the
  // page.
  Do("click AllDivisions", "click first", "click MyDivision");
  EXPECT_EQ(ShownTable(), "third_1 Season 2 page 2");
}

TEST_F(StandingsTest, ADialogThatIsOpenedWhileItClosesStays) {
  Do("click Divisions", "click AllDivisions");
  const auto& dialog = *Find<DivisionSelectionMapping>();
  // Stops 0.1 s after the click, while the dialog is still closing, and opens it again by its
  // signal. If the end of the closing still took effect, the backdrop would be inactive or
  // transparent in the checks below.
  program->journey.DoAll("click CloseDivisions\nwait 0.1");
  Get<HubSignals>()->OpenSelection.Dispatch();
  Do("wait 0");
  EXPECT_TRUE(dialog.Backdrop->GetObject().ActiveInHierarchy());
  EXPECT_EQ(dialog.Backdrop->Alpha(), 1);
  EXPECT_TRUE(Shows("divisions.selection.empty"));
  Do("click second_3");
  EXPECT_EQ(ShownTable(), "second_3 Season 1 page 1");
  EXPECT_FALSE(dialog.Backdrop->GetObject().ActiveInHierarchy());
}

TEST_F(StandingsTest, ARowWithoutDetailsHasItsRankAndARefusalEmptiesTheTable) {
  Server().interventions.Next("Divisions.Hub.Standings", {.change = [](ValueDictionary& answer) {
                                // An entry without user and XP. The row must show its rank and
                                // leave the other labels empty instead of keeping a text from the
                                // template or an earlier row.
                                answer["entries"] =
                                    ValueList{ValueDictionary{{"rank", 4}, {"type", "promotion"}}};
                                answer["page"] = FromZero;
                              }});
  Do("click Divisions");
  ASSERT_EQ(Rows().size(), 1u);
  // The answer names 0 as the previous page, which the hub takes for "there is none". The rankings
  // treat the same 0 as a page one can go to.
  EXPECT_FALSE(Find<HubMapping>()->PaginationHolder->PreviousPageButton->Interactable());
  const auto& row = *Rows()[0];
  EXPECT_EQ(std::tuple(row.RankLabel->Text(), row.UserItem->Username->Text(), row.XpLabel->Text()),
            std::tuple("4", "", ""));
  EXPECT_EQ(row.StandingTypeBackground->GetPicture(), row.StandingTypeBgAscending.Get());

  // Unlike the rankings, which keep the old page after a refusal, the hub clears its rows and says
  // that it is empty. The next request is answered normally again, with ten rows.
  Server().interventions.Next("Divisions.Hub.Standings", {.error = "closed"});
  Do("click NextPage");
  EXPECT_TRUE(Rows().empty());
  EXPECT_TRUE(Shows("divisions.hub.empty"));
  Do("click MyDivision");
  EXPECT_EQ(Rows().size(), 10u);
}

TEST_F(StandingsTest, HeBrowsesRankingsAndSwitchesTheWorld) {
  Me().Grant({.classicXp = 1});
  Do("click Ranking", "click NextPage", "click NextPage", "click PreviousPage");
  EXPECT_EQ(ShownRanking(), "Most XP from 11");
  EXPECT_EQ(Ranking().XpColumnTitle->Text(), "Div.");
  Do("click MyPage");
  // Turns his rank, counted from 1, into a row of his page, counted from 0: rank 17 gives (17 - 1)
  // % 10 = 6, the seventh row.
  const int place = (Backend::RankOf(Me()) - 1) % 10;
  EXPECT_EQ(Ranking().Rankings[place]->UserItem->Username->Text(), Me().Name());
  EXPECT_TRUE(Ranking().Rankings[place]->OwnMark->ActiveSelf());
  // Rows after the last player are hidden. As nobody stands below him, the tenth row may be active
  // only if it is his own.
  EXPECT_EQ(Ranking().Rankings[9]->ActiveSelf(), place == 9) << "he is the last";
  Do("click FirstPage", "click RankingType", "click Cup heroes");
  EXPECT_EQ(ShownRanking(), "Cup heroes from 1");
  EXPECT_TRUE(Shows(Me().Text("rankings.unlisted.cups")));
  const auto& first = *Ranking().Rankings[0];
  EXPECT_GT(first.CupScoreLabel->NaturalSize().y, first.XpLabel->NaturalSize().y)
      << "what decides the rank is the largest";

  Me().Grant({.headToHeadXp = 2500});
  Do("click World");
  EXPECT_EQ(Place(), "Dashboard, Rankings");
  // Neither "Cup heroes" nor the page is carried over into the other world; it starts with its
  // first ranking at rank 1.
  EXPECT_EQ(ShownRanking(), "Most XP from 1");
  EXPECT_EQ(std::tuple(Ranking().Rankings[0]->XpLabel->Text(), Ranking().XpColumnTitle->Text()),
            std::tuple("2,500", "Level"));
  Do("click World");
  // Back in the first world he has the 1 XP granted at the start, so the 2,500 of the other mode
  // aren't mixed in.
  EXPECT_EQ(Ranking().OwnRanking->XpLabel->Text(), "1");
}

TEST_F(StandingsTest, ARefusedRankingLeavesWhatIsShownAndAnEmptyOneSaysSo) {
  Server().interventions.Next("Ranking.Page", {.error = "closed"});
  Do("click Ranking");
  // No page has ever arrived here, so these buttons have no ranking to work with. Pressing them
  // must neither crash nor change the empty title.
  for (Button* button : {Ranking().Pages->FirstPageButton.Get(), Ranking().MyPageButton.Get()})
    button->Click();
  Do("wait 0");
  EXPECT_EQ(ShownRanking(), " from ");
  Do("click World");
  Server().interventions.Next("Ranking.Page", {.error = "closed"});
  Do("click RankingType", "click Top collectors");
  EXPECT_EQ(ShownRanking(), "Most XP from 1");
  // The same choice again has to send a new request. If the refused choice had been kept as the
  // current one, it could pass for no change.
  Do("click RankingType", "click Top collectors");
  EXPECT_EQ(ShownRanking(), "Top collectors from 1");

  EXPECT_FALSE(Shows("rankings.empty"));
  Server().interventions.Next("Ranking.Page",
                              {.change = [](ValueDictionary& answer) { answer.Remove("entries"); }});
  Do("click NextPage");
  EXPECT_TRUE(Shows("rankings.empty"));
}

TEST_F(StandingsTest, RankingsFollowWhatAnotherServerOffers) {
  const ValueDictionary on{{"enabled", true}}, off{{"enabled", false}};
  Server().interventions.Next("Ranking.Page",
                              {.change = [](ValueDictionary& answer) { answer["page"] = FromZero; }});
  Do("click Ranking");
  EXPECT_TRUE(Ranking().Pages->PreviousPageButton->Interactable());
  const auto& hint = *Ranking().RankingCompletionMapping;
  EXPECT_FALSE(hint.ActiveSelf());
  // The ranking stays open while the config changes. Without divisions the column says "Level"
  // instead of "Div.", and without a second world the button for switching has nothing to offer.
  Configure({{"divisions", off},
             {"head_to_head", off},
             {"completion_percentage",
              ValueDictionary{{"card_amount_will_change", true}, {"multiple_markets", true}}}});
  Do("click NextPage", "click CompletionHint");
  EXPECT_TRUE(Shows("rankings.completion_hint.can_change_multiple_markets"));
  EXPECT_EQ(Ranking().XpColumnTitle->Text(), "Level");
  EXPECT_FALSE(Ranking().ToggleGameModeButton->Interactable());
  Do("click Ok");

  const auto worlds = Get<Core::Services::IWorldResolver>();
  for (const char* world : {"evolution", "reality"}) {
    // The chosen world comes last, so that for "evolution" its `on` replaces the `off` before it.
    // Thus just one of the two is offered in each round, and "World" goes there and back.
    Configure({{"head_to_head", off}, {"evolution", off}, {world, on}});
    Do("click Back", "click Ranking", "click World");
    EXPECT_TRUE(world[0] == 'e' ? worlds->InEvolution() : worlds->InReality());
    EXPECT_EQ(Ranking().Rankings[0]->XpLabel->Text(), "") << "no figures of that mode were sent";
    Do("click World");
    EXPECT_TRUE(worlds->InClassic());
  }
}

TEST_F(StandingsTest, AnAnswerThatIsLateRefusedOrLostLeavesInputFree) {
  // Two of the commands belong to the same click, since opening the hub needs both answers; each
  // is disturbed in turn.
  for (const auto& [command, button] : {std::pair("Divisions.Hub.Overview", "click Divisions"),
                                        {"Divisions.Hub.Standings", "click Divisions"},
                                        {"Ranking.Page", "click Ranking"}}) {
    SCOPED_TRACE(command);
    Server().interventions.Next(command, {.delay = Intervention::UntilReleased});
    // The answer is held back, so after 3 s the popup that blocks input must be there. That "click
    // Back" works after the release shows that the block is gone.
    program->journey.DoAll(button + std::string("\nwait 3"));
    EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
    Server().interventions.Release(command);
    Do("wait 0", "click Back");
    Server().interventions.Next(command, {.error = "closed"});
    Do(button, "click Back");
    // A cut answer brings a message to confirm, and then the player must be at home, where the
    // next round starts.
    Server().interventions.Next(command, {.cut = true});
    Do(button, "click Ok", "wait 3");
    EXPECT_EQ(Place(), Home);
  }
}

TEST_F(StandingsTest, RoundsLeaveNothingBehind) {
  // Each round has to end where it began, because the next one starts with the same clicks.
  ExpectNothingLeftBehind(10, [&] {
    Do("click Divisions", "click AllDivisions", "click first", "click NextPage", "click Back");
    Do("click Ranking", "click RankingType", "click Top collectors", "click Back");
  });
}

}  // namespace
