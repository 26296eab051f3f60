/*
 * Plays a person's requests about line-ups and training against a running server and compares
 * answers, pushed messages and stored state. The first tests cover the person's own list: saving,
 * activating, copying, deleting and filling. The next ones cover a cup that lends cards for a
 * limited time, where AskForLineup opens an editor and the result arrives in handedIn. Training
 * builds on the same fixture and follows a boost from its start to a match. Time moves by Skip, so
 * deadlines are exact to the second without waiting.
 */
#include "backend/commands/Lineups.h"

#include "backend/commands/Binder.h"
#include "backend/commands/match/Classic.h"
#include "tests/game/ServerTest.h"

using namespace Backend;
using namespace std::chrono_literals;
using testing::ElementsAre;
using Ints = std::vector<int>;

namespace {

// A line-up with nobody in its 21 places; slots of another length are refused.
const Ints Empty(21, -1);

ValueDictionary Item(const Value& list, int index) {
  return list.As<ValueList>().at(index).As<ValueDictionary>();
}
Ints SlotsOf(const ValueDictionary& lineup) { return lineup.Get("slots").As<Ints>(); }

class Lineups : public ServerTest {
 protected:
  Value List() { return ann.Ask("Lineup.List").Get("items"); }
  // The index is a position in the list at the time of the call, so it has to be looked up again
  // after a line-up was added or deleted.
  ValueDictionary Naming(int index) { return {{"lineup_uid", Item(List(), index).Get("lineup_uid")}}; }
  // Cards of a club that isn't ann's home club. They serve as cards she doesn't own, as a second
  // squad to grant her, and as the cards that a cup lends.
  Ints OtherClub() {
    Ints ids;
    for (const auto* card : CardsOfClub(ann.player.HomeClub() == "veslo" ? "saron" : "veslo"))
      ids.push_back(card->id());
    return ids;
  }
  void Ask() {
    // The 90 are seconds. The callback appends, so handedIn also shows whether a line-up was
    // handed in twice.
    AskForLineup(ann.player, OtherClub(), 90, cup, [this](const Rules::Lineup& lineup) {
      handedIn.emplace_back(lineup.slots.begin(), lineup.slots.end());
    });
  }

  Person& ann = NewPerson();
  Lifetime cup;
  std::vector<Ints> handedIn;
};

TEST_F(Lineups, ASecondLineupIsBuiltMadeActiveAndKept) {
  const ValueDictionary first = Item(List(), 0);
  EXPECT_EQ(ann.Ask("Lineup.Validate", first).Get("valid"), Value(true));
  EXPECT_GT(Item(first.Get("addon_cards"), 1).Get("card_id").As<int>(), 0);

  const ValueDictionary blank = ann.Ask("Lineup.EditOrCreate");
  // Without a uid, a later save creates a line-up instead of replacing one.
  EXPECT_FALSE(blank.Has("lineup_uid"));
  EXPECT_EQ(blank.Get("available_player_cards").As<Ints>().size(), 16u);
  EXPECT_EQ(ann.Ask("Lineup.Validate", blank).Get("error"), Value("lineup_no_keeper"));
  EXPECT_TRUE(
      ann.IsRefused("Lineup.Autocomplete", {{"slots", Empty}, {"max_card_sum", 0}}, "lineups.over_limit"));
  ValueDictionary filled = ann.Ask("Lineup.Autocomplete", {{"slots", Empty}, {"max_card_sum", 2700}});
  // Two of the 16 players are left over: the limit of 2700 allows the eleven and a bench of three.
  EXPECT_EQ(filled.Get("available_player_cards").As<Ints>().size(), 2u);
  EXPECT_EQ(Item(filled.Get("addon_cards"), 2).Get("possible_card_ids").As<Ints>().size(), 1u);

  // The label is stored trimmed, with the line break and the space after it as one space, and cut
  // before the last word.
  filled["label"] = "  Zwölf\n Freunde müsst ihr sein";
  filled["is_active"] = true;
  EXPECT_EQ(ann.Ask("Lineup.Save", filled).Get("is_new"), Value(true));
  // Saving with is_active set doesn't activate a line-up; that takes SetActive, which also pushes
  // the new list.
  EXPECT_EQ(Item(List(), 1).Get("is_active"), Value(false));
  ann.Send("Lineup.SetActive", Naming(1));
  EXPECT_THAT(ann.Heard(), ElementsAre("Lineup.SetActive", "Lineup.List"));

  Restart();
  ann.Connect();
  EXPECT_EQ(Item(List(), 0).Get("is_active"), Value(false));
  EXPECT_EQ(Item(List(), 1).Get("label"), Value("Zwölf Freunde müsst ihr"));
  // The active line-up is the one that is played, here the filled one with its sum of at most
  // 2700. That is why a restriction to 2700 is fulfilled and one to 2000 is violated.
  EXPECT_EQ(Value(PlayedLineup(ann.player)->CardSum()), filled.Get("card_sum"));
  EXPECT_EQ(Fulfillment(ann.player, {.maxCardSum = 2700}).Get("fulfilled"), Value(true));
  EXPECT_TRUE(Fulfillment(ann.player, {.maxCardSum = 2000}).Has("violation"));
}

TEST_F(Lineups, OnlyAWholeNewTeamGetsNewAddOns) {
  ann.player.Grant({.cards = OtherClub()});
  const ValueDictionary filled = ann.Ask("Lineup.Autocomplete", {{"slots", Empty}});
  const Value fitting = filled.Get("addon_cards");
  const Ints coaches = Item(fitting, 1).Get("possible_card_ids").As<Ints>();
  // Both clubs' trainers are possible now. Trying each as the chosen one makes sure that one of
  // them isn't the one Autocomplete would pick itself.
  ASSERT_EQ(coaches.size(), 2u);
  for (const int coach : coaches) {
    const ValueList chosen{ValueDictionary{{"type", "trainer"}, {"card_id", coach}}};
    const auto coachOf = [&](const Ints& slots) {
      const auto answer = ann.Ask("Lineup.Autocomplete", {{"slots", slots}, {"addon_cards", chosen}});
      return Item(answer.Get("addon_cards"), 1).Get("card_id");
    };
    // With no player placed, the choice gives way to the fitting trainer; with a team in place it
    // stays.
    EXPECT_EQ(coachOf(Empty), Item(fitting, 1).Get("card_id"));
    EXPECT_EQ(coachOf(SlotsOf(filled)), Value(coach));
  }
}

TEST_F(Lineups, AreFilledUpToTheCardSumsThatCupsAndTheSagaAskFor) {
  EXPECT_EQ(ann.Ask("GameConfig").Get("card_sum_restrictions"), Value(Ints{2950, 3000, 3100}));

  // Around one club, although a mixed team would come nearer to the sum.
  ann.player.Grant({.cards = OtherClub()});
  const Ints slots = SlotsOf(ann.Ask("Lineup.Autocomplete", {{"slots", Empty}, {"max_card_sum", 3000}}));
  const auto clubOf = [](int card) { return Rules::FactsOf(card).club; };
  // Eleven or more cards share the keeper's club. The count also runs over empty places, for which
  // FactsOf is asked about -1.
  EXPECT_GE(std::ranges::count(slots, clubOf(slots[0]), clubOf), 11);
}

TEST_F(Lineups, AnUnfinishedLineupIsStoredAsItIsAndPlayedCompleted) {
  ValueDictionary unfinished = Naming(0);
  unfinished["slots"] = Empty;
  EXPECT_EQ(ann.Ask("Lineup.Save", unfinished).Get("is_new"), Value(false));
  // The cards are completed when the line-up is played, and the stored version stays empty.
  EXPECT_EQ(PlayedLineup(ann.player)->Players().size(), 16u);
  EXPECT_EQ(SlotsOf(Item(List(), 0)), Empty);
}

TEST_F(Lineups, ThereAreFiveAtMostAndTheActiveOneStays) {
  // The first line-up and four copies reach the limit of five. From then on each way to a new one
  // is refused: copying, opening a blank one and saving without a uid.
  for (int i = 0; i < 4; ++i) EXPECT_FALSE(ann.Ask("Lineup.Duplicate", Naming(0)).Has("error"));
  // Copies of the same line-up get labels that tell them apart.
  EXPECT_NE(Item(List(), 3).Get("label"), Item(List(), 4).Get("label"));
  EXPECT_TRUE(ann.IsRefused("Lineup.Duplicate", Naming(0), "lineup_limit"));
  EXPECT_TRUE(ann.IsRefused("Lineup.EditOrCreate", {}, "lineup_limit"));
  EXPECT_TRUE(ann.IsRefused("Lineup.Save", {{"slots", Empty}}, "lineup_limit"));
  EXPECT_TRUE(ann.IsRefused("Lineup.Delete", Naming(0), "lineup_active"));
  ann.Ask("Lineup.Delete", Naming(2));
  EXPECT_EQ(List().As<ValueList>().Count(), 4);
}

TEST_F(Lineups, TheCopyOfANamelessLineupHasNoNameEither) {
  // A label of blanks is stored as none, and copying must not turn it into a name.
  ann.Ask("Lineup.Save", {{"slots", Empty}, {"label", " "}});
  ann.Ask("Lineup.Duplicate", Naming(1));
  EXPECT_EQ(Item(List(), 2).Get("label"), Value(""));
}

TEST_F(Lineups, ForeignUidsAndUnsoundCardsChangeNothing) {
  const Value before = List();
  Person& bob = NewPerson();
  // The uid belongs to ann, so bob is told that the line-up is unknown, even though it exists.
  ValueDictionary request = Naming(0);
  request["slots"] = Empty;
  for (const char* command : {"SetActive", "Delete", "Duplicate", "EditOrCreate", "Save"})
    EXPECT_TRUE(bob.IsRefused(std::string("Lineup.") + command, request, "lineup_unknown"));

  const int keeper = SlotsOf(Item(before, 0))[0];
  const auto benching = [](int one, int other) {
    Ints slots = Empty;
    slots[16] = one;
    slots[17] = other;
    return ValueDictionary{{"slots", slots}};
  };
  const auto adding = [](const char* type, int card) {
    const ValueDictionary entry{{"type", type}, {"card_id", card}};
    return ValueDictionary{{"slots", Empty}, {"addon_cards", ValueList{Value(entry)}}};
  };
  // In order: the same card twice, a player not owned, a trainer not owned, an unknown kind of
  // add-on, too few places, far too many, and no slots at all.
  for (ValueDictionary unsound : {benching(keeper, keeper),
                                  benching(keeper, OtherClub()[0]),
                                  adding("trainer", OtherClub()[20]),
                                  adding("mascot", keeper),
                                  {{"slots", Ints(20, -1)}},
                                  {{"slots", Ints(5000, -1)}},
                                  {}}) {
    // A uid that ann does own, so that the refusal can only come from the cards.
    unsound["lineup_uid"] = request.Get("lineup_uid");
    for (const char* command : {"Lineup.Save", "Lineup.Autocomplete", "Lineup.Validate"})
      EXPECT_TRUE(ann.IsRefused(command, unsound, "lineup_unsound"));
  }
  EXPECT_EQ(List(), before);
}

TEST_F(Lineups, ACupsLineupIsCheckedAgainstTheLentCardsAndNeverListed) {
  const Value before = List();
  Ask();
  EXPECT_THAT(ann.Heard(), ElementsAre("Lineup.ForceLeaveEdit"));
  // The old editor is closed at once, and the new one opens a little later, so the lent line-up
  // has to be awaited.
  ValueDictionary lent = ann.Await("Lineup.EditOrCreate");
  EXPECT_EQ(ann.Ask("Lineup.Validate", lent).Get("valid"), Value(true));
  Skip(30s);
  AskForLineupAgain(ann.player);
  // Opening the editor again doesn't restart the clock: 90 seconds less the 30 skipped leave 60000
  // milliseconds.
  EXPECT_NEAR(ann.Await("Lineup.EditOrCreate").Get("cd").As<ValueDictionary>().Get("left").As<int>(), 60000,
              500);

  Ints slots = SlotsOf(lent);
  // Ann owns this keeper, but he isn't among the lent cards, and only those count here.
  slots[20] = SlotsOf(Item(before, 0))[0];
  lent["slots"] = slots;
  EXPECT_TRUE(ann.IsRefused("Lineup.Save", lent, "lineup_unsound"));
  slots[20] = -1;
  lent["slots"] = slots;
  ann.Ask("Lineup.Save", lent);
  // A valid save hands the line-up in and ends its uid, so a second save finds nothing.
  EXPECT_TRUE(ann.IsRefused("Lineup.Save", lent, "lineup_unknown"));
  // Goes past the deadline, which must not hand in the line-up again.
  Skip(100s);
  EXPECT_THAT(handedIn, ElementsAre(slots));
  EXPECT_THAT(ann.Heard(), ElementsAre());
  EXPECT_EQ(List(), before);
}

TEST_F(Lineups, WithoutAValidSaveInTimeTheCompletedLineupIsTaken) {
  for (const bool saves : {true, false}) {
    handedIn.clear();
    Ask();
    const ValueDictionary lent = ann.Await("Lineup.EditOrCreate");
    // Drops the message that closed the earlier editor, so that the next one seen belongs to the
    // deadline.
    ann.Heard();
    Skip(90s);
    EXPECT_THAT(ann.Heard(), ElementsAre("Lineup.ForceLeaveEdit"));
    // At 90 seconds the editor is closed but nothing is handed in yet, because the client may
    // still send its last state. A save in this time is completed and taken; without one the
    // line-up follows within three seconds.
    EXPECT_THAT(handedIn, ElementsAre());
    if (saves)
      ann.Ask("Lineup.Save", {{"lineup_uid", lent.Get("lineup_uid")}, {"slots", Empty}});
    else
      Skip(3s);
    EXPECT_THAT(handedIn, ElementsAre(SlotsOf(lent)));
  }
}

TEST_F(Lineups, WhatWasChosenIsKeptWhenTheTimeIsUpWithAPlaceEmpty) {
  Ask();
  const ValueDictionary lent = ann.Await("Lineup.EditOrCreate");
  Ints slots = SlotsOf(lent);
  int chosen = -1, slot = 0;
  // Looks for a place outside the goal, already taken, that a lent card not in the line-up could
  // fill. Slot keeps the place found, since it is raised only at the start of a round.
  while (chosen < 0) {
    ++slot;
    for (const int card : OtherClub())
      if (slots[slot] >= 0 && !std::ranges::count(slots, card) && Rules::FactsOf(card).Fits(slot))
        chosen = card;
  }
  slots[slot] = chosen;
  // The empty goal makes the save invalid, so the line-up has to be completed, and this must not
  // undo the exchange made above.
  slots[0] = -1;
  Skip(90s);
  ann.Ask("Lineup.Save", {{"lineup_uid", lent.Get("lineup_uid")}, {"slots", slots}});
  EXPECT_EQ(handedIn.at(0)[slot], chosen);
  EXPECT_GE(handedIn[0][0], 0);
}

// No other card repairs a line-up of twelve.
TEST_F(Lineups, TheLastValidChoiceOutlastsALostConnectionAndAFlaw) {
  Ask();
  ValueDictionary lent = ann.Await("Lineup.EditOrCreate");
  Ints slots = SlotsOf(lent);
  std::swap(slots[0], slots[16]);  // the goalkeepers
  // Validating also remembers a valid choice. The next opening of the editor shows the swapped
  // keepers although nothing was saved.
  ASSERT_EQ(ann.Ask("Lineup.Validate", {{"slots", slots}}).Get("valid"), Value(true));
  AskForLineupAgain(ann.player);
  EXPECT_EQ(SlotsOf(ann.Await("Lineup.EditOrCreate")), slots);

  // Adds one spare player on the first empty field place that fits one, which makes eleven in
  // front of the keeper. The comparison with slots ends the search after that place.
  Ints twelve = slots;
  for (int slot = 1; slot < 16 && twelve == slots; ++slot)
    for (const int card : OtherClub())
      if (slots[slot] < 0 && !std::ranges::count(slots, card) && Rules::FactsOf(card).Fits(slot))
        twelve[slot] = card;
  EXPECT_EQ(ann.Ask("Lineup.Validate", {{"slots", twelve}}).Get("error"), Value("lineup_too_many"));
  Skip(90s);
  ann.Ask("Lineup.Save", {{"lineup_uid", lent.Get("lineup_uid")}, {"slots", twelve}});
  // The flawed save can't be completed, so the choice validated last is handed in instead.
  EXPECT_THAT(handedIn, ElementsAre(slots));
}

TEST_F(Lineups, TheEndOfACupClosesTheEditorAndNoLineupIsHandedIn) {
  Ask();
  const ValueDictionary lent = ann.Await("Lineup.EditOrCreate");
  ann.Heard();
  cup.End();
  EXPECT_THAT(ann.Heard(), ElementsAre("Lineup.ForceLeaveEdit"));
  // A save that was on its way when the cup ended is no error, but it has no effect either.
  EXPECT_FALSE(ann.Ask("Lineup.Save", lent).Has("error"));
  EXPECT_THAT(handedIn, ElementsAre());
  // Ann's own cards count again. If the lent ones were still in force, her own line-up would be
  // unsound.
  EXPECT_EQ(ann.Ask("Lineup.Validate", Item(List(), 0)).Get("valid"), Value(true));

  Lifetime next;
  AskForLineup(ann.player, OtherClub(), 90, next, {});
  // The opening of the editor is still pending here and has to be dropped with the cup, or ann
  // would be left with lent cards. The callback can be empty because nothing is handed in.
  next.End();  // before the editor has opened
  EXPECT_EQ(ann.Ask("Lineup.Validate", Item(List(), 0)).Get("valid"), Value(true));
}

// Adds short ways to read the training state and to build requests. The training card used is the
// first that the server offers, so the tests don't depend on certain card ids.
class Training : public Lineups {
 protected:
  ValueDictionary State(const char* part) {
    return ann.Ask("Training.Update").Get(part).As<ValueDictionary>();
  }
  ValueDictionary Of(int card, int with) { return {{"player_card", card}, {"training_card", with}}; }
  // The reason is a text in the player's language, so it is compared with player.Text.
  std::string WhyKept(int card) { return Binder(ann.player).WhyNotBurnable(*FindCard(card)); }
  int Drill() { return State("open").Get("available_training_cards").As<Ints>().at(0); }
};

TEST_F(Training, LastsAnHourAlsoWhileTheServerIsOffAndThenCountsEverywhere) {
  const int card = OtherClub()[3], drill = Drill(), copies = ann.player.Copies(drill);
  // Granted first, because a card that isn't owned can't be trained.
  ann.player.Grant({.cards = {card}});
  EXPECT_EQ(WhyKept(card), "");
  ann.Send("Training.Train", Of(card, drill));
  EXPECT_THAT(ann.Heard(), testing::IsSupersetOf({"Training.Train", "Training.Update"}));
  // The training card is used up at the start, not at the end.
  EXPECT_EQ(ann.player.Copies(drill), copies - 1);
  EXPECT_EQ(WhyKept(card), ann.player.Text("binder.in_training"));
  Skip(59min);
  EXPECT_NEAR(State("in_progress").Get("millis_left").As<int>(), 60000, 1000);
  EXPECT_EQ(ann.Ask("Lineup.EditOrCreate").Get("boosts"), Value(ValueList()));

  Restart();
  int told = 0;
  // Listens after the restart, so the event counted comes from a training that was read back from
  // storage. 59 and 2 minutes pass the hour, and the event must come once.
  Server().events.On<TrainingDone>([&](const TrainingDone& event) { told += event.card == card; });
  Skip(2min);
  EXPECT_EQ(told, 1);
  ann.Connect("de");
  const Value boosts = ann.Ask("Lineup.EditOrCreate").Get("boosts");
  EXPECT_EQ(Item(boosts, 0).Get("boost"), Value(Rules::FactsOf(drill).values.List()));
  EXPECT_EQ(Item(ann.Ask("Training.Update").Get("history"), 0).Get("pretty_date"), Value("11.3., 11:00"));
  // A card that has been trained can't be trained a second time, even with another training card.
  EXPECT_TRUE(ann.IsRefused("Training.Train", Of(card, Drill()), "training_card_unavailable"));
  EXPECT_EQ(WhyKept(card), ann.player.Text("binder.trained"));
  EXPECT_EQ(WhyKept(PlayedLineup(ann.player)->addOns[1]), ann.player.Text("binder.in_lineup"));
  EXPECT_EQ(told, 1);

  Person& bob = NewPerson();
  StartClassicMatch({.players = {ann.player, bob.player}});
  for (Person* person : {&ann, &bob}) {
    // Both players are told about one user's boosts, their own. Bob has trained nobody, so his
    // list is empty.
    const Value told =
        person->Await("Match.GameStart").Get("classic").As<ValueDictionary>().Get("user_boosts");
    EXPECT_EQ(told.As<ValueList>().Count(), 1);
    EXPECT_EQ(Item(told, 0).Get("boosts"), person == &ann ? boosts : Value(ValueList()));
  }
}

TEST_F(Training, ComesAlongWhenAnAccountTakesOverAGuestsCards) {
  const int card = OtherClub()[3];
  ann.player.Grant({.cards = {card}});
  ann.Ask("Training.Train", Of(card, Drill()));
  Person& bob = NewPerson();
  Server().accounts.Merge(ann.player, bob.player);
  // The boost is in bob's list right after the merge, although no time was skipped.
  EXPECT_EQ(Item(bob.Ask("Lineup.EditOrCreate").Get("boosts"), 0).Get("card_id"), Value(card));
}

TEST_F(Training, TakesOnlyOwnCardsOfTheRightKindAndOneAtATime) {
  const Ints own = PlayedLineup(ann.player)->Players();
  const int drill = Drill();
  const auto cards = ann.player.Cards();
  // In order: a player not owned, a training card in the player's place, a player in the training
  // card's place, and no training card. A refusal must not use up a card.
  for (const auto& wrong : {Of(OtherClub()[3], drill), Of(drill, drill), Of(own[0], own[1]), Of(own[0], -1)})
    EXPECT_TRUE(ann.IsRefused("Training.Train", wrong, "training_card_unavailable"));
  EXPECT_EQ(ann.player.Cards(), cards);
  ann.Ask("Training.Train", Of(own[0], drill));
  EXPECT_TRUE(ann.IsRefused("Training.Train", Of(own[1], drill), "training_running"));
}

}  // namespace
