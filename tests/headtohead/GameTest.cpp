/*
 * Plays head-to-head matches in the client against the local server, by pointer, by keys and by
 * what the other player sends. Many tests open a match with a person who does only what he is
 * told, await a phase, act, and compare the client's store, the screen and what the other has
 * heard. A wait for a phase is met at once while that phase lasts, so a test that wants the next
 * round awaits another phase in between. The others cover computer opponents, lost connections and
 * matches that can't begin.
 */
#include "engine/ui/KeyboardFocus.h"
#include "engine/ui/RawImage.h"
#include "match/chat/views/ChatViews.h"
#include "tests/game/Census.h"
#include "tests/headtohead/HeadToHeadTest.h"

TEST_F(HeadToHeadTest, AGuestPlaysTheComputerAndIsHomeAgain) {
  Do("click Head-to-head", "click TrainHeadToHead");
  // Set right before the challenge, so that the match is the same each time. The checks after the
  // loop depend on this seed.
  Server().random = Random(50);
  Do("click Challenge");
  std::array<int, 2> goals{};
  int fallbacks = 0, draws = 0;
  for (int round = 1; round <= 7; ++round) {
    Await(Phase::PlayCard);
    EXPECT_EQ(State().CurrentRound, round);
    // The hand holds five cards through round 4 and then shrinks: 9 - 5 = 4 in round 5, 3 in round
    // 6, 2 in round 7.
    EXPECT_EQ(State().Me.Cards.Count(), std::min(5, 9 - round));
    Drag(0);
    Await(Phase::RevealCards);
    Step("wait 1");
    const auto* reveal = State().GetRevealFor(State().Me);
    EXPECT_TRUE(Shows(std::to_string(reveal->card_values().ForType(State().Me.CardValueType))));
    EXPECT_EQ(Shows("head_to_head.match.fallback"), reveal->fallback_used());
    // An outcome may be empty, and then it equals neither true nor false, so this line and the
    // next both expect no text.
    EXPECT_EQ(Shows("head_to_head.match.won"), reveal->won() == true);
    EXPECT_EQ(Shows("head_to_head.match.lost"), reveal->won() == false);
    EXPECT_EQ(Shows("head_to_head.match.draw"), reveal->draw());
    // A win counts at index !true = 0, for the guest, and a loss at index 1, for the opponent.
    if (reveal->won()) ++goals[!*reveal->won()];
    fallbacks += reveal->fallback_used();
    draws += reveal->draw();
  }
  EXPECT_EQ((std::array{State().Me.Goals, State().Opponent.Goals}), goals);
  EXPECT_THAT(goals, testing::Each(testing::Gt(0))) << "the seed no longer gives both a goal";
  // More fallbacks than draws means that at least one round went to the totals without being a
  // draw.
  EXPECT_TRUE(draws > 0 && fallbacks > draws) << "the seed no longer gives a draw and a goal by the totals";
  Await([&] { return Place() == Result; });
  Do("wait 4");
  Do("click Continue");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Me().IsFree());
}

// The attempts fail for different reasons: the wrong phase, too low, back over the hand, a press
// cut off. The field has to stay empty through all of them, so that the last one can play its
// card.
TEST_F(HeadToHeadTest, OnlyACardLetGoHighEnoughInThePlayPhaseIsPlayed) {
  Do("click Head-to-head", "click PlayHeadToHead", "wait 8", "click Confirm");
  Await(Phase::RevealCardValueType);
  Drag(0);
  EXPECT_FALSE(State().Me.Field);
  Await(Phase::PlayCard);
  Drag(0, 0.19f);
  EXPECT_FALSE(State().Me.Field);
  EXPECT_FALSE(State().Me.Touched());

  const Vector2 start = HandCard(0);
  Step("press " + PointOf(start));
  Step("move " + PointOf({start.x + Height() * 0.2f, Height() * 0.19f}));
  EXPECT_TRUE(State().Me.FollowingCard) << "drawn quickly and aslant";
  Step("release", "wait 0.2");

  Lift(0, 0.6f);
  // 0.21 is higher than the 0.19 that fell short before, but the pointer is over the neighbouring
  // card: height alone doesn't decide.
  Step("move " + PointOf({HandCard(1).x, Height() * 0.21f}));
  Step("release", "wait 0.2");
  EXPECT_FALSE(State().Me.Field) << "put back into the hand, which reaches higher";

  Lift(0, 0.6f);
  Runtime::Current().SetPaused(true);
  Step("release", "wait 0.2");
  Runtime::Current().SetPaused(false);
  EXPECT_FALSE(State().Me.Field) << "the window was hidden, which ends a press, too";

  // Carried across a neighbour, and held while the other plays.
  const auto card = State().Me.Cards.First();
  Lift(0, 0.19f);
  // The pointer crosses the third card before it rises, and the first must stay the one that is
  // held. The iuid tells at the end.
  Step("move " + PointOf(HandCard(2)));
  Step("move " + PointOf(HandCard(2) + Vector2{0, Height() * 0.3f}));
  Await([&] { return State().Opponent.Touched() != nullptr; });
  Await([&] { return State().Opponent.Field != nullptr; });
  EXPECT_TRUE(State().Opponent.Field->IsFaceDown());
  Do("release");
  EXPECT_EQ(State().Me.Field->iuid(), card->iuid());
  EXPECT_FALSE(State().Opponent.Field->IsFaceDown());
}

// Return lifts the selected card, Left puts it back, Up and Return play it. All along, the focus
// has to rest on something that is there, or the next key would have nowhere to start.
TEST_F(HeadToHeadTest, KeysAloneLiftAndPlayACard) {
  Meet();
  Await(Phase::PlayCard);
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  Step("key Up", "key Right");
  ASSERT_TRUE(focus.Selected());
  EXPECT_EQ(focus.Selected()->name, "HandCard");
  focus.GoTo(*Scene::Current().Find("Say"));
  Step("key Return", "wait 1", "key Return", "wait 1");
  EXPECT_EQ(focus.Selected()->name, "HandCard") << "an emoji leads back to the cards";
  Do("key Return");
  EXPECT_TRUE(State().Me.FocusedCard);
  Do("key Left");
  EXPECT_FALSE(State().Me.Touched());
  Do("key Return");
  const auto card = State().Me.FocusedCard;
  ASSERT_TRUE(card);
  EXPECT_FALSE(State().Me.Field);
  Do("key Up", "key Return");
  ASSERT_TRUE(State().Me.Field);
  EXPECT_EQ(State().Me.Field->iuid(), card->iuid());
  EXPECT_TRUE(focus.Selected() && focus.Selected()->ActiveInHierarchy()) << "the next card has the focus";
  Await(Phase::PlayCard);
  Step("wait 1", "key Return");
  EXPECT_TRUE(State().Me.FocusedCard) << "and has it when the round opens, whatever had it meanwhile";

  // The time runs out, and another card is played.
  const Object* const lifted = focus.Selected();
  // Needed because the PlayCard phase of the present round still holds and would meet the next
  // wait at once.
  Await(Phase::Wait);
  Await(Phase::PlayCard);
  Step("wait 1", "key Up");
  EXPECT_NE(focus.Selected(), lifted) << "it lies in the hand again, and so doesn't keep the key";
}

// The dialog is opened a phase early, so that PlayCard begins while it is open. A card would
// otherwise take the focus then, and Return would no longer answer the dialog.
TEST_F(HeadToHeadTest, ByKeysARoundLeavesTheFocusInTheDialogThatIsOpen) {
  Meet();
  Await(Phase::RevealCardValueType);
  KeyboardFocus& focus = program->runtime.System<KeyboardFocus>();
  focus.GoTo(*Scene::Current().Find("Surrender"));
  Step("key Return", "wait 0.1", "key Right");
  ASSERT_EQ(focus.Selected()->name, "Yes");
  Await(Phase::PlayCard);
  Step("wait 0.1");
  EXPECT_EQ(focus.Selected()->name, "Yes");
  Step("key Escape", "wait 1");
  EXPECT_EQ(focus.Selected()->name, "HandCard");
}

// Bob never plays, so he misses round 1 already, while the guest misses only from round 2 on. In
// round 3 bob has three misses and the guest two, and so bob loses.
TEST_F(HeadToHeadTest, TheOtherSeesGesturesButNoCardAndThreeTimeoutsLose) {
  Person& bob = Meet();
  Await(Phase::PlayCard);
  bob.Heard();
  Drag(0);
  EXPECT_EQ(bob.Await("HeadToHead.Game.InteractWithHand").Get("interaction"), Value("hover"));
  const auto mine = bob.Await("HeadToHead.Game.Gamer");
  EXPECT_TRUE(mine.Has("field"));
  EXPECT_THAT(ToText(mine), testing::Not(testing::HasSubstr("card_id")));

  // A second wait for RevealCards alone would be met by the reveal of round 1. The next one
  // belongs to round 2, where the guest has let his time run out.
  Await(Phase::RevealCards);
  Await(Phase::PlayCard);
  Await(Phase::RevealCards);
  Step("wait 0.5");
  EXPECT_TRUE(Shows(Me().Text("match.weakest_played")));
  Await([&] { return Place() == Result; });
  EXPECT_EQ(bob.Await("Match.GameFinished").Get("self_lost"), Value(true));
}

TEST_F(HeadToHeadTest, AnOwnGestureThatTheServerReportsPlaysNoCard) {
  Meet();
  Await(Phase::PlayCard);
  Drag(0);
  Await(Phase::RevealCards);
  Await(Phase::PlayCard);
  // Sent in a new round, when the guest's field is empty, so a card found there afterwards could
  // come only from this message.
  Me().Push("HeadToHead.Game.InteractWithHand", {{"scope", scope},
                                                 {"gamer", State().Me.Iuid},
                                                 {"card_iuid", State().Me.Cards.First()->iuid()},
                                                 {"interaction", "follow"}});
  Step("wait 0.2");
  EXPECT_FALSE(State().Me.Field);
}

TEST_F(HeadToHeadTest, ADrawnRoundShowsTheTotalsAndNoGoal) {
  Meet();
  Await(Phase::PlayCard);
  ValueList reveals;
  // The totals differ although the round is called a draw. So each can be found on the screen by
  // itself, and the client has to follow the flag instead of comparing them. No entry says who
  // won.
  for (const auto& [gamer, total] : {std::pair(State().Me.Iuid, 301), {State().Opponent.Iuid, 302}})
    reveals.Add(ValueDictionary{{"gamer", gamer},
                                {"card_values", std::vector{0, 0, 0, 0, total}},
                                {"fallback_used", true},
                                {"draw", true}});
  Me().Push("HeadToHead.Game.Phase",
            {{"scope", scope}, {"reveal_cards", ValueDictionary{{"reveals", reveals}}}});
  Step("wait 1");
  EXPECT_TRUE(Shows("301") && Shows("302") && Shows("head_to_head.match.draw"));
  EXPECT_FALSE(Shows("head_to_head.match.lost"));
}

TEST_F(HeadToHeadTest, RendersDuringTheFlipLeaveItRunning) {
  Meet();
  Await(Phase::PlayCard);
  Drag(0);
  Await([&] { return State().Opponent.Field && !State().Opponent.Field->IsFaceDown(); });
  Step("wait 0.1");
  // A turning card is squeezed in width, so its horizontal scale is below 1.
  const auto isTurning = [&] {
    return std::ranges::any_of(program->runtime.System<Scene>().FindAll<RawImage>(), [](RawImage* image) {
      return image->GetObject().name == "Played" && image->GetTransform().LocalScale().x < 1;
    });
  };
  // Changes the store in the middle of the flip. Views that set the scale anew at each render
  // would end the turn here.
  Game().Store.Dispatch(HeadToHead::Game::Stores::Actions::CardReturn{});
  EXPECT_TRUE(isTurning());
  Step("wait 0.5");
  EXPECT_FALSE(isTurning());
}

TEST_F(HeadToHeadTest, ChatMuteAndSurrender) {
  Person& bob = Meet();
  Await(Phase::PlayCard);
  const auto bubbles = [&] {
    return std::ranges::count_if(program->runtime.System<Scene>().FindAll<Chat::Views::BubbleView>(),
                                 [](auto* bubble) { return bubble->template GetInChildren<CanvasGroup>(); });
  };
  Tell(bob, "PublicChat.Send", {{"msg", 2}});
  EXPECT_EQ(bubbles(), 1);
  Do("click Say");
  // Bob hears his own messages, too. Without this the wait below could find his message 2 instead
  // of the guest's 5.
  bob.Heard();
  Find<Chat::Views::MessagePickerView>()->MessageSignal.Dispatch(5);
  EXPECT_EQ(bob.Await("HeadToHead.Game.PublicChat.Receive").Get("msg"), Value(5));
  Do("wait 1", "click Mute", "wait 6");
  Tell(bob, "PublicChat.Send", {{"msg", 3}});
  // Bob has got his message back, so it did pass through the server, and the missing bubble is the
  // effect of the mute.
  EXPECT_TRUE(bob.Take("HeadToHead.Game.PublicChat.Receive"));
  EXPECT_EQ(bubbles(), 0);

  Do("click Surrender", "click No");
  EXPECT_EQ(Place(), Table);
  Do("click Surrender", "click Yes");
  EXPECT_EQ(Place(), Result);
  EXPECT_EQ(bob.Await("Match.GameFinished").Get("self_won"), Value(true));
}

TEST_F(HeadToHeadTest, WheneverTheOtherGivesUpTheResultComesAndInputIsFree) {
  // The match ends before bob is ready, while the table is being set up, and in the play phase
  // with the surrender dialog open.
  const std::function<void()> moments[] = {[] {},
                                           [&] {
                                             Await([&] {
                                               return Place() == Table &&
                                                      Game().Controller.States.Current() ==
                                                          Game().Controller.States.Initialize;
                                             });
                                           },
                                           [&] {
                                             Await(Phase::PlayCard);
                                             Do("click Surrender");
                                           }};
  for (const auto& moment : moments) {
    Person& bob = NewPerson();
    Open(bob.player);
    // The loop variable is a reference, so its address tells the first entry from the others.
    // There bob stays unready.
    if (&moment != moments) Tell(bob, "Ready");
    moment();
    Backend::DecideMatch(bob.player, 0, 1);
    Do("wait 4");
    EXPECT_FALSE(Shows("head_to_head.match.surrender.label"));
    EXPECT_EQ(Place(), Result);
    Do("click Continue");
    EXPECT_EQ(Place(), Home);
  }
}

TEST_F(HeadToHeadTest, ARequestThatIsOpenAtTheEndBlocksNothing) {
  Person& bob = Meet();
  Await(Phase::PlayCard);
  // This handler gives no answer, so the request for the played card is still open when bob
  // surrenders.
  Server().On("HeadToHead.Game.PlayCard", [](Backend::Call&) {});
  Drag(0);
  Tell(bob, "Surrender");
  Do("wait 1");
  EXPECT_EQ(Place(), Result);
}

TEST_F(HeadToHeadTest, ARequestThatIsNeverAnsweredBlocksInputForAWhileOnly) {
  Meet();
  Await(Phase::PlayCard);
  Server().On("HeadToHead.Game.PlayCard", [](Backend::Call&) {});
  Drag(0);
  EXPECT_TRUE(Find<Qel::Suspending::BlockPopupView>());
  Do("wait 0");
}

TEST_F(HeadToHeadTest, AGameWithoutPlayersDoesNotBegin) {
  Me().Push("Match.GameStart",
            {{"match", ValueDictionary{{"uid", "none"}}}, {"head_to_head", ValueDictionary()}});
  Do("wait 4");
  EXPECT_EQ(Place(), Home);
}

TEST_F(HeadToHeadTest, AfterALostConnectionTheGameGoesOnWhereItStands) {
  const auto cutAt = [&](const std::string& message) {
    // Tied to the guest's uid, so that bob's connection isn't the one to be cut.
    Server().interventions.Next("HeadToHead.Game." + message, {.cut = true, .player = Uid()});
  };
  const auto comeBack = [&] {
    Await([&] { return Shows("gen.ok"); });
    Do("wait 0", "click Ok");
  };
  cutAt("Initialized");
  Meet();
  comeBack();
  for (const Phase phase : {Phase::RevealCardValueType, Phase::PlayCard, Phase::RevealCards}) {
    Await(phase);
    cutAt("Table");
    // The push only sets off the cut, at a moment that the test chooses: once in each of the three
    // phases.
    Me().Push("HeadToHead.Game.Table", {{"scope", scope}});
    comeBack();
  }
  Await(Phase::PlayCard);
  EXPECT_EQ(State().CurrentRound, 2);
  Step("wait 0.6");
  Drag(0);
  // Round 2 begins with five cards, so one play leaves four. A hand lost or dealt twice on the way
  // back would give another number.
  EXPECT_EQ(State().Me.Cards.Count(), 4);
}

TEST_F(HeadToHeadTest, ARefusedRoomLeadsHome) {
  Server().interventions.Next("room", {.error = "No"});
  Open(Server().players.ComputerByLot(Backend::Strength::Rookie));
  Do("wait 2", "click Ok");
  EXPECT_EQ(Place(), Home);
}

TEST_F(HeadToHeadTest, GamesLeaveNothingBehind) {
  ExpectNothingLeftBehind(10, [this] {
    Do("click Head-to-head", "click PlayHeadToHead", "wait 8", "click Confirm");
    Await(Phase::PlayCard);
    Drag(0);
    Do("click Surrender", "click Yes", "wait 4", "click Continue");
    EXPECT_EQ(Server().Feature<Backend::Matches>().Count(), 0);
  });
}
