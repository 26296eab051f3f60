/*
 * Plays whole Classic matches through the user interface, first against computer players and then
 * against a second person. The matches are mostly started on the server directly; the tests then
 * click, drag and wait in the client and read its stores to see what came of it. Against a person
 * the other side is scripted: ann answers from inside her message callback, so the match goes on
 * while the test's own loop plays for the user. Lineups and seed are fixed there, which lets both
 * sides reckon with the same card values.
 */
#include <set>

#include "backend/rules/Classic.h"
#include "backend/rules/Restriction.h"
#include "match/views/classic/hud/Teams.h"
#include "match/views/matchfinished/MatchFinished.h"
#include "tests/game/Census.h"
#include "tests/match/PlayedMatchTest.h"

namespace {

namespace Rules = Backend::Rules;
using Backend::Strength;

class ComputerMatchTest : public PlayedMatchTest {
 protected:
  // Skips the menus, which the first test walks through. A caller who passes a setup of his own
  // replaces the default as a whole and has to give the seed again. The result is the match's uid,
  // good for joining it.
  std::string Open(Strength strength, const Backend::ClassicSetup& setup = {.seed = 4}) {
    return Backend::StartClassicMatch({.players = {Me(), Server().players.ComputerByLot(strength)}}, setup);
  }
  void GiveUp() {
    Do("click Surrender");
    Step("click Yes");
    ASSERT_TRUE(Until([&] { return Place() == Result; }));
  }
  // The found view is dereferenced at once, so the result has to be on screen by then; both
  // callers wait for it first.
  bool ShowsCrown() {
    return Find<Match::Views::MatchFinished::MatchFinishedMapping>()->Crown->CrownHolder->ActiveSelf();
  }
};

TEST_F(ComputerMatchTest, FromHomeToTheResultAndBack) {
  const int coins = Me().Coins();
  Do("click Classic", "click TrainClassic", "click Challenge");
  ASSERT_TRUE(AwaitQuestion());
  EXPECT_EQ(Backend::FindComputerPlayer(Theirs().Player.Uid)->strength, Strength::Rookie);
  PlayToTheEnd();
  GoHome();
  EXPECT_GT(Me().Coins(), coins);

  Open(Strength::Regular);
  PlayToTheEnd();
  GoHome();
}

TEST_F(ComputerMatchTest, TheChampionsCrownIsWonAndGivenUp) {
  // The player's lineup comes first and is asked for with twice the figure of the other. Together
  // with the fixed seed this keeps the win, which the rest of the test builds on, from being left
  // to chance.
  Open(Strength::Champion,
       {.lineups = {Rules::LineupFor("norrhamn", 4000), Rules::LineupFor("veslo", 2000)}, .seed = 4});
  PlayToTheEnd();
  Step("wait 1");
  EXPECT_TRUE(Shows("match.finished.won"));
  EXPECT_TRUE(ShowsCrown());
  EXPECT_THAT(ToText(Me().User().At("emblem")), testing::HasSubstr("deco_crown"));
  GoHome();

  Open(Strength::Regular);
  ASSERT_TRUE(AwaitQuestion());
  // A surrender taken back with No must leave him on the pitch, or GiveUp would find nothing to
  // surrender.
  Do("click Surrender", "click No");
  EXPECT_EQ(Place(), Pitch);
  GiveUp();
  Step("wait 1");
  EXPECT_TRUE(Shows("match.finished.lost"));
  EXPECT_TRUE(Shows(Me().Text("match.surrendered.you")));
  // The crown's holder shows for its loss as well as for its gain. Only the emblem tells the two
  // apart.
  EXPECT_TRUE(ShowsCrown());
  EXPECT_THAT(ToText(Me().User().At("emblem")), testing::Not(testing::HasSubstr("deco_crown")));
  GoHome();
}

TEST_F(ComputerMatchTest, ATurnWithASubstituteASecondThoughtAndEveryAddon) {
  Open(Strength::Rookie);
  ASSERT_TRUE(AwaitQuestion());
  // Noted before any dragging, because the substitution moves this card out of slot 17.
  const int substitute = *Mine().Slots[17].Card->CardId;
  // Goes down from 15 to the first filled slot whose position suits the card in slot 17. If 15 is
  // empty and 14 suits, out is 14; if none down to 0 does, the assertion ends the test.
  int out = 15;
  while (Mine().Slots[out].IsEmpty() ||
         !Mine().Slots[17].Card->CanPosition(Core::Models::PositionType::FromSlotNumber(out)))
    ASSERT_GE(--out, 0);
  // The first substitution is called off halfway, and the second must still work.
  Drag(Own(out), "DropZone");
  Do("wait 0", "click AbortSubstitution");
  Drag(Own(out), "DropZone");
  Drag(Own(17), Own(out));
  ASSERT_TRUE(AwaitQuestion());
  EXPECT_EQ(Game().Teams.FindPlayer(Uid())->slots().Find(out)->card_id(), substitute);

  // The combo step below needs something on offer, so the card must have a ComboIndicator that
  // isn't negative. Slots from 16 on are left out.
  const auto* paired = Mine().FindSlot(
      [](const auto& slot) { return slot.SlotNumber < 16 && slot.Card && slot.Card->ComboIndicator >= 0; });
  ASSERT_TRUE(paired);
  const int slot = paired->SlotNumber;
  // The first round calls the pick off, the second leaves it open for the steps that follow.
  for (const bool aborts : {true, false}) {
    Drag(Own(slot), "PickZone");
    ASSERT_TRUE(AwaitQuestion() && Asked() == Question::Letter);
    if (aborts) Do("click Abort", "wait 0.6");
  }
  // A copy, as are withCombo and promised, so that the sums can be compared after the store has
  // moved on.
  const auto bare = Mine().PickAod.EstimatedEffect;
  Drag("Offer1", "ComboSlot");
  Step("click " + PointOf(At("ModificationTab")));
  const auto withCombo = Mine().PickAod.EstimatedEffect;
  Drag("Offer1", "ModificationSlot");
  EXPECT_GT(Mine().PickAod.EstimatedEffect.TotalSum, withCombo.TotalSum);
  // Takes the modification out again: the sum has to fall back to exactly that of the combo alone,
  // before the same offer is dragged in a second time.
  Step("wait 0.5", "click " + PointOf(*At("ModificationSlot").GetInChildren<Button>()->GetObject().Parent()));
  Do("click Next");
  EXPECT_EQ(Mine().PickAod.EstimatedEffect.TotalSum, withCombo.TotalSum);
  Drag("Offer1", "ModificationSlot");
  Step("click " + PointOf(At("BonusTab")));
  Drag("Offer1", "BonusSlot");
  const auto promised = Mine().PickAod.EstimatedEffect;
  EXPECT_GT(promised.TotalSum, bare.TotalSum);

  Answer();
  ASSERT_TRUE(Until([&] { return States().IsIn(States().RegularEval); }));
  // Steps without a change and those of the opponent are passed over. What remains must come in
  // this order, with the team's own change first, though nobody has dragged it.
  std::vector<std::string> changes;
  for (const auto& step : States().RegularEval->Reveals.Items())
    if (step->change() && step->change()->belongs_to_user_id == Uid())
      changes.push_back(step->change()->type);
  EXPECT_THAT(changes, testing::ElementsAre("team", "combo", "modification", "bonus"));
  // The player was named first in Open and is therefore team A. The last step must arrive at the
  // very sum that the pick promised him.
  EXPECT_EQ(States().RegularEval->Reveals.Items().back()->sums_up_to()->team_a->TotalSum, promised.TotalSum);
}

TEST_F(ComputerMatchTest, ATimeoutTakesTheCardOutOfTheHandAndThreeLose) {
  Open(Strength::Regular);
  ASSERT_TRUE(AwaitQuestion());
  const int slot = BestFor("T", -1);
  // Hold doesn't let go: the press outlives the question, and the next question comes up while it
  // is still down. Moving and releasing it then must not count as an answer to that one.
  Hold(Own(slot), "PickZone");
  ASSERT_EQ(Mine().Slots[slot].Card->State, Match::Stores::CardState::Snapped);
  ASSERT_TRUE(Until([&] { return Asked() == Question::None; }));
  ASSERT_TRUE(AwaitQuestion());
  const Question next = Asked();
  MoveTo("PickZone", {5, 5});
  Do("release");
  EXPECT_EQ(Asked(), next) << "the old press has played a card";

  // Nobody answers from here on, so each question has to run out by itself; hence the longer
  // limit.
  ASSERT_TRUE(Until([&] { return Place() == Result; }, 120));
  Step("wait 1");
  EXPECT_TRUE(Shows(Me().Text("match.timed_out.you")));
  GoHome();
}

TEST_F(ComputerMatchTest, TheEndMayComeDuringADragOrAPlayback) {
  Open(Strength::Rookie);
  ASSERT_TRUE(AwaitQuestion());
  Hold(Own(ChooseCard()), "PickZone");
  // Decides the match on the server while the card is still held. The 40 moves from x = 300 to 690
  // keep the drag going, so that the end arrives in the middle of it.
  Backend::DecideMatch(Me(), 1, 0);
  for (float x = 0; x < 40; ++x) Step("move " + std::to_string(300 + 10 * x) + " 400");
  Step("release");
  GoHome();

  Open(Strength::Rookie);
  for (int question = 0; question < 2 && AwaitQuestion(); ++question) Answer();
  ASSERT_TRUE(Until([&] { return States().IsIn(States().RegularEval); }));
  Step("wait 2");
  Backend::DecideMatch(Me(), 0, 1);
  Step("wait 8");
  GoHome();
}

TEST_F(ComputerMatchTest, TenMatchesLeaveNothingBehind) {
  // Made outside the rounds, so that she isn't counted among what they leave behind.
  Person& visitor = NewPerson();
  ExpectNothingLeftBehind(10, [&] {
    const std::string room = Open(Strength::Rookie);
    for (int question = 0; question < 2 && AwaitQuestion(); ++question) Answer();
    ASSERT_TRUE(AwaitQuestion());
    GiveUp();
    GoHome();
    // Join returns an empty text when it succeeds. Here it must complain, which shows that the
    // server has forgotten the match.
    EXPECT_NE(visitor.Join(room).find("unknown"), std::string::npos);
  });
}

// Against a second person, as team B. The player plays badly until half time, so that he may scout; after it both see
// to it that he is fouled.
class TwoPlayersTest : public PlayedMatchTest {
 protected:
  void SetUp() override {
    PlayedMatchTest::SetUp();
    ann = &NewPerson();
    // Set before the match starts, so that no state passes her by unanswered. She is named first
    // and plays team A.
    ann->onMessage = [this](const Person::Message& message) {
      if (message.command == "Match.Classic.RoundEval") Send("RoundEvalReady");
      if (message.command == "Match.Classic.State") Respond(message.content);
    };
    uid = Backend::StartClassicMatch({.players = {ann->player, Me()}},
                                     {.lineups = {lineup, lineup}, .seed = 4});
    EXPECT_EQ(ann->Join(uid), "");
    Send("Initialize");
    Send("Ready");
  }

  // Lets something go wrong once with each of the four questions.
  void PlayWith(const std::function<void()>& fault) {
    // insert tells whether this kind of question is new, so fault runs at the first of each kind
    // only. The count at the end makes sure that all four kinds came up; otherwise a fault could
    // go untried unnoticed.
    std::set<Question> spoilt;
    PlayToTheEnd([&] {
      SCOPED_TRACE("question " + std::to_string(static_cast<int>(Asked())));
      if (spoilt.insert(Asked()).second) fault();
    });
    EXPECT_EQ(spoilt.size(), 4u);
    GoHome();
  }

  // Both halves and the score, as the player sees them.
  std::string Board() {
    // An empty slot is written as "-" and a card without an id as 0, so a board may read "612 - 0
    // ... 1:0". Equal texts mean the same cards in the same slots and the same score.
    std::string board;
    for (const auto* state : {&Mine(), &Theirs()})
      for (const auto& slot : state->Slots)
        board += slot.Card ? std::to_string(slot.Card->CardId.value_or(0)) + " " : "- ";
    const auto& teams = *Find<Match::Views::Classic::Hud::TeamsMapping>();
    return board + teams.TeamA->ScoreLabel->Text() + ":" + teams.TeamB->ScoreLabel->Text();
  }
  void LoseConnectionAndReturn() {
    // The cut is laid on the next message of this name, so it has to be in place before the push
    // that sets it off.
    Server().interventions.Next("Server.Message", {.cut = true, .player = Uid()});
    Me().Push("Server.Message");
    Do("wait 0.2");
    ASSERT_TRUE(Shows("sf_error.error_type.connectionLost"));
    Step("click Ok");
    // Waits for the old match to go before waiting for the new one. Without the first wait the
    // second could be met by the match that is about to be left.
    ASSERT_TRUE(Until([&] { return !Context::Current() || !IsPlaying(); }));
    ASSERT_TRUE(Until([&] { return Context::Current() && IsPlaying(); })) << Place();
  }

  Person* ann = nullptr;

 private:
  int ChooseCard() override {
    if (Game().Round.number() <= 4) return BestFor(Letter(), -1);
    // Looks for a narrow win of A over her D, by 1 to 8, as long as he is free to choose the
    // letter: 70 against 65 will do, 70 against 60 won't. Her slot is kept in fouler, and Respond
    // plays it at her next pick.
    for (int mine = 1; mine < 16 && Mine().PickCard.RestrictedCardValueType.empty(); ++mine) {
      for (int hers = 1; hers < 16; ++hers) {
        if (Mine().Slots[mine].IsEmpty() || Theirs().Slots[hers].IsEmpty()) continue;
        const int edge = ValueOf(mine, "A") - ValueOf(hers, "D");
        if (edge < 1 || edge > 8) continue;
        fouler = hers;
        return mine;
      }
    }
    return BestFor(Letter());
  }
  // Both teams have the same lineup, so side 0 of the untouched game serves for his cards and for
  // hers. What has happened in the running match doesn't count.
  int ValueOf(int slot, const std::string& letter) const {
    return Core::Models::CardValues(fresh.sides[0].ValuesOf(slot, {}).List()).ForType(letter);
  }

  void Send(const std::string& name, ValueDictionary request = {}) {
    request["scope"] = "match_" + uid;
    ann->Send("Match.Classic." + name, request);
  }
  void Respond(const ValueDictionary& state) {
    const auto* action = state.Get("required_action").If<ValueDictionary>();
    if (!action) return;
    ValueDictionary details;
    // Should both be there, pick_aod wins, being the later.
    for (const char* name : {"pick_card", "pick_aod"})
      if (action->Has(name)) details = action->Get(name).As<ValueDictionary>();
    const std::string letter =
        details.Has("restricted_aod") ? details.Get("restricted_aod").As<std::string>() : "G";
    // Her best card for the letter among slots 1 to 15. On equal values the earlier slot stays,
    // and the test for best < 0 keeps ValueOf from being asked about slot -1.
    int best = -1;
    for (const Value& entry :
         state.Get("players").As<ValueList>()[0].As<ValueDictionary>().Get("slots").As<ValueList>()) {
      const int slot = entry.As<ValueDictionary>().Get("slot").As<int>();
      if (slot > 0 && slot < 16 && (best < 0 || ValueOf(slot, letter) > ValueOf(best, letter))) best = slot;
    }
    // exchange empties fouler, so a planned foul is played once and later picks go back to the
    // best card.
    if (action->Has("pick_card")) Send("PickCard", {{"slot", std::exchange(fouler, {}).value_or(best)}});
    if (action->Has("pick_penalty_shooter")) Send("PickPenaltyShooter", {{"slot", best}});
    if (action->Has("pick_opponent_card")) Send("PickOpponentCard", {{"slot", 16}});
    if (!action->Has("pick_aod")) return;
    // Takes only the additions she must use, each with the first card possible for it, and leaves
    // the others.
    ValueList required;
    for (const Value& entry : details.Get("additionals").As<ValueList>()) {
      const auto& offer = entry.As<ValueDictionary>();
      if (offer.Get("required") == Value(true))
        required.Add(ValueDictionary{{"type", offer.Get("type")},
                                     {"card_id", offer.Get("possible_card_ids").As<std::vector<int>>()[0]}});
    }
    Send("PickAod", {{"aod", letter}, {"additionals", required}});
  }

  const Rules::Lineup lineup = Rules::LineupFor("norrhamn", 2700);
  // Built from lineup, which therefore has to be declared before it.
  const Rules::Classic::Game fresh{{Rules::Classic::Team{lineup}, Rules::Classic::Team{lineup}}, 0};
  std::string uid;
  std::optional<int> fouler;
};

TEST_F(TwoPlayersTest, EachRefusedPickCanBeMadeAgain) {
  // Indexed by the number of the Question, so the order must follow that enum; the first has no
  // request.
  constexpr const char* Requests[] = {"", "PickCard", "PickAod", "PickPenaltyShooter", "PickOpponentCard"};
  PlayWith([&] {
    const Question question = Asked();
    const std::string board = Board();
    Server().interventions.Next(std::string("Match.Classic.") + Requests[static_cast<int>(question)],
                                {.error = "refused", .player = Uid()});
    Answer();
    Game().Teller->PickCard(-1);  // against the rules, so the question comes again
    ASSERT_TRUE(AwaitQuestion());
    EXPECT_EQ(Asked(), question);
    EXPECT_EQ(Board(), board);
  });
}

TEST_F(TwoPlayersTest, TheMatchGoesOnAfterAnswersThatComeTooLate) {
  PlayWith([&] {
    // The wait below is as long as this delay, so the state has turned up late before the match is
    // played on.
    Server().interventions.Next("Match.Classic.State", {.delay = 32, .player = Uid()});
    Answer();
    Step("wait 32");
  });
}

TEST_F(TwoPlayersTest, ALostConnectionCostsNothing) {
  ASSERT_TRUE(Until([&] { return Place() == Pitch; }));
  Step("wait 0.5");
  // Makes sure that the first loss falls into the time before play, which the losses in PlayWith
  // don't reach.
  ASSERT_FALSE(IsPlaying()) << "the versus screen is up";
  LoseConnectionAndReturn();

  PlayWith([&] {
    const Question question = Asked();
    const std::string board = Board();
    LoseConnectionAndReturn();
    ASSERT_TRUE(AwaitQuestion());
    EXPECT_EQ(Asked(), question);
    EXPECT_EQ(Board(), board);
    // Only a chosen letter leads to the evaluation awaited below. The connection is lost once more
    // during that, and he must come back to the next round's question: lost in round 5, back in
    // round 6.
    if (question != Question::Letter) return;

    Answer();
    ASSERT_TRUE(Until([&] { return States().IsIn(States().RegularEval); }));
    const int round = Game().Round.number();
    LoseConnectionAndReturn();
    ASSERT_TRUE(AwaitQuestion());
    EXPECT_EQ(Game().Round.number(), round + 1);
  });
}

}  // namespace
