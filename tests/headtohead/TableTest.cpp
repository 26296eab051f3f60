/*
 * Plays duels through the server's messages with two bare clients and checks who hears what, and
 * in which order. The fixture starts a match, joins both to its room, and then Tell sends a
 * command while Pass lets time go by. Told empties an inbox, whereas Gamer and FirstCard read it
 * and leave it as it is, so a test has to look up its cards before it calls Told.
 */
#include "backend/commands/match/HeadToHead.h"
#include "tests/game/ServerTest.h"

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

// What the server tells two bare clients about their game.
class DuelTableTest : public ServerTest {
 protected:
  using Names = std::vector<std::string>;
  static inline const std::string Prefix = "HeadToHead.Game.";

  DuelTableTest() {
    Backend::StartHeadToHead({.players = {ann.player, bob.player}});
    room = Server().Feature<Backend::Matches>().Of(ann.player)->Uid();
    for (Person* person : {&ann, &bob}) {
      EXPECT_EQ(person->Join(room), "");
      person->Heard();
    }
  }

  // The scope names the room of the match, and the four frames let the request go out and its
  // answers come in before the test looks.
  void Tell(Person& person, const char* command, ValueDictionary request = {}) {
    request["scope"] = "match_" + room;
    person.Send(Prefix + command, request);
    Frames(4);
  }
  // Goes forward second by second instead of in one leap, then runs the frames that deliver what
  // the server has said meanwhile.
  void Pass(int seconds) {
    while (seconds-- > 0) Skip(1s);
    Frames(4);
  }
  // Five seconds after both are ready the game has reached play_card, where a card may be played.
  void ReachTheChoice() {
    for (Person* person : {&ann, &bob}) Tell(*person, "Ready");
    Pass(5);
  }

  // What he has been told since the last look; a phase goes by its own name.
  Names Told(Person& person) {
    Names names;
    // The exchange leaves an empty inbox behind, so the next call returns just what came after
    // this one. Messages without the prefix, such as Match.GameFinished, are dropped and can't be
    // counted here.
    for (const auto& [command, content] : std::exchange(person.inbox, {})) {
      if (!command.starts_with(Prefix)) continue;
      names.push_back(command.substr(Prefix.size()));
      // The phase is a key of the content: a message that holds play_card is listed as "play_card"
      // instead of by its command.
      for (const char* phase : {"wait", "reveal_card_value_type", "play_card", "reveal_cards"})
        if (content.Has(phase)) names.back() = phase;
    }
    return names;
  }
  // The latest description of a gamer in a person's inbox.
  ValueDictionary Gamer(const Person& viewer, const Person& gamer) {
    // Later messages overwrite earlier ones, and the result stays empty if none about this gamer
    // is in the inbox.
    ValueDictionary latest;
    for (const auto& [command, content] : viewer.inbox)
      if (command == Prefix + "Gamer" && content.Get("user_uid") == Value(gamer.player.uid)) latest = content;
    return latest;
  }
  ValueDictionary FirstCard(const Person& person) {
    // Needs a description of the person's own hand in his inbox, with at least one card in it.
    const Value card = Gamer(person, person).At("hand").As<ValueList>()[0];
    return {{"card_iuid", card.As<ValueDictionary>().At("iuid")}};
  }

  Person &ann = NewPerson(), &bob = NewPerson();
  std::string room;
};

TEST_F(DuelTableTest, TheGameBeginsWithoutTheLateOneWhoHearsNothingUntilHeIsReady) {
  // Bob asks for Initialize but isn't ready. After 28 seconds ann still waits, and within the next
  // 13 the game goes through its opening and on to play_card without him.
  Tell(bob, "Initialize");
  Tell(ann, "Ready");
  Pass(28);
  EXPECT_THAT(Told(ann), ElementsAre("Ready", "Table", "Gamer", "Gamer", "wait"));
  Pass(13);
  const auto hers = FirstCard(ann);
  EXPECT_THAT(Told(ann), ElementsAre("wait", "Table", "Gamer", "Gamer", "RoundStart",
                                     "reveal_card_value_type", "play_card"));
  Tell(ann, "PublicChat.Send", {{"msg", 1}});
  EXPECT_THAT(Told(bob), ElementsAre("Initialize"));

  Tell(bob, "Ready");
  // The late one is put into the running turn instead of getting one of his own: of 20000 about
  // 13000 are left, and the 2000 on either side allow for the seconds and frames in between.
  const auto countdown = bob.inbox.back().content.At("countdown").As<ValueDictionary>();
  EXPECT_EQ(countdown.At("total"), Value(20000));
  EXPECT_NEAR(countdown.At("left").As<int>(), 13000, 2000);
  EXPECT_THAT(Told(bob), ElementsAre("Ready", "Table", "Gamer", "Gamer", "play_card"));

  Tell(ann, "PlayCard", hers);
  // Ann has played and bob is gone, so the 15 seconds outlast what is left of the turn and she is
  // told by name who is away.
  bob.Leave(room);
  Pass(15);
  EXPECT_EQ(ann.Await(Prefix + "Timeout").Get("message"),
            Value(ann.player.Text("match.other_away", {{"name", bob.player.Name()}})));
}

TEST_F(DuelTableTest, AMoveCountsOnceInThePlayPhaseWithACardOfTheOwnHand) {
  for (Person* person : {&ann, &bob}) Tell(*person, "Ready");
  const auto hers = FirstCard(ann), his = FirstCard(bob);
  // Both inboxes are emptied first, so the lists hold the effect of this one move. A refusal gives
  // ann her own state and the current phase once more, which puts her display right, and bob hears
  // nothing of it.
  const auto expectRefused = [&](const ValueDictionary& card, const char* phase) {
    Told(ann), Told(bob);
    Tell(ann, "PlayCard", card);
    EXPECT_THAT(Told(ann), ElementsAre("PlayCard", "Gamer", phase));
    EXPECT_THAT(Told(bob), IsEmpty());
  };
  expectRefused(hers, "wait");
  Pass(5);
  expectRefused(his, "play_card");
  expectRefused({{"card_iuid", 7}}, "play_card");

  // Ann reaches for a card of bob's first and then for her own. Bob hears of one reach below, so
  // the first wasn't passed on.
  Tell(ann, "InteractWithHand", his);
  Tell(ann, "InteractWithHand", hers);
  Tell(ann, "PlayCard", hers);
  // Read after the move, so this is a card still in her hand. The refusals that follow are due to
  // the move already made and to the phase, not to a card she lacks.
  const auto another = FirstCard(ann);
  EXPECT_TRUE(ann.inbox.back().content.Has("countdown"));
  EXPECT_THAT(Told(ann), ElementsAre("PlayCard", "Gamer", "wait"));
  EXPECT_THAT(Told(bob), ElementsAre("InteractWithHand", "Gamer"));
  expectRefused(another, "wait");

  // Only with his card on the field may he learn hers; and she gets his face down first, to turn it over.
  Tell(bob, "PlayCard", his);
  EXPECT_FALSE(ann.inbox.front().content.At("field").As<ValueDictionary>().Has("card_id"));
  EXPECT_TRUE(Gamer(ann, bob).At("field").As<ValueDictionary>().Has("card_id"));
  // The card on the field is open by now, but the rest of his hand still goes out without its
  // identities.
  EXPECT_THAT(ToText(Gamer(ann, bob).At("hand")), testing::Not(testing::HasSubstr("card_id")));
  EXPECT_THAT(Told(bob), ElementsAre("PlayCard", "Gamer", "Gamer", "reveal_cards"));
  expectRefused(another, "reveal_cards");
}

TEST_F(DuelTableTest, WhoReachesForAnOpenCardDoesntShowWhich) {
  ReachTheChoice();
  for (Person* person : {&ann, &bob}) Tell(*person, "PlayCard", FirstCard(*person));
  // Lets the round end. After it the hand has a card at its back that lies open to bob: a reach
  // for that one is passed on without card_iuid, while a reach for the front card carries it.
  Pass(10);
  const ValueList hand = Gamer(ann, ann).At("hand").As<ValueList>();
  for (const auto& [card, isShown] : {std::pair(hand.front(), true), std::pair(hand.back(), false)}) {
    Tell(ann, "InteractWithHand",
         {{"card_iuid", card.As<ValueDictionary>().At("iuid")}, {"interaction", "hover"}});
    EXPECT_EQ(bob.Await(Prefix + "InteractWithHand").Has("card_iuid"), isShown);
  }
}

TEST_F(DuelTableTest, TwoWhoNeverPlayDrawAndTheirRoomStaysForAMinute) {
  ReachTheChoice();
  bob.Leave(room);
  // The limit of 90 seconds turns a match that doesn't end by itself into a failure instead of an
  // endless loop.
  for (int seconds = 0; !ann.player.IsFree(); ++seconds) {
    ASSERT_LT(seconds, 90);
    Skip(1s);
  }
  // Bob has left the room and is told the result all the same. Neither of them has won or lost,
  // and the first team in the list is the receiver's own, so the two get different orders.
  for (Person* person : {&ann, &bob}) {
    const auto finished = person->Await("Match.GameFinished");
    EXPECT_EQ(finished.Get("self_won"), Value(false));
    EXPECT_EQ(finished.Get("self_lost"), Value(false));
    EXPECT_EQ(finished.Get("message"), Value(person->player.Text("match.timed_out.both")));
    EXPECT_THAT(ToText(finished.Get("teams").As<ValueList>()[0]), testing::HasSubstr(person->player.uid))
        << "on the left";
  }
  EXPECT_EQ(std::ranges::count(Told(ann), "Timeout"), 2);
  EXPECT_EQ(Server().Feature<Backend::Matches>().Count(), 0);

  // The match is over but the room is still there: requests get their plain answer and set nothing
  // else in motion.
  for (const char* request : {"Initialize", "Initialized", "Ready", "PlayCard", "Surrender"}) {
    Tell(ann, request);
    EXPECT_THAT(Told(ann), ElementsAre(request));
  }
  // After 55 seconds bob can still come in. Six more make 61, which is past the minute, so he is
  // put out and can't join again.
  Pass(55);
  EXPECT_EQ(bob.Join(room), "");
  Pass(6);
  EXPECT_FALSE(bob.IsIn(room));
  EXPECT_NE(bob.Join(room), "");
}
