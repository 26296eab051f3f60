/*
 * Runs classic matches on a test server and checks them through the messages that the two people
 * get back. A test opens a match with Ann at index 0, lets people sit down, sends requests and
 * reads the newest state by path. Scripted tests send one request at a time and let frames or
 * seconds pass, while full matches are driven by message handlers that answer each state until a
 * result is recorded. Both people's inboxes are the shared record, so it matters when a test
 * empties them and when it reads them.
 */
#include "backend/commands/Lineups.h"
#include "backend/commands/match/Classic.h"
#include "tests/game/ServerTest.h"

using namespace Backend;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The three names are initialised from left to right, so Prefix must come before State, which is
// built from it.
const std::string Prefix = "Match.Classic.", State = Prefix + "State", Finished = "Match.GameFinished";

// The value at a path such as "players/1/busy/type", or null.
Value At(Value value, const std::string& path) {
  // Each step replaces the value by its child, with list steps read as indexes. An index past the
  // end, or a step into something that is neither list nor dictionary, gives null, and the rest of
  // the path then stays null, so tests can compare without checking each level.
  std::istringstream steps(path);
  for (std::string step; std::getline(steps, step, '/');) {
    const auto* list = value.If<ValueList>();
    const auto* keys = value.If<ValueDictionary>();
    value = keys                                      ? keys->Get(step)
            : list && std::stoi(step) < list->Count() ? list->at(std::stoi(step))
                                                      : Value();
  }
  return value;
}

// Walks the whole message and gathers the integers whose key contains "_id". A list passes its own
// key on to its items, so the numbers under "possible_card_ids" count as well. Lists of plain
// integers are a separate type and are handled at the end.
void CollectCards(const Value& value, const std::string& key, std::set<int>& cards) {
  if (const auto* keys = value.If<ValueDictionary>())
    for (const auto& [name, inner] : *keys) CollectCards(inner, name, cards);
  if (const auto* list = value.If<ValueList>())
    for (const Value& item : *list) CollectCards(item, key, cards);
  if (key.find("_id") == key.npos) return;
  if (value.Is<int>()) cards.insert(value.As<int>());
  if (const auto* ids = value.If<std::vector<int>>()) cards.insert(ids->begin(), ids->end());
}

// The fixture for all tests of a match. Ann is in seat 0 and whoever is given to Open in seat 1,
// which is why paths into a state use "players/0" for her and "players/1" for him, whoever is
// looking.
class ClassicMatch : public ServerTest {
 protected:
  // The fixed seed makes chance repeatable, and KickOff relies on it for Bob having the first
  // turn. The end of the match is appended to results, which tests use to see whether and how
  // often it ended.
  void Open(const Player& other, Occasion occasion = Occasion::Lobby) {
    uid = StartClassicMatch({.players = {ann.player, other},
                             .occasion = occasion,
                             .onEnd = [this](const MatchResult& result) { results.push_back(result); }},
                            {.seed = 4});
  }
  void Send(Person& person, const std::string& name, ValueDictionary request = {}) {
    request["scope"] = "match_" + uid;
    person.Send(Prefix + name, request);
  }
  // Heard empties what each has heard so far, so a Heard after this call lists only what this
  // request has brought. The four frames give the server time to answer.
  void Do(Person& person, const std::string& name, ValueDictionary request = {}) {
    ann.Heard(), bob.Heard();
    Send(person, name, std::move(request));
    Frames(4);
  }
  // Join returns an empty text when it succeeds and a reason otherwise. The same steps serve for a
  // first arrival and for a return after an absence.
  void SitDown(Person& person) {
    EXPECT_EQ(person.Join(uid), "");
    Send(person, "Initialize");
    Send(person, "Ready");
    Frames(4);
  }
  // Time passes in steps of one second instead of one jump, so the match can act at each second on
  // the way. The frames at the end deliver what the last second has caused.
  void Wait(int seconds) {
    for (; seconds > 0; --seconds) Skip(1s);
    Frames(4);
  }
  // Starts a match and goes on to its first turn, which is Bob's.
  void KickOff() {
    Open(bob.player);
    SitDown(ann);
    SitDown(bob);
    Wait(8);
    // A failed ASSERT leaves only this helper, and the calling test would still go on.
    ASSERT_TRUE(At(Last(bob), "required_action/pick_card").Is<ValueDictionary>());
  }
  // Slot 0 holds the keeper. A play takes two requests, first the card and then the letter, and
  // the second is accepted only while the first is pending.
  void PlayKeeper(Person& person, const char* letter) {
    Do(person, "PickCard", {{"slot", 0}});
    Do(person, "PickAod", {{"aod", letter}});
  }
  // Searches from the newest message backwards and gives null if the command never came, so a test
  // can also use it to show that something was not sent.
  static Value Last(const Person& person, const std::string& command = State) {
    const auto found =
        std::ranges::find(person.inbox.rbegin(), person.inbox.rend(), command, &Person::Message::command);
    return found == person.inbox.rend() ? Value() : Value(found->content);
  }

  // Plays the last card on the field with every add-on that is offered.
  void Respond(Person& person, const Value& state) {
    // If the state asks for nothing, both values are null and so are all paths into them, and the
    // method sends nothing.
    const Value action = At(state, "required_action"), letter = At(action, "pick_aod");
    int last = 0;
    const Value slots = At(state, &person == &ann ? "players/0/slots" : "players/1/slots");
    // Slots from 16 on are the bench. The loop keeps overwriting, so the last card on the field
    // wins, and a played card that has left the list is not tried again.
    for (const Value& slot : slots.As<ValueList>())
      if (At(slot, "slot").As<int>() < 16) last = At(slot, "slot").As<int>();
    if (!At(action, "pick_card").IsNull()) Send(person, "PickCard", {{"slot", last}});
    if (!At(action, "pick_penalty_shooter").IsNull()) Send(person, "PickPenaltyShooter", {{"slot", last}});
    // Slot 16 is the opponent's first bench slot. Scouting it every time means that his other
    // bench cards stay unseen.
    if (!At(action, "pick_opponent_card").IsNull()) Send(person, "PickOpponentCard", {{"slot", 16}});
    if (letter.IsNull()) return;
    ValueList addOns;
    const Value offers = At(letter, "additionals"), required = At(letter, "restricted_aod");
    // Takes the first card that each offer allows, which also covers an add-on that the round
    // requires.
    for (const Value& offer : offers.As<ValueList>())
      addOns.Add(ValueDictionary{{"type", At(offer, "type")},
                                 {"card_id", At(offer, "possible_card_ids").As<std::vector<int>>()[0]}});
    // A restricted letter means that the opponent has already played and only the answer to his
    // letter is legal. Without one the choice is free, and "A" is used.
    Send(person, "PickAod", {{"aod", required.IsNull() ? "A" : required}, {"additionals", addOns}});
  }
  void PlayToTheEnd() {
    // Handlers are set for both people even when the opponent is a computer, as the other one then
    // simply hears nothing from the match.
    for (Person* person : {&ann, &bob})
      person->onMessage = [=, this](const Person::Message& message) {
        if (message.command == State) Respond(*person, message.content);
        if (message.command == Prefix + "RoundEval") Send(*person, "RoundEvalReady");
      };
    // The limit of 2000 frames of a quarter second is 500 seconds of play. A match that hangs
    // therefore ends the loop with results still empty instead of blocking the test.
    for (int frame = 0; frame < 2000 && results.empty(); ++frame) Frame(0.25);
    Frames(4);
  }
  // Checks that the end has released everything: the match itself, both players, the room and the
  // timers. A next timer more than 100 seconds away shows that no clock of the match is still
  // running.
  void ExpectNothingLeft() {
    EXPECT_EQ(Server().Feature<Matches>().Count(), 0);
    EXPECT_TRUE(ann.player.IsFree() && bob.player.IsFree());
    EXPECT_THAT(ann.Join(uid), testing::HasSubstr("unknown"));
    EXPECT_GT(Server().timers.SecondsToNext(), 100);
  }

  Person &ann = NewPerson(), &bob = NewPerson("de");
  std::string uid;
  // Filled only by matches that were started through Open, as tests that call StartClassicMatch
  // themselves pass no onEnd.
  std::vector<MatchResult> results;
};

TEST_F(ClassicMatch, TwoPeoplePlayAMatchToItsEndAndSeeNoCardBeforeItIsShown) {
  // With two different clubs, Bob's cards can be told apart from Ann's own in what she receives.
  ASSERT_NE(ann.player.HomeClub(), bob.player.HomeClub());
  const Rules::Lineup hidden = *PlayedLineup(bob.player);
  Open(bob.player);
  SitDown(ann);
  SitDown(bob);
  PlayToTheEnd();

  std::set<int> shown, faceUp;
  int goals[2] = {}, duels = 0;
  std::string previous;
  for (const auto& [command, content] : ann.inbox) {
    if (command.starts_with(Prefix)) EXPECT_EQ(content.Get("scope"), Value("match_" + uid));
    const bool shows = command == Prefix + "RoundEval" || command == Prefix + "RevealCard";
    // The state must come directly before what is shown, so the client already has the new
    // situation when it starts to show a card or a duel.
    if (shows) EXPECT_EQ(previous, State);
    previous = command;
    if (content.Has("required_action")) EXPECT_TRUE(At(content, "players/0/busy").IsNull());
    std::set<int> cards;
    CollectCards(content, "", cards);
    // Added before the check below, so a card counts as shown in the very message that shows it.
    if (shows) shown.insert(cards.begin(), cards.end());
    for (int seat : {0, 1}) {
      const std::string team = seat ? "team_b" : "team_a";
      // A duel won counts as a goal, and so does a penalty, but only if it went in and this team
      // was the one to win it. Missing paths give null, which is not true and adds 0.
      goals[seat] += At(content, "regular/result/" + team + "_won") == Value(true);
      goals[seat] +=
          At(content, "foul/was_goal") == Value(true) && At(content, "foul/" + team + "/won") == Value(true);
    }
    duels += content.Has("regular");
    // A scouted card, a shooter and a keeper are face up in the state just before they are shown.
    for (int i = 0; i < Rules::SlotCount; ++i) {
      const Value slot = At(content, "players/1/slots/" + std::to_string(i));
      if (At(slot, "revealed") == Value(true)) faceUp.insert(At(slot, "card_id").As<int>());
    }
    for (const int card : hidden.Players())
      EXPECT_TRUE(!cards.contains(card) || shown.contains(card) || faceUp.contains(card)) << command;
  }
  // Each card that lay face up in a state must also have been shown in a message of its own at
  // some time.
  EXPECT_TRUE(std::ranges::includes(shown, faceUp));
  // Slot 20 is on the bench and was neither played nor scouted, so Ann must never have received
  // its card as shown.
  EXPECT_FALSE(shown.contains(hidden.slots[20]));
  EXPECT_EQ(duels, 8);

  ASSERT_EQ(results.size(), 1u);
  const Value finished = Last(ann, Finished);
  EXPECT_EQ(At(finished, "teams/0/score"), Value(goals[0]));
  EXPECT_EQ(At(finished, "teams/1/score"), Value(goals[1]));
  EXPECT_EQ(At(finished, "self_won"), Value(goals[0] > goals[1]));
  EXPECT_EQ(At(Last(bob, Finished), "self_lost"), Value(goals[0] > goals[1]));
  // Each starts with 300 coins. Together they gain 100 from a draw and 125 from a decided match,
  // so 600 becomes 700 or 725.
  EXPECT_EQ(ann.player.Coins() + bob.player.Coins(), 600 + (goals[0] == goals[1] ? 100 : 125));
  EXPECT_EQ(At(finished, "message"),
            Value("The match earns you " + std::to_string(ann.player.Coins() - 300) + " coins."));
  ExpectNothingLeft();
}

TEST_F(ClassicMatch, TheComputerWavesHoversAndPlaysToTheEnd) {
  Open(Server().players.ComputerByLot(Strength::Champion), Occasion::ChosenComputer);
  SitDown(ann);
  EXPECT_EQ(At(Last(ann, "Match.GameStart"), "tracking/match_type"), Value("PvsAI"));
  EXPECT_EQ(At(Last(ann, Prefix + "PublicChat.Receive"), "msg"), Value(0));
  PlayToTheEnd();
  EXPECT_EQ(At(Last(ann), "round_number"), Value(8));
  // The last hover must carry -1, which is no slot, so that no card stays marked when the computer
  // has finished.
  EXPECT_EQ(At(Last(ann, Prefix + "HoverSlot"), "slot"), Value(-1));
  EXPECT_TRUE(Last(ann, Prefix + "Timeout").IsNull());
  ExpectNothingLeft();
}

TEST_F(ClassicMatch, EachIsShownTheOthersStadiumAndWhomItHelps) {
  KickOff();
  for (const auto& [viewer, owner] : {std::pair{&ann, &bob}, {&bob, &ann}}) {
    const Value shown = Last(*viewer, Prefix + "RevealCard");
    EXPECT_EQ(At(shown, "user_uid"), Value(owner->player.uid));
    EXPECT_EQ(At(shown, "card_id"), Value(PlayedLineup(owner->player)->addOns[Rules::StadiumEntry]));
    EXPECT_EQ(At(shown, "helped"), Value(11)) << "his first team is of one club";
  }
}

TEST_F(ClassicMatch, ThePlaybackEndsAtThePreviewedValuesAndWaitsForBoth) {
  KickOff();
  Do(bob, "PickCard", {{"slot", 0}});
  const Value offers = At(Last(bob), "required_action/pick_aod/additionals");
  EXPECT_THAT(bob.Heard(), ElementsAre(State, Prefix + "PickCard"));
  ValueList addOns;
  for (const Value& offer : offers.As<ValueList>())
    addOns.Add(ValueDictionary{{"type", At(offer, "type")},
                               {"card_id", At(offer, "possible_card_ids").As<std::vector<int>>()[0]}});
  // The preview uses the same add-ons as the play below, since its estimate is compared with the
  // end of the playback.
  Do(bob, "PreviewPickEffect", {{"additionals", addOns}});
  const Value estimate = At(Last(bob, Prefix + "PreviewPickEffect"), "estimated_effect");
  Do(bob, "PickAod", {{"aod", "D"}, {"additionals", addOns}});
  EXPECT_EQ(At(Last(ann), "players/1/pick/slots").As<std::vector<int>>().size(), 2u);
  // Bob has played "D", and the only answer left to Ann is "A".
  EXPECT_EQ(At(Last(ann), "required_action/pick_card/restricted_aod"), Value("A"));
  EXPECT_TRUE(At(Last(bob), "required_action").IsNull());
  PlayKeeper(ann, "A");

  const Value steps = At(Last(ann, Prefix + "RoundEval"), "regular/reveal");
  std::vector<Value> types;
  for (const Value& step : steps.As<ValueList>()) types.push_back(At(step, "change/type"));
  // The first step has no change, as it shows the card by itself. Five changes follow, so index 5
  // is the last step and its sums are the final values. Ann is looking, so Bob is team B.
  EXPECT_THAT(types, ElementsAre(Value(), "team", "combo", "modification", "bonus", "team"));
  EXPECT_EQ(At(steps, "5/sums_up_to/team_b"), estimate);

  // A substitution during the playback has no effect, and Ann being ready is not enough as long as
  // Bob is not. She hears nothing for 15 seconds, and in the next one the match goes on without
  // waiting for him.
  Do(ann, "PickSubstitute");
  Send(ann, "RoundEvalReady");
  Wait(15);
  EXPECT_THAT(ann.Heard(), IsEmpty());
  Wait(1);
  EXPECT_EQ(At(Last(ann), "team_b_score"), Value(1));
  EXPECT_EQ(At(Last(bob), "team_a_score"), Value(1)) << "each finds himself in team A";
}

TEST_F(ClassicMatch, IllegalRequestsChangeNothingAndLeaveNobodyLocked) {
  Person& stranger = NewPerson();
  KickOff();
  EXPECT_NE(stranger.Join(uid), "");
  // The refusal comes from Ann, who is already playing. The stranger is listed before her and must
  // not stay reserved for a match that never began.
  EXPECT_THROW(StartClassicMatch({.players = {stranger.player, ann.player}}), Refusal);
  EXPECT_TRUE(stranger.player.IsFree());
  const Value boards = At(Last(bob), "players/1/slots");
  Send(stranger, "Surrender");
  // Ann takes part in a match, but the scope names another one, so this must not end hers.
  ann.Send(Prefix + "Surrender", {{"scope", "match_other"}});

  Random random(3);
  // Mixes numbers out of range, a bench slot, a text, a list and null, so that range checks as
  // well as type checks are met.
  const Value junk[] = {-1, 16, 21, 1 << 30, "0", ValueList{1, 2}, Value()};
  const auto any = [&] { return junk[random.Below(std::size(junk))]; };
  const char* names[] = {"PickCard",         "PickAod",        "PickSubstitute",    "PickPenaltyShooter",
                         "PickOpponentCard", "RoundEvalReady", "PreviewPickEffect", "AbortPickAod"};
  // The eight names take turns, so each is tried 25 times with new junk. Ann's requests are well
  // formed but come while it is Bob's turn.
  for (int i = 0; i < 200; ++i) {
    Send(bob, names[i % 8],
         {{"slot", any()},
          {"aod", "A"},
          {"out_slot", any()},
          {"from_slot", any()},
          {"to_slot", any()},
          {"additionals", any()}});
    Send(ann, names[i % 8], {{"slot", 0}, {"aod", "A"}});
  }
  Frames(4);
  // Do empties the inboxes first, so the state compared below is the answer to this last refused
  // request.
  Do(bob, "PickSubstitute", {{"out_slot", 0}, {"from_slot", 0}, {"to_slot", 0}});
  EXPECT_EQ(At(Last(bob), "players/1/slots"), boards);
  EXPECT_FALSE(At(Last(bob), "required_action/pick_card").IsNull());
  EXPECT_THAT(ann.Heard(), IsEmpty());

  Do(bob, "PickCard", {{"slot", 0}});
  // Offers Ann's keeper as Bob's bonus, a card that he does not hold.
  const ValueDictionary foreign{{"type", "bonus"}, {"card_id", PlayedLineup(ann.player)->slots[0]}};
  Do(bob, "PickAod", {{"aod", "A"}, {"additionals", ValueList{Value(foreign)}}});
  // The refused add-on brings Bob one state without a request and another that still asks for the
  // letter of slot 0, so he can choose again.
  EXPECT_FALSE(bob.Take(State)->Has("required_action"));
  EXPECT_EQ(At(Last(bob), "required_action/pick_aod/slot"), Value(0));
  EXPECT_THAT(results, IsEmpty());
}

TEST_F(ClassicMatch, ATurnHasOneClockAndThreeTimeoutsInARowLose) {
  KickOff();
  Wait(10);
  Do(bob, "PickCard", {{"slot", 0}});
  Do(bob, "AbortPickAod");
  // Picking a card and taking it back does not restart the clock. After 10 seconds and a few
  // frames, between 18000 and 20000 milliseconds are left.
  EXPECT_NEAR(At(Last(bob), "required_action/pick_card/cd/left").As<int>(), 19000, 1000);
  Do(bob, "PickCard", {{"slot", 0}});
  const Value partner = At(Last(bob), "required_action/pick_aod/additionals/0");
  // The preview tells the server which add-on Bob has in mind. When his time runs out, the card is
  // played together with it.
  Do(bob, "PreviewPickEffect",
     {{"additionals",
       ValueList{ValueDictionary{{"type", At(partner, "type")},
                                 {"card_id", At(partner, "possible_card_ids").As<std::vector<int>>()[0]}}}}});
  Wait(20);
  EXPECT_FALSE(Last(bob, Prefix + "Timeout").IsNull());
  const auto played = At(Last(ann), "players/1/pick/slots").As<std::vector<int>>();
  EXPECT_EQ(played.size(), 2u) << "the card that he held, and its partner";
  EXPECT_EQ(played.front(), 0);

  const Value state = Last(ann);
  ann.onMessage = [&](const Person::Message& message) {
    if (message.command == State) Respond(ann, message.content);
  };
  // This state arrived before the handler was set, so it has to be answered by hand or Ann would
  // let her own time run out.
  Respond(ann, state);
  // Nobody confirms the playbacks, so they run their full time, and the wait must cover them as
  // well as two more turns of Bob.
  Wait(200);
  EXPECT_EQ(std::ranges::count(bob.inbox, Prefix + "Timeout", &Person::Message::command), 3);
  EXPECT_EQ(At(Last(ann, Finished), "self_won"), Value(true));
  EXPECT_EQ(bob.player.Coins(), 300);
}

TEST_F(ClassicMatch, WhenTimeIsUpACardIsPlayedEvenIfASubstituteWouldBeBetter) {
  Rules::Lineup lineup = Rules::LineupFor("norrhamn", 2000);
  // Puts the card with the highest attack on the first bench slot, so that bringing it on looks
  // better than playing a card.
  lineup.slots[Rules::FieldSlots] = (*std::ranges::max_element(Rules::AllPlayers(), {}, [](auto* card) {
                                      return card->values.attack;
                                    }))->id;
  for (std::uint32_t chance = 0; chance < 6; ++chance) {
    uid = StartClassicMatch({.players = {ann.player, bob.player}},
                            {.lineups = {lineup, lineup}, .seed = chance});
    SitDown(ann);
    SitDown(bob);
    while (Last(ann, Prefix + "Timeout").IsNull() && Last(bob, Prefix + "Timeout").IsNull()) Wait(1);
    // One of the two must have a card on the table. A substitution made for the absent player
    // would leave both picks empty.
    EXPECT_FALSE(At(Last(ann), "players/0/pick").IsNull() && At(Last(ann), "players/1/pick").IsNull())
        << chance;
    DecideMatch(ann.player, 1, 0);
    // An old timeout in an inbox would end the waiting loop of the next pass at once.
    ann.inbox.clear();
    bob.inbox.clear();
  }
}

TEST_F(ClassicMatch, ReturningPlayersFindTheMatchUnchangedAndSixtySecondsAwayLose) {
  KickOff();
  Do(bob, "PickCard", {{"slot", 0}});
  const Value before = At(Last(bob), "players/1/slots");
  bob.Heard();
  bob.Disconnect();
  EXPECT_EQ(At(Last(ann), "players/1/busy/type"), Value("reconnect"));
  // Longer than a whole turn. The clock check further down shows that Bob's time stood still while
  // he was away.
  Wait(40);

  bob.LogIn("de");
  // Logging in alone does not bring the match back. It is announced once the client says that it
  // is ready.
  EXPECT_THAT(bob.Heard(), testing::Not(testing::Contains("Match.GameStart")));
  bob.Send("ClientReady");
  EXPECT_THAT(bob.Heard(), ElementsAre("Match.GameStart", "Shop.UpdateCoins", "ClientReady"));
  SitDown(bob);
  EXPECT_EQ(At(Last(bob), "players/1/slots"), before);
  EXPECT_GT(At(Last(bob), "required_action/pick_aod/cd/left").As<int>(), 27000);
  EXPECT_EQ(bob.inbox.back().command, Prefix + "PickCard");

  // Another "PickCard" would cost his preview the add-ons that he has chosen.
  bob.Heard();
  ann.Leave(uid);
  SitDown(ann);
  // Bob gets one state for her leaving and one for her return.
  EXPECT_THAT(bob.Heard(), ElementsAre(State, State));

  // Whoever is asked may play while the other is away.
  ann.Leave(uid);
  Do(bob, "PickAod", {{"aod", "D"}});
  SitDown(ann);
  EXPECT_EQ(At(Last(ann), "required_action/pick_card/restricted_aod"), Value("A"));
  bob.Disconnect();
  Do(ann, "PickCard", {{"slot", 0}});
  EXPECT_EQ(At(Last(ann), "required_action/pick_aod/cd/paused"), Value(true));
  Do(ann, "PickAod", {{"aod", "A"}});
  EXPECT_FALSE(At(Last(ann), "players/0/pick").IsNull());
  // Absences add up: 40 seconds earlier and 17 now are still below 60, and the 3 seconds after
  // that, with the frames in between, pass the limit.
  Wait(17);
  EXPECT_TRUE(Last(ann, Prefix + "RoundEval").IsNull()) << "the duel waits for both";
  EXPECT_THAT(results, IsEmpty());
  Wait(3);
  EXPECT_EQ(At(Last(ann, Finished), "message"),
            Value(bob.player.Name() + " was away for too long. The match earns you 100 coins."));
  EXPECT_EQ(ann.player.Coins(), 400);
  ExpectNothingLeft();
  bob.Connect("de");
  EXPECT_EQ(bob.Await("Server.Message").Get("msg"),
            Value("Du warst zu lange weg und hast dein Spiel gegen " + ann.player.Name() + " verloren."));
}

TEST_F(ClassicMatch, LosingTheConnectionDuringAPlaybackCountsAsSeeingItAndTheOpponentSeesItsEnd) {
  KickOff();
  PlayKeeper(bob, "D");
  PlayKeeper(ann, "A");
  ann.Heard();
  // Bob never sends "RoundEvalReady". His new connection stands in for it, so Ann's confirmation
  // alone starts round 2.
  bob.Connect();
  SitDown(bob);
  EXPECT_THAT(ann.Heard(), IsEmpty());
  Do(ann, "RoundEvalReady");
  EXPECT_EQ(At(Last(bob), "round_number"), Value(2));
}

TEST_F(ClassicMatch, WhoLeavesDuringTheLastPlaybackIsToldTheResultAfterwards) {
  const Player other = Server().players.ComputerByLot(Strength::Champion);
  Open(other);
  bool isLast = false;
  ann.onMessage = [&](const Person::Message& message) {
    if (message.command == State) Respond(ann, message.content);
    if (message.command != Prefix + "RoundEval") return;
    // The state comes directly before the playback, so the newest one already carries the round
    // that is being shown. The last playback is left unconfirmed, to have Ann leave in the middle
    // of it.
    isLast = At(Last(ann), "round_number") == Value(8);
    if (!isLast) Send(ann, "RoundEvalReady");
  };
  SitDown(ann);
  for (int frame = 0; frame < 2000 && !isLast; ++frame) Frame(0.25);
  ann.Disconnect();
  Frames(4);
  ASSERT_THAT(results, testing::SizeIs(1));
  EXPECT_EQ(results[0].sides[0].outcome, Outcome::Loss);
  ann.Connect();
  EXPECT_EQ(ann.Await("Server.Message").Get("msg"),
            Value("You lost your match against " + other.Name() + " while you were away."));
}

TEST_F(ClassicMatch, WhoHasWonWhileHeWasAwayIsToldBeforeHisRewardsAndAlsoIfTheyFail) {
  bool fails = false;
  Server().events.On<MatchEnded>([&](const MatchEnded& event) {
    // Posted before the listener may throw. In the failing case this message must not reach Ann,
    // while the news of her win still does.
    event.own.player.Post("Achievement.Receive", {});
    if (fails) throw std::runtime_error("broken listener");
  });
  const auto popups = [&] {
    Open(Server().players.ComputerByLot(Strength::Rookie));
    ann.Disconnect();
    DecideMatch(ann.player, 1, 0);
    ann.Connect();
    std::vector<std::string> heard = ann.Heard();
    // Keeps only the two commands whose order matters here, as a login brings other messages too.
    std::erase_if(heard, [](const std::string& command) {
      return command != "Server.Message" && command != "Achievement.Receive";
    });
    return heard;
  };
  EXPECT_THAT(popups(), ElementsAre("Server.Message", "Achievement.Receive"));
  fails = true;
  EXPECT_THAT(popups(), ElementsAre("Server.Message"));
  EXPECT_TRUE(TakeLog("broken listener"));
}

TEST_F(ClassicMatch, BeforeTheFirstRoundNobodySurrendersAndNothingIsPaid) {
  Open(bob.player);
  SitDown(ann);
  // Neither ends the match nor counts against Ann. Bob never sits down, so after the wait she
  // wins, but without coins.
  Do(ann, "Surrender");
  Wait(60);
  EXPECT_EQ(At(Last(ann, Finished), "self_won"), Value(true));
  EXPECT_EQ(ann.player.Coins(), 300);
  EXPECT_EQ(results.size(), 1u);
  ExpectNothingLeft();
}

TEST_F(ClassicMatch, TheCrownGoesFromTheChampionToWhoeverBeatsItsWearer) {
  // Collects the flags as text in a fixed order, team 0 before team 1 and received, given, kept
  // within each, so one comparison also shows that no other flag is set.
  const auto crowns = [&] {
    Frames(4);
    std::string told;
    for (const char* team : {"teams/0", "teams/1"})
      for (const std::string flag : {"received", "given", "kept"})
        if (At(Last(ann, Finished), team + ("/users/0/crown/" + flag)) == Value(true))
          told += team + (" " + flag + ";");
    return told;
  };
  const Player champion = Server().players.ComputerByLot(Strength::Champion);
  Open(champion);
  DecideMatch(ann.player, 3, 1);
  EXPECT_EQ(crowns(), "teams/0 received;teams/1 given;");
  EXPECT_EQ(At(Last(ann, Finished), "xp_progress/previous_xp"), Value(0));
  EXPECT_EQ(At(Last(ann, Finished), "xp_progress/current_xp"), Value(100));
  Open(champion);
  DecideMatch(ann.player, 0, 1);
  // Ann keeps her crown although she lost to the champion, and he has one to keep as well.
  EXPECT_EQ(crowns(), "teams/0 kept;teams/1 kept;");

  KickOff();
  Do(ann, "Surrender");
  EXPECT_EQ(crowns(), "teams/0 given;teams/1 received;");
  Open(bob.player);
  DecideMatch(bob.player, 2, 2);
  // A draw moves nothing, so Bob keeps what he won from Ann.
  EXPECT_EQ(crowns(), "teams/1 kept;");
}

TEST_F(ClassicMatch, ChatReachesBothOnceInNineSeconds) {
  KickOff();
  ann.Heard();
  // Only 3 gets through: 12 is refused without using up the interval, and 4 comes too soon after
  // 3.
  for (const int message : {12, 3, 4}) Send(bob, "PublicChat.Send", {{"msg", message}});
  Wait(9);
  EXPECT_EQ(At(Last(ann, Prefix + "PublicChat.Receive"), "msg"), Value(3));
  Wait(1);
  Do(bob, "PublicChat.Send", {{"msg", 5}});
  EXPECT_EQ(At(Last(bob, Prefix + "PublicChat.Receive"), "msg"), Value(5));
}

TEST_F(ClassicMatch, AFriendlyTakesOverItsRoomAndPaysNothing) {
  Server().rooms.Open("challenge");
  ann.Join("challenge");
  uid = StartClassicMatch({.players = {ann.player, bob.player},
                           .occasion = Occasion::Challenge,
                           .friendly = true,
                           .uid = "challenge"});
  // The match takes the uid it is given instead of a new one, so Ann stays in the room she has
  // already joined.
  EXPECT_EQ(At(ann.Await("Match.GameStart"), "match/uid"), Value("challenge"));
  EXPECT_TRUE(ann.IsIn("challenge"));
  EXPECT_NE(NewPerson().Join("challenge"), "");
  DecideMatch(ann.player, 1, 0);
  EXPECT_EQ(ann.player.Coins(), 300);
  ExpectNothingLeft();
}

TEST_F(ClassicMatch, ACupsMatchKeepsHimInTheCupAndSurvivesAFailingListener) {
  ann.player.Begin(Whereabouts::Cup);
  Server().events.On<MatchEnded>([](const MatchEnded&) { throw std::runtime_error("broken listener"); });
  // The entries in tracking and finished are expected again in the final message, next to what the
  // match itself puts there.
  uid = StartClassicMatch({.players = {ann.player, Server().players.ComputerByLot(Strength::Rookie)},
                           .occasion = Occasion::Cup,
                           .tracking = {{"cup_phase", 2}},
                           .finished = {{"back_to_cup_room_uid", "cup"}}});
  DecideMatch(ann.player, 1, 0);
  const ValueDictionary finished = ann.Await(Finished);
  EXPECT_TRUE(TakeLog("broken listener"));
  EXPECT_EQ(finished.Get("back_to_cup_room_uid"), Value("cup"));
  EXPECT_EQ(At(finished, "tracking/cup_phase"), Value(2));
  EXPECT_EQ(finished.Get("message"), Value(ann.player.Text("match.not_paid")));
  EXPECT_EQ(ann.player.Coins(), 300);
  EXPECT_EQ(ann.player.Where(), Whereabouts::Cup);
}

TEST_F(ClassicMatch, AResultThatCantBeSavedIsExplainedAndPaidLater) {
  bool isFull = true;
  Server().events.On<MatchEnded>([&](const MatchEnded&) {
    // The hook throws while the result is being saved, after the listeners have run. The flag is
    // read anew at each attempt, so clearing it lets a later one succeed.
    if (isFull) Server().database.BeforeCommit([] { throw std::runtime_error("disk is full"); });
  });
  uid = StartClassicMatch({.players = {ann.player, Server().players.ComputerByLot(Strength::Rookie)}});
  EXPECT_ANY_THROW(DecideMatch(ann.player, 1, 0));
  Skip(std::chrono::seconds(6));
  EXPECT_EQ(ann.Await("Server.Message").Get("msg"), Value(ann.player.Text("server.failed")));
  EXPECT_TRUE(TakeLog("disk is full"));
  EXPECT_EQ(ann.player.Coins(), 300);

  isFull = false;
  // Nobody decides the match again. It repeats the saving by itself within these seconds, and only
  // then are the coins paid.
  Skip(std::chrono::seconds(6));
  ann.Await(Finished);
  EXPECT_GT(ann.player.Coins(), 300);
}

}  // namespace
