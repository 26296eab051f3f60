/*
 * Checks that the panel, the clock, the round counter and the camera follow what the server asks.
 * Each test stages a match first, sends requests with Ask and states with Tell, and then reads the
 * mapped view, the texts on the screen or the place of the camera. Some steps go straight to the
 * store instead of through a gesture, where only the panel's answer matters.
 */
#include "core/localizers/ITypeLocalizer.h"
#include "engine/render/Camera.h"
#include "engine/resources/Resources.h"
#include "engine/templates/Template.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/camerahelper/CameraMan.h"
#include "match/views/classic/hud/RequiredAction.h"
#include "tests/match/StagedMatchTest.h"

namespace {

using HudTest = StagedMatchTest;
using Match::Views::Classic::Hud::RequiredActionMapping;

TEST_F(HudTest, TheClockStandsWhileTheOpponentIsAway) {
  Stage();
  // Finds the panel anew at each call, so the reading doesn't depend on one panel living through
  // several requests.
  const auto gone = [&] { return Find<RequiredActionMapping>()->Countdown->NormalizedTime(); };
  const auto clock = [](bool paused) {
    return ValueDictionary{{"total", 30000}, {"left", 15000}, {"paused", paused}};
  };
  Ask("pick_card");
  // The opponent's entry carries a running clock and the player's request a paused one. The bar
  // has to obey the latter.
  theirs["busy"] = ValueDictionary{{"type", "reconnect"}, {"cd", clock(false)}};
  Ask("pick_card", {{"cd", clock(true)}});
  Step("wait 3");
  // 15000 of 30000 left is a half, and three seconds of waiting must not move it.
  EXPECT_FLOAT_EQ(gone(), 0.5f);
  const std::string away = Get<Match::Localizers::IGameLocalizer>()->BusyInfo("reconnect");
  EXPECT_TRUE(Shows(away));

  theirs.Remove("busy");
  Ask("pick_card", {{"cd", clock(false)}});
  Step("wait 3");
  // The value grows with the time gone: 3 of 30 seconds add 0.1 to the half. The other 0.02 is 0.6
  // seconds beyond the wait, give or take 0.01.
  EXPECT_NEAR(gone(), 0.62f, 0.01f);
  EXPECT_FALSE(Shows(away));

  Object& bar = Template::Copy(Resources::Current().Load<Template>("Match/Classic/TimeLeft"),
                               &Find<RequiredActionMapping>()->GetObject());
  bar.Get<Core::Views::Countdown::CountdownHolder>()->Destroy();
  Step("wait 0.1");  // a bar without a time of its own does no harm
}

TEST_F(HudTest, ThePanelSaysWhatIsAskedAndWhatCanBeCancelled) {
  Stage();
  const auto& babel = *Get<Qel::I18n::IBabel>();
  const std::string defence = Get<Core::Localizers::ITypeLocalizer>()->CardValueType("D");
  // The key is kept apart from the action because the texts for scouting lie under a key of their
  // own that ends in the type. The info differs only where a letter is restricted.
  const struct {
    std::string action;
    ValueDictionary details;
    std::string key, info;
  } cases[] = {{"pick_card", {}, "pick_card", "info"},
               {"pick_aod", {{"slot", 7}}, "pick_aod", "info"},
               {"pick_card", {{"restricted_aod", "D"}}, "pick_card", "info_restricted"},
               {"pick_penalty_shooter", {}, "pick_penalty_shooter", "info"},
               {"pick_opponent_card", {{"type", "scout"}}, "pick_oppponent_card.scout", "info"},
               {"pick_aod", {{"slot", 7}, {"restricted_aod", "D"}}, "pick_aod", "info_restricted"}};
  for (const auto& [action, details, key, info] : cases) {
    Ask(action, details);
    const auto& panel = *Find<RequiredActionMapping>();
    const std::string texts = "match.classic.required_actions." + key + ".";
    EXPECT_EQ(panel.TitleLabel->Text(), babel.Get(texts + "title"));
    EXPECT_EQ(panel.InfoLabel->Text(), babel.Get(texts + info, "aod", defence));
    // Only a chosen card can be taken back, so the key to cancel shows in the two cases of
    // pick_aod and in none of the others.
    EXPECT_EQ(panel.CancelHolder->ActiveInHierarchy(), action == "pick_aod") << action;
  }
  Ask("pick_card", {{"restricted_aod", "D"}, {"can_substitute", true}});
  // Begins a substitution through the store. The request is still pick_card, for which the key to
  // cancel was hidden above, so it has to be the dropped card that brings the key up.
  Store().Dispatch(Match::Actions::Game::DropCard{12});
  Step("wait 0.5");
  const auto& panel = *Find<RequiredActionMapping>();
  EXPECT_TRUE(panel.CancelHolder->ActiveInHierarchy());
  EXPECT_TRUE(panel.CardValueTypeIndicator->Defense->ActiveInHierarchy()) << "who comes on has to defend";

  // Slot 16 is on the bench and gets a hint that depends on whether a substitution is left. Slot 7
  // is on the pitch and gets the usual text either way. The text is read after the card has been
  // returned, so it has to outlast the focus.
  for (const auto& [canSubstitute, hint] :
       {std::pair{true, "pick_sub.out_info"}, {false, "pick_sub.spent_info"}}) {
    Ask("pick_card", {{"can_substitute", canSubstitute}});
    for (const auto& [slot, info] : {std::pair<int, std::string>{16, hint}, {7, "pick_card.info"}}) {
      Store().Dispatch(Match::Actions::Game::FocusCard{slot});
      Store().Dispatch(Match::Actions::Game::ReturnCard{slot});
      EXPECT_EQ(panel.InfoLabel->Text(), babel.Get("match.classic.required_actions." + info));
    }
  }
}

TEST_F(HudTest, TheRoundIsCountedAndTheLastOneAnnounced) {
  Stage();
  // Round 3 of 8 must not bring the announcement, round 8 of 8 must.
  for (const int round : {3, 8}) {
    Tell("Match.Classic.State", {{"round_number", round}, {"num_rounds", 8}});
    Ask("pick_card");
    EXPECT_TRUE(Shows("Round " + std::to_string(round) + " / 8"));
    EXPECT_EQ(Shows("match.classic.last_round"), round == 8);
  }
}

TEST_F(HudTest, TheCameraFollowsTheTurnAndTheEyeKey) {
  Stage();
  // The camera doesn't say at which shot it stands. So this notes its position, sends it to the
  // named shot and compares the two. The first wait lets a flight end before the position is
  // noted. Afterwards the camera stands at the named shot, whatever the result was.
  const auto isAt = [&](const char* name) {
    Step("wait 0.8");
    const Vector3 place = Camera::Main()->GetTransform().Position();
    Get<Qel::CameraHelper::CameraMan>()->SetTo(name)->Play();
    Step("wait 0.1");
    return (place - Camera::Main()->GetTransform().Position()).Length() < 0.001f;
  };
  Step("press Look");
  EXPECT_TRUE(isAt("GameCloseup")) << "it isn't his turn";
  Step("release");

  Ask("pick_card");
  EXPECT_TRUE(isAt("GameMeCloseup"));
  Step("press Look");
  EXPECT_TRUE(isAt("GameOtherCloseup"));
  Step("release");
  EXPECT_TRUE(isAt("GameMeCloseup"));
  // Return on the focused key shows the other half, and either a second Return or leaving with Tab
  // leads back. The focus is set again in each pass because Tab has moved it away.
  for (const char* back : {"key Return", "key Tab"}) {
    Runtime::Current().System<KeyboardFocus>().GoTo(*program->runtime.System<Scene>().Find("Look"));
    Step("key Return");
    EXPECT_TRUE(isAt("GameOtherCloseup"));
    Step(back);
    EXPECT_TRUE(isAt("GameMeCloseup")) << back;
  }

  Ask("pick_aod", {{"slot", 7}});
  EXPECT_TRUE(isAt("GamePickAoDCloseup"));
  Ask("pick_opponent_card", {{"type", "scout"}});
  EXPECT_TRUE(isAt("GameOtherCloseup"));
  // The same action takes another shot as soon as there are additionals.
  Ask("pick_aod", {{"slot", 7}, {"additionals", ValueList{ValueDictionary{{"type", "bonus"}}}}});
  EXPECT_TRUE(isAt("GamePickAoDWithAdditionalsCloseup"));
}

}  // namespace
