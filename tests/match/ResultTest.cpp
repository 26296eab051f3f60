/*
 * Checks the result screen: the winner and his crown, the XP bar, the list of changes, and where
 * the button or the countdown leads. Several tests hand a payload straight to the switcher through
 * Enter and read the view back with Ui(). The first one stages a match instead and lets the
 * server's message open the screen, so the way there is covered too. The cup test replaces the
 * switcher that the screen finds with one that only records.
 */
#include "match/localizers/MatchFinishedLocalizer.h"
#include "match/views/matchfinished/MatchFinished.h"
#include "tests/match/StagedRoundTest.h"

namespace {

using namespace Match::Views::MatchFinished;

class ResultTest : public StagedRoundTest {
 protected:
  void Enter(Value data) {
    Get<Qel::Sections::ISwitcher>()->RootAndTo("MatchFinished", std::move(data));
    Do("wait 0");
  }
  // Looked up on each call, so that it follows the view opened last. The screen must be up, as the
  // result is dereferenced at once.
  MatchFinishedMapping& Ui() { return *Find<MatchFinishedMapping>(); }
};

TEST_F(ResultTest, TheCrownFliesToTheWinnerAndTheButtonLeadsHome) {
  Lifetime lifetime;
  std::vector<int> reported;
  Get<Tracking::Signals::ScreenSignals>()->MatchResultScreenSignal.AddListener(
      lifetime, [&](const Tracking::Models::MatchResultPayload& result) {
        reported.push_back(result.Tracking->my_score());
      });
  // The player is team A with 1 and the rival team B with 3, so he has lost and the crown goes to
  // B.
  auto outcome = Outcome(1, 3);
  outcome["message"] = "You gave up.";
  outcome["tracking"] = ValueDictionary{{"my_score", 1}};
  // Stage has to come before Tell, because it sets the match id that Tell writes into the scope.
  Stage();
  Tell("Match.GameFinished", outcome);
  ASSERT_TRUE(Until([&] { return Place() == Result; }));
  Step("wait 0.5");

  EXPECT_TRUE(Shows("match.finished.lost") && Shows("You gave up."));
  EXPECT_FALSE(Shows("match.finished.won") || Shows("match.finished.draw"));
  EXPECT_EQ(Ui().TeamB->ScoreLabel->Text(), "3");
  EXPECT_TRUE(Ui().TeamB->IsWinner[0]->ActiveSelf() && Ui().TeamA->NotWinner[0]->ActiveSelf());
  EXPECT_TRUE(Ui().TeamA->InfoSelf->ActiveSelf() && Ui().TeamB->InfoOther->ActiveSelf());
  // Outcome holds no "xp_progress", so the whole bar stays hidden.
  EXPECT_FALSE(Ui().XpProgressHolder->ActiveSelf());
  EXPECT_EQ(reported, std::vector{1});

  const auto& crown = *Ui().Crown;
  const auto& deco = *crown.UserBEmblem->LayerDeco->Get<CanvasGroup>();
  // The crown starts at A although B has won; only the flight takes it to B.
  EXPECT_NEAR(crown.CrownHolder->transform.Position().x, crown.UserAMarker->Position().x, 0.01);
  Step("wait 2");
  EXPECT_NEAR(crown.CrownHolder->transform.Position().x, crown.UserBMarker->Position().x, 0.01);
  // The crown has landed, but the emblem's decoration is still invisible. It fades in afterwards
  // while the flying crown fades out, hence the second wait.
  EXPECT_EQ(deco.Alpha(), 0);
  Step("wait 1.3");
  EXPECT_EQ(deco.Alpha(), 1);
  EXPECT_EQ(crown.CrownImage->GetColor().a, 0);
  Do("click Continue");
  EXPECT_EQ(Place(), Home);
}

TEST_F(ResultTest, EachGameTypeHasItsCrownAndLevels) {
  // The three levels differ, so that a value read from the wrong key would show. Kind 2 has to
  // show "level_evo", which is 10 + 2 = 12.
  const ValueDictionary me{{"uid", Uid()}, {"level_h2h", 11}, {"level_evo", 12}, {"level_reality", 13}};
  const std::pair<const char*, int> kinds[] = {
      {"head_to_head", 1}, {"evolution", 2}, {"reality", 3}, {"new", 0}};
  for (const auto& [type, kind] : kinds) {
    auto outcome = Outcome(2, 0);
    // This replaces the "match" that Outcome has built, seats included, so the player's seat is
    // given again with his levels.
    outcome["match"] = ValueDictionary{{"config", ValueDictionary{{"game_type", type}}},
                                       {"seats", ValueList{ValueDictionary{{"user", me}}}}};
    Enter(outcome);
    Step("wait 2");
    const auto& crown = *Ui().Crown;
    EXPECT_EQ(crown.CrownImage->GetSprite(), crown.Kinds[kind].Crown.Get()) << type;
    const std::string level = kind == 0 ? "" : std::to_string(10 + kind);  // in classic stands his division
    EXPECT_EQ(Ui().TeamA->UserLevelSelf->UserLevelText->Text(), level) << type;
    // He has won 2 to 0, so the crown ends at A.
    EXPECT_NEAR(crown.CrownHolder->transform.Position().x, crown.UserAMarker->Position().x, 0.01);
  }
}

TEST_F(ResultTest, WithoutAResultThereIsStillAWayOut) {
  // Once no payload at all, and once a single team without any keys. Both count as a draw, with no
  // crown to hand over.
  for (const Value& data : {Value(), Value(ValueDictionary{{"teams", ValueList{ValueDictionary()}}})}) {
    Enter(data);
    EXPECT_TRUE(Shows("match.finished.draw"));
    EXPECT_FALSE(Ui().Crown->CrownHolder->ActiveSelf());
    Do("click Continue");
    EXPECT_EQ(Place(), Home);
  }
}

// Hears where the screen leads.
struct Signpost : Qel::Sections::ISwitcher {
  void RootAndTo(const std::string& target, Value data, Value) override {
    // A target with data is joined by a space: "Cup" and "cup-7" become "Cup cup-7". The data must
    // be readable as a string.
    asked.push_back(target + (data.IsNull() ? "" : " " + data.As<std::string>()));
  }
  Qel::Sections::RouteEntry& Map(const std::string&, std::shared_ptr<Qel::Sections::ISection>) override {
    throw std::logic_error("no routes");
  }
  // These leave nothing in asked, so the test below passes only if the screen leads on through
  // RootAndTo.
  void To(const std::string&, Value) override {}
  void ForgetAndTo(const std::string&, Value) override {}
  void ReplaceCurrent(const std::string&, Value) override {}
  void Back() override {}
  std::shared_ptr<Qel::Sections::RouteEntry> Current() const override { return nullptr; }
  std::shared_ptr<Qel::Sections::RouteEntry> Last() const override { return nullptr; }
  Qel::Sections::RouteHistory::Entry CurrentHistoryEntry() const override { return nullptr; }
  std::vector<std::string> asked;
};

TEST_F(ResultTest, ACupGoesOnByItselfAndComesBeforeTheSaga) {
  // Fetched before the binding is replaced: this one can still open the screen, while the screen
  // itself gets the signpost when it asks for a switcher.
  const auto switcher = Get<Qel::Sections::ISwitcher>();
  const auto signpost = std::make_shared<Signpost>();
  Context::Current()->injector.Unbind<Qel::Sections::ISwitcher>();
  Context::Current()->injector.Bind<Qel::Sections::ISwitcher>().To(signpost);
  const auto enter = [&](const ValueDictionary& payload) {
    switcher->RootAndTo("MatchFinished", payload);
    Do("wait 0");
  };
  const ValueDictionary saga{{"for_saga_level", ValueDictionary()}};
  // Both keys are set, and the cup has to win.
  const ValueDictionary cup{{"for_saga_level", ValueDictionary()}, {"back_to_cup_room_uid", "cup-7"}};

  enter(saga);
  // The saga gets its long wait before the click and the cup after it. One entry for each shows
  // that the cup's countdown doesn't lead on a second time once the button has been clicked.
  Do("wait 10", "click Continue");
  enter(cup);
  Do("click Continue", "wait 10");
  EXPECT_THAT(signpost->asked, testing::ElementsAre("SagaWorldmap", "Cup cup-7"));
  enter(cup);
  ASSERT_TRUE(Until([&] { return Shows("Continue (1)"); }, 9));
  // At "Continue (1)" the countdown is still running, so only the two earlier entries are there.
  // The third comes without a click.
  EXPECT_EQ(signpost->asked.size(), 2u);
  Step("wait 3");
  EXPECT_THAT(signpost->asked, testing::ElementsAre("SagaWorldmap", "Cup cup-7", "Cup cup-7"));
}

TEST_F(ResultTest, TheBarShowsWhatTheMatchHasAddedOrTaken) {
  // Both XP values are clamped to the level before the widths are taken. From 2100 to 1750 in a
  // level from 1000 to 2000, owned is 750 / 1000 = 0.75 and changed is (2000 - 1750) / 1000 =
  // 0.25, while the text still gives the full –350. A gain stands on the right unless the bar is
  // full; a loss stands on the left.
  const struct {
    int previous, current, next;  // the level begins at 1000
    float owned, changed;
    const char *left, *right, *newLevel = nullptr;
  } cases[] = {
      {1250, 1500, 2000, 0.25f, 0.25f, "", "+250 XP"},
      {1750, 1250, 2000, 0.25f, 0.5f, "–500 XP", ""},
      {900, 1250, 2000, 0, 0.25f, "", "+350 XP", "Level 5 reached"},
      {2100, 1750, 2000, 0.75f, 0.25f, "–350 XP", "", "Back to level 5"},
      {1600, 1600, 2000, 0.6f, 0, "", ""},
      {2200, 2300, 2000, 1, 0, "+100 XP", ""},
      {2300, 2200, 2000, 1, 0, "–100 XP", ""},
      {900, 1000, 1000, 1, 0, "+100 XP", "", "Level 5 reached"},
      {900, 1000, 2000, 0, 0, "", "+100 XP", "Level 5 reached"},
  };
  for (const auto& [previous, current, next, owned, changed, left, right, newLevel] : cases) {
    SCOPED_TRACE(previous);
    const ValueDictionary xp{{"previous_xp", previous},
                             {"current_xp", current},
                             {"current_level", 5},
                             {"current_level_xp", 1000},
                             {"next_level_xp", next}};
    const auto enter = [&](const char* mode) {
      Enter(ValueDictionary{{"xp_progress", xp},
                            {"match", ValueDictionary{{"config", ValueDictionary{{"game_type", mode}}}}}});
    };
    enter("unlimited");  // where divisions take the place of levels
    EXPECT_FALSE(Ui().XpProgress->NewLevel->ActiveSelf());
    // Here a gain has to fill some of the bar even in the last case, where head_to_head shows 0
    // and 0.
    if (current > previous) EXPECT_GT(Ui().XpProgress->XP->Width() + Ui().XpProgress->Progress->Width(), 0);
    // Only the last case gets here. Its "+100 XP" stands on the left in this mode, but on the
    // right in head_to_head.
    if (current == 1000 && next == 2000) EXPECT_EQ(Ui().XpProgress->ChangeLeftText->Text(), right);
    enter("head_to_head");
    const auto& bar = *Ui().XpProgress;
    EXPECT_NEAR(bar.XP->Width() / bar.BarBounds->Width(), owned, 0.002);
    EXPECT_NEAR(bar.Progress->Width() / bar.BarBounds->Width(), changed, 0.002);
    EXPECT_EQ(bar.ChangeLeftText->Text(), left);
    EXPECT_EQ(bar.ChangeRightText->Text(), right);
    EXPECT_EQ(bar.ProgressRemovedSprite->ActiveSelf(), current < previous);
    EXPECT_EQ(bar.NoChangeLeft->ActiveSelf(), current == previous);
    EXPECT_EQ(bar.NewLevel->ActiveSelf(), newLevel != nullptr);
    if (newLevel) EXPECT_EQ(bar.NewLevelText->Text(), newLevel);
  }
}

TEST_F(ResultTest, ChangesAreListedWithTheirDifference) {
  const auto change = [](int before, int now) { return ValueDictionary{{"before", before}, {"now", now}}; };
  const auto player =
      Make<Match::Models::FinishedPlayer>({{"changes", ValueList{change(5, 8), change(8, 5), change(5, 5)}}});
  // The difference is now minus before, with its sign: 8 - 5 gives (+3). Without a change the
  // brackets are left out, but the space before them stays.
  EXPECT_EQ(Get<Match::Localizers::IMatchFinishedLocalizer>()->ChangesAsList(player->changes()),
            "Score 5 -> 8 (+3)\nScore 8 -> 5 (-3)\nScore 5 -> 5 ");
}

}  // namespace
