/*
 * Plays whole cups through the screens: from the lobby into a cup, through its matches, and out
 * again by winning, losing, surrendering or a lost connection. The tests tap buttons, let time
 * pass until a place or text appears, and decide matches directly. They compare what the player
 * sees with what the server holds, such as coins and whether he is free. Interventions disturb the
 * next answer to a command and so must be set before the tap that sends it; some messages are
 * pushed straight to the player.
 */
#include "backend/commands/Lineups.h"
#include "backend/commands/lobbies/PreMatch.h"
#include "core/tracking/Signals.h"
#include "engine/ui/Pointer.h"
#include "shop/packopening/PackOpeningView.h"
#include "tests/game/Census.h"
#include "tests/tournament/CupsTest.h"
#include "tournament/cups/controllers/CupsLobbyController.h"
#include "tournament/cups/views/CupResults.h"

using namespace Tournament::Views::Cup;
using Tracking::Models::TournamentPayload;
using Stage = Tracking::Models::TournamentTrackingState;
using Backend::Intervention;
using Backend::Player;

namespace {

class CupJourney : public CupsTest {
 protected:
  // Eight players make three rounds, 8 to 4 to 2 to 1. The bracket has 8 + 4 + 2 + 1 = 15 slots,
  // so slot 14 is that of the winner. A fatal failure inside `Play` ends just that call, hence the
  // check in the loop.
  void WinThreeMatches() {
    for (int round = 0; round < 3 && !HasFatalFailure(); ++round) Play(2, 1);
    EXPECT_EQ(Cup().States.Current(), Cup().States.CupFinished);
    EXPECT_EQ(NameIn(14), Me().Name());
  }
  // Who stands there in the bracket, as it is drawn.
  std::string NameIn(int slot) {
    // A hidden widget counts as empty, whatever user it may still hold.
    const auto& ui = *Find<CupTreeMapping>()->Slots[slot];
    return ui.Widget->GetObject().ActiveSelf() ? ui.UserItem->OverlayHolder->User->label() : "";
  }
  void LoseConnection() {
    Server().realtime.DropAll();
    Reconnect();
  }
  // Also used on its own, where a cut answer has already broken the connection.
  void Reconnect() {
    ASSERT_TRUE(Await([&] { return Shows("sf_error.error_type.connectionLost"); }, 5));
    Pass(1);
    Do("click Ok");
  }
  Lifetime lifetime;
};

}  // namespace

TEST_F(CupJourney, AWonCupPaysAndOpensTheMasters) {
  std::vector<std::pair<Stage, std::optional<bool>>> tracked;
  Get<Tracking::Signals::EventSignals>()->TournamentStateEvent.AddListener(
      lifetime, [&](const TournamentPayload& payload) { tracked.emplace_back(payload.State, payload.Win); });
  EnterLobby("Masters");
  EXPECT_TRUE(Shows(Me().Text("cups.for_winners")));
  for (const char* target : {"Ok", "CloseCups", "CloseClassic"}) Tap(target);

  Join();
  EXPECT_TRUE(Shows("cup.state.wait.type.start"));
  EXPECT_EQ(NameIn(14), "");
  WinThreeMatches();
  // Whether he has won is unset when he joins and true at the end. States between the first and
  // the last are left open.
  EXPECT_EQ(tracked.front(), std::pair(Stage::Join, std::optional<bool>()));
  EXPECT_EQ(tracked.back(), std::pair(Stage::Ended, std::optional(true)));
  // 1,200 in sum, as a lower bound, so that other income doesn't break the test.
  EXPECT_GE(Me().Coins(), 300 + 3 * 100 + 600);
  Pass(2);
  EXPECT_FALSE(Find<PackOpening::Views::PackOpeningView>()) << "first he sees that he has won";
  Pass(3);
  Do("wait 3", "click Continue");
  Tap("LeaveCup");
  ASSERT_EQ(Place(), Home);
  EnterLobby("Masters");
  EXPECT_TRUE(Shows("Masters Cup"));
}

TEST_F(CupJourney, ACupWithEightRandomPlayersIsWon) {
  // Taken before he joins, so that cards from the cup can't count as his own.
  const auto own = Me().Cards();
  Join("8random");
  ASSERT_TRUE(Await([&] { return Place() == Pitch && IsPlaying(); }));
  Pass(1);
  int lent = 0;
  // Empty slots are passed over; a card counts as lent if its id isn't among those he had before.
  for (int slot = 0; slot < 16; ++slot)
    if (const auto card = Mine().Slots[slot].Card) lent += !own.contains(card->Card->id());
  EXPECT_EQ(lent, 8);
  WinThreeMatches();
}

TEST_F(CupJourney, NobodyJoinsACupThatHasJustMovedUnderThePointer) {
  EnterLobbyBefore("unlimited", 10);
  const auto& cups = *Get<Tournament::Controllers::ICupsLobbyController>()->Cups;
  const auto first = [&] { return cups[0]->uid(); };
  // A copy of the uid, to be compared with whatever cup comes first later.
  const std::string aim = first();
  // The point is fixed before the list moves. Tapping the button by name would look it up again
  // and miss the case: a finger already on its way to a cup that is then replaced.
  const Vector2 place = Journey::CentreOf(*Scene::Current().Find("Join"));
  const auto press = [&] {
    auto& pointer = program->runtime.System<Pointer>();
    pointer.Press(place);
    pointer.Release(place);
    Pass(2);
  };
  ASSERT_TRUE(Await([&] { return first() != aim; }, 20));
  // The first press comes right after the change and must do nothing. The second, on the same
  // point after a pause, joins the cup that is there now.
  press();
  EXPECT_EQ(Place(), Lobby);
  press();
  EXPECT_EQ(Place(), InCup);
}

TEST_F(CupJourney, ACupWithAPickedLineupIsWon) {
  Join("pick_from_random");
  AwaitPlace(Editor);
  Tap("Save");
  AwaitOpponent();
  WinThreeMatches();
}

TEST_F(CupJourney, TheEditorComesAgainAfterALostConnectionAndRunsOut) {
  Join("pick_from_random");
  AwaitPlace(Editor);
  LoseConnection();
  AwaitPlace(Editor);
  // Nobody taps "Save" here; the editor has to end by itself when its time is up, and the cup goes
  // on.
  AwaitPlace(InCup);
  AwaitOpponent();
}

TEST_F(CupJourney, WhoLosesAtOnceWatchesToTheEnd) {
  Join();
  Play(0, 2);
  EXPECT_TRUE(Shows("Knocked out in round 1"));
  // The title of his own defeat goes, while the others play on to the end of the cup.
  ASSERT_TRUE(Await([&] { return Shows("cup.state.leave") && !Shows("cup.state.dropped_out.title"); }));
  Pass(1);
  EXPECT_EQ(NameIn(14), Cup().States.CupFinished->Model.firsts()[0]->label());
  // Eight players need 4 + 2 + 1 matches.
  EXPECT_EQ(Cup().CupMatches->Count(), 7);
  EXPECT_EQ(Find<CupMatchesMapping>()->ItemWrapper->ActiveRange().Minimum, 0) << "the final is in sight";
  Tap("Back");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Me().Coins(), 300 + 25);
}

TEST_F(CupJourney, LeavingIsFreeBeforeTheStartAndASurrenderAfterIt) {
  int reported = 0;
  Get<Tracking::Signals::EventSignals>()->TournamentSurrenderEventSignal.AddListener(lifetime,
                                                                                     [&] { ++reported; });
  Join();
  Tap("Back");
  EXPECT_EQ(Place(), Lobby);
  // Before the start the way back asks nothing, and the server lets him go at once.
  EXPECT_TRUE(Me().IsFree());

  Tap("Join");
  AwaitOpponent();
  Tap("Back");
  Tap("No");
  EXPECT_EQ(Place(), InCup);
  // Holds the answer, to show that he stays in the cup with input blocked until the server has
  // agreed.
  Server().interventions.Next("Cup.Surrender", {.delay = Intervention::UntilReleased});
  Tap("Back");
  Tap("Yes");
  EXPECT_EQ(Place(), InCup);
  // Not the same as `Me().IsFree()`: this one is also expected to be true on the pitch, in the
  // test of the question that goes.
  EXPECT_FALSE(IsFree());
  Server().interventions.Release("Cup.Surrender");
  AwaitPlace(Lobby);
  EXPECT_TRUE(Me().IsFree());
  // Neither leaving before the start nor answering "No" may be reported as a surrender.
  EXPECT_EQ(reported, 1);
}

TEST_F(CupJourney, ARefusedSurrenderKeepsThePlayerInTheCup) {
  Join();
  AwaitOpponent();
  Server().interventions.Next("Cup.Surrender", {.error = "Not now"});
  Tap("Back");
  Tap("Yes");
  EXPECT_TRUE(Shows("Not now"));
  Tap("Ok");
  EXPECT_EQ(Place(), InCup);
}

TEST_F(CupJourney, TheSurrenderQuestionGoesWhenTheMatchBegins) {
  // Any surrender that reaches the server fails the test: the question must go away without
  // counting as a "Yes".
  Server().On("Cup.Surrender", [](Backend::Call&) { ADD_FAILURE(); });
  Join();
  AwaitOpponent();
  Tap("Back");
  EXPECT_TRUE(Shows("cup.surrender.confirm"));
  AwaitPlace(Pitch);
  Pass(1);
  EXPECT_FALSE(Shows("cup.surrender.confirm"));
  EXPECT_TRUE(IsFree());
}

TEST_F(CupJourney, ARestrictionThatIsNotMetTakesThePlaceOfTheButton) {
  // His cards have to add up to more than the 3,000 that this cup admits.
  GiveStrongLineup(Me());
  const Fixture cup = EnterLobbyBefore("underdogs");
  EXPECT_TRUE(Shows("Card sum up to 3,000"));
  // The text is worked out by the server's own rule for this player and cup, so the test needn't
  // repeat the numbers.
  EXPECT_TRUE(Shows(Backend::Fulfillment(Me(), cup.Kind().restriction).At("violation").As<std::string>()));
  Tap("Join");
  EXPECT_TRUE(Shows("Scouts Cup") && !Shows("Underdogs Cup")) << "the first button is that of the next cup";
}

TEST_F(CupJourney, TwoPeopleMeet) {
  const Fixture cup = Join();
  Person& bob = NewPerson();
  // `Join` returns the error, so an empty text means that he is in.
  ASSERT_EQ(bob.Join(cup.Uid()), "");
  Pass(1);
  EXPECT_TRUE(Shows(bob.player.Name()));
  auto& matches = Server().Feature<Backend::Matches>();
  // Goes on until the cup's ranks are written. The second condition keeps a failed step from
  // looping without end.
  while (Server().database.Number("SELECT count(*) FROM cup_ranks") == 0 && !HasFatalFailure()) {
    Decide(2, 0);
    // Bob has no match left to decide if he was the opponent just now or is out already. Otherwise
    // the round waits for him, and he wins on the server alone.
    if (!matches.Of(bob.player)) continue;
    AwaitPlace(InCup);
    // The phase counts from 0 and the text from 1, so phase 1 shows "round 2".
    EXPECT_TRUE(Shows("Waiting for round " + std::to_string(Cup().CupStats->current_phase() + 1)));
    Backend::DecideMatch(bob.player, 1, 0);
  }
  AwaitPlace(InCup);
  Pass(5);
  // Holds for either outcome: the server has him in the cup exactly if the winner's slot doesn't
  // bear his name.
  EXPECT_EQ(Me().Where() == Backend::Whereabouts::Cup, NameIn(14) != Me().Name());
}

TEST_F(CupJourney, ARefusedRoomLeadsBack) {
  // The same refusal leads to different places: home when the lobby can't be entered, and back to
  // the lobby when the cup can't.
  Server().interventions.Next("room", {.error = "closed"});
  EnterLobbyBefore("unlimited");
  EXPECT_TRUE(Shows("lobby.error.join_lobby"));
  Tap("Ok");
  EXPECT_EQ(Place(), Home);

  EnterLobby();
  Server().interventions.Next("room", {.error = "closed"});
  Tap("Join");
  EXPECT_TRUE(Shows("cup.join_error"));
  Tap("Ok");
  EXPECT_EQ(Place(), Lobby);
  EXPECT_TRUE(Me().IsFree());
}

TEST_F(CupJourney, ALostConnectionCostsOnlyACupThatHasNotBegun) {
  // Still waiting for the start, so the lost connection takes him out of the cup and leaves him
  // free for another.
  Join();
  LoseConnection();
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Me().IsFree());
  Tap("OK");

  Join();
  AwaitPlace(Pitch);
  // Lost once during a match and once after it. Both times he must come back into the running cup,
  // with its figures such as the eight players restored.
  LoseConnection();
  Play(1, 0);
  LoseConnection();
  EXPECT_EQ(Place(), InCup);
  EXPECT_EQ(Cup().CupStats->num_players_started(), 8);

  // The surrender has arrived, and its answer doesn't.
  Server().interventions.Next("Cup.Surrender", {.cut = true});
  Tap("Back");
  Tap("Yes");
  // The cut has ended the connection already, so there is nothing more to drop. The surrender
  // counts all the same, and he isn't led back into the cup.
  Reconnect();
  EXPECT_EQ(Place(), Home);
}

TEST_F(CupJourney, ACupThatCannotBeShownDoesNotHoldUpTheStart) {
  Join();
  AwaitOpponent();
  Server().interventions.Next("Cup.Continue", {.change = [](ValueDictionary& message) {
                                // Replaces the whole cup by one of a type the program can't show.
                                // Coming back must then end at home with a message instead of
                                // waiting for a cup screen.
                                message["cup"] =
                                    ValueDictionary{{"config", ValueDictionary{{"cup_type", "2vs2"}}}};
                              }});
  LoseConnection();
  EXPECT_TRUE(Shows("cup.cup_type_not_available"));
  EXPECT_EQ(Place(), Home);
}

// What this server never sends.
TEST_F(CupJourney, TheScreenFollowsOddMessages) {
  const Fixture cup = Join();
  // Takes the message as a copy, to add the scope that ties it to this cup, and gives the screen
  // time to show it.
  const auto push = [&](const char* command, ValueDictionary message) {
    message["scope"] = "cup_" + cup.Uid();
    Me().Push(command, message);
    Pass(0.75);
  };
  const auto side = [](const char* name, int slot = 0) {
    return Value(ValueDictionary{
        {"slot", slot}, {"users", ValueList{Value(ValueDictionary{{"uid", name}, {"label", name}})}}});
  };
  // Slots -1 and 15 lie just outside the bracket's 0 to 14. They must be ignored without costing
  // Ada her place in slot 3.
  push("Cup.Tree", {{"tree", ValueList{side("Ada", 3), side("Low", -1), side("High", 15)}}});
  for (int slot = 0; slot < 15; ++slot) EXPECT_EQ(NameIn(slot), slot == 3 ? "Ada" : "");

  const auto match = [&](ValueList teams) {
    // The uid stays "m", so each message changes the same match. Of three teams the third is
    // dropped, and with one team the second name must vanish.
    push("Cup.Matches", {{"init", ValueList{Value(ValueDictionary{{"uid", "m"}, {"teams", teams}})}}});
  };
  match({side("Bo"), side("Cy"), side("Di")});
  EXPECT_TRUE(Shows("Cy") && !Shows("Di"));
  match({side("Bo")});
  EXPECT_TRUE(Shows("Bo") && !Shows("Cy"));

  push("Cup.State",
       {{"dropped_out", ValueDictionary{{"phase", 2}}}, {"wait", ValueDictionary{{"type", "start"}}}});
  // Has no phase of its own: the 2 of the message before it still holds. After another state has
  // come between, that phase is forgotten, and the same message below gives round 0.
  push("Cup.State", {{"dropped_out", ValueDictionary{{"type", "lost"}}}});
  EXPECT_TRUE(Shows("Knocked out in round 2") && !Shows("cup.state.wait.type.start"));
  push("Cup.State", {{"wait_for_match", ValueDictionary{{"millis_left", 9000}}}});
  Tap("Back");
  EXPECT_EQ(Place(), InCup);
  push("Cup.State", {{"dropped_out", ValueDictionary{{"type", "lost"}}}});
  EXPECT_TRUE(Shows("Knocked out in round 0"));
}

TEST_F(CupJourney, ACrestOrANameThatHasChangedIsShown) {
  const Fixture cup = Join();
  // First only the crest changes and then only the name, while uid and slot stay. A slot that
  // compared nothing but the uid would keep the old picture or label.
  for (const auto& [name, crest] : {std::pair{"Ada", "old"}, {"Ada", "new"}, {"Ida", "new"}}) {
    const ValueDictionary option{{"uid", crest}}, layer{{"uid", "icon"}, {"option", option}};
    const ValueDictionary emblem{{"layers", ValueList{Value(layer)}}};
    const ValueDictionary ada{{"uid", "ada"}, {"label", name}, {"emblem", emblem}};
    const Value side = ValueDictionary{{"slot", 3}, {"users", ValueList{Value(ada)}}};
    Me().Push("Cup.Tree", {{"scope", "cup_" + cup.Uid()}, {"tree", ValueList{side}}});
    Pass(0.5);
    const auto& shown = Find<CupTreeMapping>()->Slots[3]->UserItem->OverlayHolder->User;
    EXPECT_EQ(shown->emblem()->GetOptionForLayer("icon")->uid(), crest);
    EXPECT_EQ(NameIn(3), name);
  }
}

TEST_F(CupJourney, AChallengeWithRandomPlayersHasTheSameLineupStep) {
  const Player friendOfHis = Server().players.ComputerByLot(Backend::Strength::Rookie);
  const auto match = Backend::OpenPreMatch({.players = {Me(), friendOfHis}, .gameType = "pick_from_random"});
  Get<Qel::Sections::ISwitcher>()->To("PreMatch", Make<Core::Models::MatchInfo>(match));
  Pass(2);
  Tap("BeReady");
  AwaitPlace(Editor);
  // Unlike the cup's editor, which runs out, this one must still be open after the long wait, or
  // "Save" couldn't be tapped.
  Pass(40);
  Tap("Save");
  AwaitPlace("Dashboard, PreMatch");
  Tap("BeReady");  // which says "I'm not ready" by now
  AwaitPlace(Editor);
  Tap("Save");
  ASSERT_TRUE(Await([&] { return Place() == Pitch && IsPlaying(); }, 20));
  Pass(1);
  // At least one card on the pitch is one he has no copy of, so the lineup did get random players.
  EXPECT_TRUE(std::ranges::any_of(
      Mine().Slots, [&](const auto& slot) { return slot.Card && !Me().Copies(slot.Card->Card->id()); }));
}

TEST_F(CupJourney, TenRoundsOfCupLevelAndEventLeaveNothingBehind) {
  std::vector<std::string> rooms;
  // Ends a match in a draw after the given taps and leaves its result screen.
  const auto drawAfter = [&](std::initializer_list<const char*> way) {
    for (const char* target : way) Tap(target);
    Decide(1, 1);
    Tap("Continue");
  };
  ExpectNothingLeftBehind(10, [&] {
    rooms.push_back(Join().Uid());
    Decide(0, 1);
    Tap("Continue");
    Tap("LeaveCup");
    drawAfter({"Classic", "Saga", "Level1", "StartLevel"});
    // Rounds up to the next multiple of 600, in whole numbers: 1,250 becomes (2 + 1) * 600 =
    // 1,800.
    SetClock((Server().timers.Now() / 600 + 1) * 600);  // the next offer has just opened
    Tap("Back");
    drawAfter({"Classic", "BigMatch", "Participate"});
    ASSERT_EQ(Place(), Home);
  });
  // He has left the cups after his defeat, but the others still play them to the end, so the
  // server needs time before none is left.
  EXPECT_TRUE(Await([&] { return Server().Feature<Backend::Cups>().Count() == 0; }, 200));
  EXPECT_EQ(Server().Feature<Backend::Matches>().Count(), 0);
  Person& bob = NewPerson();
  // An old room must be refused just like one that never existed. Comparing the two answers avoids
  // fixing the text of the error.
  for (const std::string& room : rooms) EXPECT_EQ(bob.Join(room), bob.Join("nowhere"));
}
