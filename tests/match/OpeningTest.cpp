/*
 * Disturbs the opening of a match at many moments: starts for others, a refused room, a late
 * picture, a second start, an early end. Announce sets the opening going and returns while it is
 * under way, whereas Stage brings the match to where a turn can be asked. The tests then check
 * that the player ends on the right screen and that the boosts belong to what is on top.
 */
#include "match/views/classic/ClassicView.h"
#include "tests/match/StagedMatchTest.h"

namespace {

// The way from the server's start to the first turn, and all that can come between.
class OpeningTest : public StagedMatchTest {
 protected:
  void End() { Tell("Match.GameFinished", {{"self_won", true}}); }
  void ExpectResultThenHome() {
    Do("wait 4");
    // The assertion leaves only this helper, so a caller with a loop goes on to its next wait.
    ASSERT_EQ(Place(), Result);
    Do("click Continue");
    EXPECT_EQ(Place(), Home);
  }
  auto Boosts() { return Get<Core::Services::ICardBoostContextProvider>(); }
};

TEST_F(OpeningTest, TheStartOfSomebodyElsesMatchIsIgnored) {
  const auto start = [&](std::vector<std::string> a, std::vector<std::string> b) {
    Me().Push("Match.GameStart", {{"match", ValueDictionary{{"uid", "other"}}},
                                  {"classic", ValueDictionary{{"team_a", a}, {"team_b", b}}}});
    Do("wait 0.5");
  };
  int reported = 0;
  Lifetime lifetime;
  Get<Tracking::Signals::EventSignals>()->MatchStartEventSignal.AddListener(lifetime, [&] { ++reported; });
  // The player is in neither team, so he stays at home.
  start({"ann"}, {"bob"});
  EXPECT_EQ(Place(), Home);

  Stage();
  // Now he is in a team, but a match is already on, and that one has to stay.
  start({Uid(), "ann"}, {"bob", "cy"});
  EXPECT_EQ(Game().Match->uid(), match);
  // The signal counts starts and not matches that are joined: the two pushed here and the one of
  // Stage make three.
  EXPECT_EQ(reported, 3);
}

TEST_F(OpeningTest, ARefusedRoomLeadsHome) {
  Server().interventions.Next("room", {.error = "full"});
  Announce();
  Do("wait 2");
  EXPECT_TRUE(Shows("lobby.error.join_match"));
  Do("click Ok");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Heard(), "");
}

TEST_F(OpeningTest, APictureThatNeverComesHoldsNobodyUp) {
  // Nothing here lifts the delay, so only a time limit can begin the match. It has to lie above
  // the 10 of the first Until and within the 4 more of the second.
  Get<ComposedCardRenderer::Services::ITextureSuspender>()->Delay(this);
  Announce();
  EXPECT_FALSE(Until([&] { return IsPlaying(); }, 10));
  EXPECT_TRUE(Until([&] { return IsPlaying(); }, 4));
}

TEST_F(OpeningTest, ALaterStartTakesOverAtAnyMoment) {
  // The waits are spread over the opening, so that the second start meets the first at different
  // stages.
  for (const char* wait : {"wait 0.01", "wait 0.3", "wait 1", "wait 1.55", "wait 2.5", "wait 6"}) {
    SCOPED_TRACE(wait);
    Announce();
    Step(wait);
    Stage();
    Ask("pick_card");
    EXPECT_TRUE(Mine().PickCard.IsPicking);
    EXPECT_EQ(Boosts()->CurrentContext(), Game().CardBoosts);
    // A view left over from the match that was replaced would make this two.
    EXPECT_EQ(program->runtime.System<Scene>().FindAll<Match::Views::Classic::ClassicView>().size(), 1u);
  }
  End();
  ExpectResultThenHome();
}

TEST_F(OpeningTest, TheResultShowsHoweverEarlyTheEndComes) {
  for (const char* wait : {"# at once", "wait 0.3", "wait 1", "wait 1.55", "wait 2.5"}) {
    SCOPED_TRACE(wait);
    Announce();
    Step(wait);
    End();
    // The room is gone at once after the end, so the result can't depend on joining it.
    Server().rooms.Close(match);
    ExpectResultThenHome();
  }
}

TEST_F(OpeningTest, AResultThatNobodyCanReadLeadsHome) {
  Stage();
  Get<Qel::Remote::IRealtimeApi>()->Receive(Qel::Remote::Message::Connection::Unreadable,
                                            {{"message", "Match.GameFinished"}});
  Do("wait 1", "click Ok");
  EXPECT_EQ(Place(), Home);
}

TEST_F(OpeningTest, TheBoostsAreThoseOfTheScreenOnTop) {
  const auto foreign = std::make_shared<Core::Models::CardBoostContext>();
  Announce();
  // Waits only until the match has bound its runtime, which is before it is ready, so the foreign
  // context comes in the midst of the opening. The match's own has to be on top once play begins.
  ASSERT_TRUE(
      Until([&] { return Context::Current()->injector.IsBound<Match::Views::Classic::Helpers::Runtime>(); }));
  Boosts()->Register(foreign);
  ASSERT_TRUE(Until([&] { return IsPlaying(); }));
  EXPECT_EQ(Boosts()->CurrentContext(), Game().CardBoosts);

  // This time it comes after the match's own, and the end of the match must not take it away.
  Boosts()->Register(foreign);
  End();
  Do("wait 1");
  EXPECT_EQ(Boosts()->CurrentContext(), foreign);
}

}  // namespace
