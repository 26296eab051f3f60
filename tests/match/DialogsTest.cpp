/*
 * Runs the dialogs of a classic match on staged messages and checks them at chosen moments. A test
 * opens a round, a penalty, a reveal or a notice, lets game time pass with Step, and then reads
 * labels, card states, sounds and the answer sent back. Sounds and Heard give what has come since
 * they were last read, so each check also clears the way for the next. Many waits stand just
 * before and just after a moment, to pin it down from both sides.
 */
#include "cards/shared/views/CardOverlay.h"
#include "engine/render/Screen.h"
#include "engine/ui/KeyboardFocus.h"
#include "match/views/classic/cards/MovingCard.h"
#include "match/views/classic/dialogs/Announcements.h"
#include "match/views/classic/dialogs/FoulRoundEval.h"
#include "match/views/classic/dialogs/RegularRoundEval.h"
#include "match/views/classic/hud/QuickChat.h"
#include "tests/game/Ears.h"
#include "tests/match/Gestures.h"
#include "tests/match/StagedRoundTest.h"

namespace {

using namespace Match::Views::Classic;
using namespace Dialogs;
using namespace Dialogs::RegularRoundEval;
using testing::ElementsAre;
using testing::IsEmpty;
using Utils::Sound::Effect;

class DialogsTest : public Gestures<StagedRoundTest> {
 protected:
  void SetUp() override {
    StagedRoundTest::SetUp();
    ears = Ears::Open();
    Stage();
    // Throws away what the staging itself has played, so that a test hears only its own sounds.
    Sounds();
  }
  std::vector<Effect> Sounds() { return ears->Heard(); }
  static bool IsSeen(const auto& element) { return element.GetObject().ActiveInHierarchy(); }
  bool Says(const std::string& key) { return Shows("match.classic.eval." + key); }

  RegularRoundEvalMapping& Duel() { return *Find<RegularRoundEvalMapping>(); }
  std::string SumsShown() {
    return Duel().TeamA->Points->SumLabel->Text() + ":" + Duel().TeamB->Points->SumLabel->Text();
  }
  static bool IsAt(const Component& element, const Transform& place) {
    return (element.GetTransform().Position() - place.Position()).Length() < 0.001f;
  }
  // Any trace of dissolving counts, so this is true as soon as the card starts to go.
  static bool HasLost(const Transform& card) {
    return card.GetObject().GetInChildren<DissolvingImage>()->Dissolve > 0;
  }
  // What the round has come to: who has scored, and whose card has gone to pieces.
  std::string Marks() {
    const auto of = [](const TeamMapping& team) -> std::string {
      return IsSeen(*team.Scored) ? "scored" : HasLost(*team.MainCard) ? "lost" : "stands";
    };
    return of(*Duel().TeamA) + " " + of(*Duel().TeamB);
  }

  std::shared_ptr<Ears> ears;
};

TEST_F(DialogsTest, ARoundIsToldStepByStepAndThenAnswered) {
  const auto& bonus = *Backend::CardsOfType("action").at(0);
  // Team A is shown by the third of its values and team B by the first. The duel therefore reads
  // 81:77, then 81:79 after the change marked D, and 93:79 after the one marked A.
  Round({Sums({40, 5, 81, 66, 192}, {77, 4, 30, 50, 161}),
         Changed(Sums({40, 5, 81, 66, 192}, {79, 4, 32, 52, 167}), rival.uid, "team", {79, 4, 32, 52, 167},
                 "D"),
         Changed(Sums({40, 5, 93, 66, 204}, {79, 4, 32, 52, 167}), Uid(), "bonus", {40, 5, 93, 66, 204}, "A",
                 bonus.id())},
        Won(true, false), {CardWithEffect(0), CardWithEffect(3)});
  // One mapping serves both changes and moves to the side of the team concerned, so the same
  // reference is read throughout.
  const ChangeMapping& change = *Duel().Change;
  Step("wait 1.3");
  EXPECT_EQ(SumsShown(), "0:0");
  EXPECT_FALSE(IsSeen(*change.Widget));
  EXPECT_TRUE(IsSeen(*Duel().TeamA->ComboCard));
  EXPECT_FALSE(IsSeen(*Duel().TeamB->ComboCard));

  // A change is announced before it is counted: at 2.6 seconds the label already says 79 while the
  // sum is still 77.
  Step("wait 1.3");
  EXPECT_EQ(SumsShown(), "81:77");
  EXPECT_TRUE(Says("regular.reveal.team") && change.DefenseMarker->ActiveInHierarchy());
  EXPECT_EQ(change.DefenseLabel[0]->Text(), "79");
  EXPECT_TRUE(IsAt(change, *Duel().TeamB->ChangePosition));

  // At 4.1 seconds the first change is counted and the bonus card is up, but its 93 isn't in the
  // sum yet and neither side is marked.
  Step("wait 1.5");
  EXPECT_EQ(SumsShown(), "81:79");
  EXPECT_EQ(change.Label->Text(), Get<Core::Localizers::ICardLocalizer>()->Label(bonus.id()));
  EXPECT_EQ(change.CardImage->Card()->id(), bonus.id());
  EXPECT_FALSE(change.DefenseMarker->ActiveInHierarchy());
  EXPECT_TRUE(IsAt(change, *Duel().TeamA->ChangePosition));
  EXPECT_EQ(Marks(), "stands stands");

  // At 6.2 seconds the last sum and the outcome are there, but the answer must not have gone out;
  // it follows within 0.3 seconds.
  Step("wait 2.1");
  EXPECT_EQ(SumsShown(), "93:79");
  EXPECT_EQ(Marks(), "scored lost");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::Bing, Effect::Bing, Effect::ClassicEvalRedSniper));
  EXPECT_EQ(Heard(), "");
  Step("wait 0.3");
  EXPECT_EQ(Heard(), "RoundEvalReady");
}

TEST_F(DialogsTest, ByKeysATurnRightAfterADuelBeginsAtTheCards) {
  // The key comes first, so that the game is already being played by keys when the duel ends and
  // the turn begins.
  Do("key Right");
  Round({Sums({1, 1, 81, 1, 192}, {77, 1, 1, 1, 161})}, Won(true, false));
  ASSERT_TRUE(Until([&] { return Heard() == "RoundEvalReady"; }));
  Ask("pick_card");
  Step("wait 2");
  const Object* const selected = Runtime::Current().System<KeyboardFocus>().Selected();
  ASSERT_TRUE(selected);
  EXPECT_TRUE(selected->Get<Cards::MovingCard>()) << selected->name;
}

TEST_F(DialogsTest, EveryOutcomeHasItsOwnPicture) {
  // Takes the result by value, so each case gets its own with one entry set.
  const auto with = [](ValueDictionary result, const char* key, Value value) {
    result[key] = std::move(value);
    return result;
  };
  const auto foul = [&](const std::string& committer, bool both) {
    return with(Won(false, false), "tactical_foul",
                ValueDictionary{{"committer_uid", committer}, {"both_fouled", both}});
  };
  const std::string texts[] = {"draw", "stars", "foul.committer", "foul.victim", "foul.both"};
  const struct {
    ValueDictionary result;
    std::string marks, text;
    // A case that names no sounds, like the draw, expects silence.
    std::vector<Effect> sounds;
  } cases[] = {
      {with(Won(false, false), "was_draw", true), "lost lost", "draw"},
      {with(Won(false, true), "star_value_used", true),
       "lost scored",
       "stars",
       {Effect::ClassicEvalBlueMagic}},
      {foul(Uid(), false), "stands stands", "foul.committer", {Effect::FieldPlayerCardPfiff}},
      {foul(rival.uid, false), "stands stands", "foul.victim", {Effect::FieldPlayerCardPfiff}},
      {foul(Uid(), true), "stands stands", "foul.both", {Effect::FieldPlayerCardPfiff}},
      {{{"team_b_won", true}}, "lost scored", "", {Effect::ClassicEvalDefault}},
  };
  const auto& babel = *Get<Qel::I18n::IBabel>();
  for (const auto& [result, marks, text, sounds] : cases) {
    SCOPED_TRACE(ToText(result));
    // The sums and the cards are the same in every case, so the differences come from the result
    // alone.
    Round({Sums({0, 0, 112}, {104})}, result, {CardWithEffect(6)},
          {-7, CardWithEffect(2), CardWithEffect(5)});
    Step("wait 3.6");
    EXPECT_EQ(Marks(), marks);
    // Every text is looked for in every case, and only the case's own may show; an empty one means
    // that none does. The lead of 8 is 112 - 104, the third value of team A less the first of team
    // B.
    for (const std::string& other : texts)
      EXPECT_EQ(Shows(babel.Get("match.classic.eval.regular.result." + other, "lead", 8)), other == text)
          << other;
    EXPECT_EQ(Sounds(), sounds);
    EXPECT_EQ(Heard(), "RoundEvalReady");
  }
}

TEST_F(DialogsTest, AStrengthBeyondTheLastEffectPlaysTheLast) {
  const int card = CardWithEffect(1);
  // Set after the card has been found by its effect and before the round opens, which then has to
  // cope with a strength of 9.
  Get<Core::Services::ICardRepository>()->Get(card)->Update({{"eval_sfx_strength", 9}});
  Round({}, Won(true, false), {card});
  Step("wait 2");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::ClassicEvalSpecialArrow));
}

TEST_F(DialogsTest, TheDetailsOfAHeldCardGoWithItsDuel) {
  Round({Sums({1}, {2})}, Won(true, false));
  Step("wait 0.6");
  const Vector2 card = Journey::CentreOf(Duel().TeamA->MainCard->GetObject());
  // CentreOf counts y from the bottom and a press from the top: at a height of 1080, 300 becomes
  // 780. No release follows, so the card is still held when the new state ends the duel.
  Step("press " + ToText(card.x) + " " + ToText(program->runtime.System<Screen>().Height() - card.y));
  Step("wait 1");
  EXPECT_TRUE(Find<Shared::Views::CardOverlayMapping>());
  Tell("Match.Classic.State", State());
  Step("wait 1");
  EXPECT_FALSE(Find<Shared::Views::CardOverlayMapping>());
}

TEST_F(DialogsTest, APlaybackThatWasCutLeavesTheNextOneAlone) {
  for (const char* cutAfter : {"wait 1.2", "wait 3.2"}) {  // before its sums, and before its answer
    // If these sums lived on, the next round would show 11:22 and not 0:0.
    Round({Changed(Sums({0, 0, 11}, {22}), Uid(), "team", {}, "A")}, Won(true, false));
    Step(cutAfter);
    Round({}, Won(false, true));
    // No time passes before this check: a new round must clear the old marks as it opens.
    EXPECT_EQ(Marks(), "stands stands");
    Step("wait 1.7");
    EXPECT_EQ(SumsShown(), "0:0");
    // An answer left over from the cut round would be heard here, too early. The new round's own
    // comes by 2 seconds.
    EXPECT_EQ(Heard(), "");
    Step("wait 0.3");
    EXPECT_EQ(Heard(), "RoundEvalReady");
  }
  Penalty(true);
  Step("wait 2");
  Tell("Match.Classic.State", State());
  // A penalty that runs through has answered by 4.5 seconds. This one is past that, at 5, and must
  // stay silent because the state ended it.
  Step("wait 3");
  EXPECT_EQ(Heard(), "");
}

TEST_F(DialogsTest, APenaltyIsInOrSaved) {
  const auto& ui = *Find<FoulRoundEval::FoulRoundEvalMapping>();
  for (const auto& [isGoal, isMine, sound] : {std::tuple(true, true, Effect::Goal),
                                              {false, true, Effect::Boo},
                                              {false, false, Effect::GoalScreamMe}}) {
    Penalty(isGoal, isMine);
    // Neither text may show at 1.3 seconds. At 4.3 the right one does, and the answer comes by
    // 4.5.
    Step("wait 1.3");
    EXPECT_FALSE(Says("foul.goal") || Says("foul.saved"));
    Step("wait 3");
    EXPECT_EQ(Says("foul.goal"), isGoal);
    EXPECT_EQ(Says("foul.saved"), !isGoal);
    EXPECT_THAT(Sounds(), ElementsAre(sound));
    // The side that lost is faded to 0.3: team B's card after a goal, team A's after a save.
    EXPECT_NEAR(ui.TeamA->PlayerCard->CardImage->Alpha(), isGoal ? 1 : 0.3, 0.05);
    EXPECT_NEAR(ui.TeamB->PlayerCard->CardImage->Alpha(), isGoal ? 0.3 : 1, 0.05);
    EXPECT_EQ(Heard(), "");
    Step("wait 0.2");
    EXPECT_EQ(Heard(), "RoundEvalReady");
  }

  // Here the player is the one who lost to the goal, so it has to read as conceded.
  const ValueDictionary keeper{{"user_uid", Uid()}, {"won", false}},
      taker{{"user_uid", rival.uid}, {"won", true}};
  Open("RoundEval", {{"foul", ValueDictionary{{"was_goal", true}, {"team_a", keeper}, {"team_b", taker}}}});
  Step("wait 2");
  EXPECT_TRUE(Says("foul.conceded") && !Says("foul.goal"));

  // The goal before it isn't this one's, and a stranger's side is empty.
  Penalty(true);
  // Without was_goal the shot counts as saved, even right after a goal. Team B has its card
  // although this message doesn't name that side.
  Open("RoundEval", {{"foul", ValueDictionary{{"team_a", ValueDictionary{{"user_uid", "stranger"}}}}}});
  Step("wait 4.6");
  EXPECT_TRUE(Says("foul.saved"));
  EXPECT_FALSE(ui.TeamA->PlayerCard->CardImage->Card());
  EXPECT_EQ(ui.TeamB->PlayerCard->CardImage->Card()->id(), CardIn(0).id());
  // One answer for three dialogs: the two before were replaced before they could send theirs.
  EXPECT_EQ(Heard(), "RoundEvalReady");
}

TEST_F(DialogsTest, ARevealEndsOnItsOwnCardWhateverCameBefore) {
  const auto& ui = *Find<RevealCardMapping>();
  const auto face = [&] { return ui.Texture->Card() ? ui.Texture->Card()->id() : 0; };
  Reveal("stadium_card", CardIn(1).id(), {2, 0, 0, 0, 2}, rival.uid);
  Step("wait 0.8");
  EXPECT_TRUE(ui.Owner->ActiveSelf());
  Reveal("scout", CardIn(2).id(), {0, 0, 3, 0, 3});  // with the same back
  // The back must still show here, 0.9 seconds into the second reveal and 1.7 after the first was
  // opened. Only one flip is heard later, so the first reveal never got to its own.
  Step("wait 0.9");
  EXPECT_EQ(face(), 0);
  Step("wait 0.9");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::CardFlipOver));
  EXPECT_EQ(face(), CardIn(2).id());
  EXPECT_TRUE(Shows("match.classic.reveal_card.scout") && Shows("+3") && ui.TypeScout->ActiveInHierarchy());
  EXPECT_FALSE(ui.Owner->ActiveSelf());

  // With -7 as the card there are no values to show, neither at the start nor at the end, yet the
  // turn must still finish with the card upright.
  Reveal("stadium_card", -7, {1, 0, 0, 0, 1});
  EXPECT_FALSE(IsSeen(*ui.CardValuesWidget) || ui.TypeScout->ActiveInHierarchy());
  Step("wait 1.8");
  EXPECT_EQ(ui.Card->LocalRotation(), Quaternion());
  EXPECT_FALSE(IsSeen(*ui.CardValuesWidget));
}

TEST_F(DialogsTest, TheCoinAndTheNoticesKeepTheirTimes) {
  Open("CoinFlip", {{"team_b_won", true}});
  Step("wait 3");
  EXPECT_THAT(Sounds(), IsEmpty());
  Step("wait 0.2");
  EXPECT_EQ(Find<CoinFlipMapping>()->WinnerLabel->Text(), Game().Users.Find(rival.uid)->label());
  EXPECT_THAT(Sounds(), ElementsAre(Effect::StartGame));

  Ask("pick_card");
  // The second request comes within a turn that is already announced, so there is one sound and
  // not two.
  Ask("pick_penalty_shooter");
  EXPECT_TRUE(Shows("match.classic.turn_indicator"));
  EXPECT_THAT(Sounds(), ElementsAre(Effect::Biiing));
  Step("wait 1");
  EXPECT_FALSE(Shows("match.classic.turn_indicator"));
  // A state between two requests ends the turn, so the next request is announced again.
  Tell("Match.Classic.State", State());
  Ask("pick_card");
  EXPECT_TRUE(Shows("match.classic.turn_indicator"));
  Store().Dispatch(Match::Actions::Game::PickCard{7});
  Step("wait 0.4");
  EXPECT_FALSE(Shows("match.classic.turn_indicator")) << "it would lie on the values";

  // The title has its full time after the second timeout too: still up after 1.5 seconds, gone
  // after 2.5.
  for (int i = 0; i < 2; ++i) {
    Tell("Match.Classic.Timeout");
    Step("wait 1.5");
  }
  EXPECT_TRUE(Shows("match.classic.timeout.title"));
  Step("wait 1");
  EXPECT_FALSE(Shows("match.classic.timeout.title"));
}

TEST_F(DialogsTest, TheOwnTurnIsHeardFromItsBeginningToTheCardOrItsLastSeconds) {
  const auto ask = [this](int seconds) {
    // The clock is told in milliseconds: ask(8) leaves 8000 of 30000.
    Ask("pick_card", {{"cd", ValueDictionary{{"total", 30000}, {"left", 1000 * seconds}}}});
  };
  ask(8);
  Step("wait 1");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::Biiing));
  Drag(Own(7), "PickZone");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::Click, Effect::CardPlaceOnHand));
  Tell("Match.Classic.State", State());
  // Together with the second before, this lasts through the final seconds in which an open turn
  // would sound its countdown.
  Step("wait 7");
  EXPECT_THAT(Sounds(), IsEmpty()) << "the turn is over";

  ask(3);
  Step("wait 3");
  EXPECT_THAT(Sounds(), ElementsAre(Effect::Biiing, Effect::CountdownAlertMain, Effect::CountdownAlertMain,
                                    Effect::CountdownAlertEnd));
}

TEST_F(DialogsTest, TheOpponentIsHeardWhenHeLaysHisCards) {
  theirs["pick"] = ValueDictionary{{"slots", std::vector{7, 9}}};
  // The same state is told twice. The opponent's cards are heard the first time only, since his
  // pick hasn't changed by the second.
  for (const Ears::Effects& heard : {Ears::Effects{Effect::CardPlaceOnHand}, {}}) {
    Tell("Match.Classic.State", State());
    Step("wait 1");
    EXPECT_EQ(Sounds(), heard);
  }
}

TEST_F(DialogsTest, ChatHasAPauseAndOnlyTheOpponentCanBeMuted) {
  const auto bubbles = [&] {
    const auto all = program->runtime.System<Scene>().FindAll<Chat::Views::BubbleMapping>();
    return std::ranges::count_if(all, [](const auto* bubble) { return IsSeen(*bubble->Widget); });
  };
  const auto receive = [&](const std::string& uid, int message) {
    Tell("Match.Classic.PublicChat.Receive", {{"user_uid", uid}, {"msg", message}});
    Step("wait 0.5");
    return bubbles();
  };
  const auto& say = *Find<Chat::Views::PublicChatSendMapping>()->SayButton;
  Do("wait 0");
  // Both ways out must close the picker without sending anything; the latter shows below, where
  // Heard gives the one chosen message alone.
  for (const char* wayOut : {"click 400 400", "key Escape"}) {
    Do("click Say", wayOut);
    EXPECT_FALSE(IsSeen(*Find<Chat::Views::MessagePickerMapping>()->Dialog)) << wayOut;
  }
  Do("click Say");
  Step("click Emoji10");
  Step("click Emoji10");  // while the picker is still going
  EXPECT_EQ(Heard(), "PublicChat.Send {msg:10}");
  // The button stays away for ten seconds: still hidden after 9.5, back after 10.
  Step("wait 9.5");
  EXPECT_FALSE(IsSeen(say));
  Step("wait 0.5");
  EXPECT_TRUE(IsSeen(say));

  // Message 12 brings no bubble, while 11 does.
  EXPECT_EQ(receive(rival.uid, 12), 0);
  EXPECT_EQ(receive(rival.uid, 11), 1);
  EXPECT_EQ(program->runtime.System<Scene>().FindAll<Chat::Views::MuteMapping>().size(), 1u);
  Do("click Mute", "wait 1");
  EXPECT_EQ(receive(rival.uid, 0), 0);
  EXPECT_EQ(receive(Uid(), 0), 1);
  // Two bubbles: the player's own from just before is still up, and the opponent, no longer muted,
  // has his again.
  Do("click Mute");
  EXPECT_EQ(receive(rival.uid, 0), 2);
}

}  // namespace
