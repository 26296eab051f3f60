/*
 * Follows players through the search for an opponent: they join a room, search, are paired,
 * confirm within ten seconds and get a match. The fixture reduces the state messages to single
 * words, so a test can compare a whole course of events. Besides the plain course, the tests cover
 * a lone player, one side dropping out, a team sold in between, a failing disk and requests that
 * are refused. Again and again they check that nobody stays busy after a search or match has come
 * to nothing.
 */
#include "backend/commands/lobbies/PreMatch.h"
#include "tests/game/ServerTest.h"

using namespace std::chrono_literals;
using Backend::Whereabouts;
using testing::ElementsAre;
using testing::IsEmpty;

class LobbiesTest : public ServerTest {
 protected:
  static constexpr const char *Room = "lobby_unlimited", *Request = "Lobby.Matchmaking.Request",
                              *Abort = "Lobby.Matchmaking.Abort", *Confirm = "Lobby.Matchmaking.ConfirmMatch";

  Person& NewSearcher() {
    Person& person = NewPerson();
    // Being in the room comes first, since a search from outside is refused. Two searchers made
    // one after the other are paired at once.
    EXPECT_EQ(person.Join(Room), "");
    person.Ask(Request);
    return person;
  }
  // The states that the player has been sent since the last call, each as one word.
  std::vector<std::string> States(Person& person) {
    // A few frames let messages on their way arrive before the queue is emptied.
    Frames(4);
    std::vector<std::string> states;
    while (const auto state = person.Take("Lobby.Matchmaking.State")) {
      const auto& participation = state->At("participation").As<ValueDictionary>();
      if (const auto* found = participation.Get("match_found").If<ValueDictionary>()) {
        const bool isOver = found->At("cd").As<ValueDictionary>().At("left") == Value(0);
        const bool isOpen = found->At("requires_confirmation") == Value(true);
        // Confirmation is looked at first, so a confirmed match counts as such whatever its
        // countdown shows.
        states.push_back(!isOpen ? "confirmed" : isOver ? "missed" : "found");
      } else if (const auto* searching = participation.Get("searching_match").If<ValueDictionary>()) {
        // Both kinds of searching have the same form and differ only in their message, which is in
        // the player's language.
        states.push_back(searching->At("message") == Value(person.player.Text("lobby.searching"))
                             ? "searching"
                             : "lonely");
      } else {
        states.push_back("out");
      }
    }
    return states;
  }
  Backend::MatchTable* TableOf(const Person& person) {
    return Server().Feature<Backend::Matches>().Of(person.player);
  }
};

TEST_F(LobbiesTest, TwoArePairedAtOnceAndPlayWhenBothHaveConfirmed) {
  Person &ann = NewSearcher(), &bob = NewSearcher(), &cem = NewSearcher();
  ann.Ask(Confirm);
  // Searching again after confirming changes nothing and just repeats the state, hence "confirmed"
  // twice. In the same way cem's confirmation without a match repeats "searching".
  ann.Ask(Request);
  cem.Ask(Confirm);
  EXPECT_THAT(States(ann), ElementsAre("searching", "found", "confirmed", "confirmed"));
  // One confirmation isn't enough for a table.
  EXPECT_EQ(TableOf(ann), nullptr);

  bob.Ask(Confirm);
  EXPECT_THAT(States(bob), ElementsAre("found", "out"));
  EXPECT_THAT(States(ann), ElementsAre("out"));
  EXPECT_THAT(States(cem), ElementsAre("searching", "searching"));
  ASSERT_NE(TableOf(ann), nullptr);
  EXPECT_EQ(TableOf(ann), TableOf(bob));

  EXPECT_TRUE(ann.IsRefused(Request, {}, "club.busy.match"));
  EXPECT_TRUE(ann.IsRefused("GameLobbies.CanEnter", {{"lobby_uid", "unlimited"}}, "club.busy.match"));
  // Longer than the time for confirming: a countdown that outlived the start would report a missed
  // match here.
  Skip(11s);
  EXPECT_THAT(States(ann), IsEmpty());
}

TEST_F(LobbiesTest, TheComputerStepsInForSomebodyAlone) {
  Person& ann = NewSearcher();
  Skip(3s);
  // The hint that nobody is there comes after more than three seconds and by the seventh, and the
  // computer is offered by the eighth. Skipping in steps shows that neither comes early.
  EXPECT_THAT(States(ann), ElementsAre("searching"));
  Skip(1s);
  Skip(3s);
  EXPECT_THAT(States(ann), ElementsAre("lonely"));
  Skip(1s);
  EXPECT_THAT(States(ann), ElementsAre("found"));
  ann.Ask(Confirm);
  // The computer needs no confirmation, so ann's alone starts the match.
  const ValueDictionary start = ann.Await("Match.GameStart");
  EXPECT_EQ(start.At("tracking").As<ValueDictionary>().At("match_type"), Value("1vs1"));
  EXPECT_EQ(TableOf(ann)->SeatOf(ann.player), 0);
}

TEST_F(LobbiesTest, WhoDropsOutIsFreeAndTheOtherSearchesOn) {
  const std::pair<const char*, std::function<void(Person&)>> ways[] = {
      {"aborts", [](Person& bob) { bob.Ask(Abort); }},
      {"leaves", [](Person& bob) { bob.Leave(Room); }},
      {"loses the connection", [](Person& bob) { bob.Disconnect(); }},
      {"doesn't confirm", [this](Person&) { Skip(10s); }}};
  Person& ann = NewSearcher();
  for (const auto& [name, dropOut] : ways) {
    SCOPED_TRACE(name);
    Person& bob = NewSearcher();
    // Ann has confirmed in each round, which is why she goes on searching when the other drops
    // out. In the last part she hasn't, and both are out.
    ann.Ask(Confirm);
    States(ann);
    dropOut(bob);
    EXPECT_THAT(States(ann), ElementsAre("searching"));
    EXPECT_TRUE(bob.player.IsFree());
    if (!bob.IsConnected()) continue;
    const auto states = States(bob);
    EXPECT_EQ(states.back(), "out");
    // The comparison gives 1 for the way that lets the time run out and 0 for the others, which
    // must not report a missed match.
    EXPECT_EQ(std::ranges::count(states, "missed"), name == std::string("doesn't confirm"));
  }

  Person& last = NewSearcher();
  Skip(10s);
  EXPECT_THAT(States(ann), ElementsAre("found", "missed", "out"));
  EXPECT_THAT(States(last), ElementsAre("found", "missed", "out"));
}

TEST_F(LobbiesTest, OnlyThePlayerWhoHasSoldHisTeamDuringTheSearchIsOut) {
  Person& ann = NewSearcher();
  // The teams are checked at the second confirmation, so both orders are tried: the one without a
  // team may be the first or the last to confirm.
  for (const bool confirmsFirst : {true, false}) {
    Person& bob = NewSearcher();
    for (const auto& [card, copies] : bob.player.Cards())
      bob.player.Take({.cards = std::vector(copies, card)});
    for (Person* person : {confirmsFirst ? &bob : &ann, confirmsFirst ? &ann : &bob}) person->Ask(Confirm);
    // Ann did nothing wrong and keeps her search, which also gives the next round its opponent.
    EXPECT_EQ(States(ann).back(), "searching");
    EXPECT_EQ(States(bob).back(), "out");
    EXPECT_TRUE(bob.player.IsFree());
    EXPECT_EQ(bob.Await("Server.Message").Get("msg"), Value(bob.player.Text("lineups.none_valid")));
  }
}

TEST_F(LobbiesTest, AMatchThatCantBeSavedKeepsNobody) {
  Person &ann = NewSearcher(), &bob = NewSearcher(), &cem = NewPerson(), &dan = NewPerson();
  // A second way into a match, through a room where both sit down and are ready. Their start is
  // due while the disk is full, just like that of the pair from the search.
  const Value room = Backend::OpenPreMatch({.players = {cem.player, dan.player}}).At("uid");
  const ValueDictionary inRoom{{"scope", "match_" + room.As<std::string>()}};
  for (Person* person : {&cem, &dan}) {
    EXPECT_EQ(person->Join(room.As<std::string>()), "");
    person->Ask("Match.Pre.Sit", inRoom);
    person->Ask("Match.Pre.ToggleReady", inRoom);
  }
  OnFullDisk([&] {
    ann.Ask(Confirm);
    EXPECT_TRUE(bob.Ask(Confirm).Has("error"));
    // Time for the room's start to be tried and to fail before the disk works again.
    Skip(4s);
  });
  Skip(10s);
  // Takes ann out of a search that may still go on, as that would count as busy.
  ann.Ask(Abort);
  for (const Person* person : {&ann, &bob, &cem, &dan}) EXPECT_TRUE(person->player.IsFree());
}

TEST_F(LobbiesTest, WhatCantBePlayedIsRefused) {
  Person& ann = NewPerson();
  const auto versus = [](const char* ai) {
    return ValueDictionary{{"game_type", "unlimited"}, {"ai_uid", ai}};
  };
  EXPECT_TRUE(ann.IsRefused(Request, {}, "lobby.not_inside"));
  EXPECT_TRUE(ann.IsRefused("GameLobbies.CanEnter", {{"lobby_uid", "reality"}}, "lobby.closed"));
  EXPECT_TRUE(ann.IsRefused("Match.Pre.CreateVsAi", versus("legend"), "lobby.unknown_opponent"));

  Person& bob = NewSearcher();
  // A search also blocks a match against the computer, and the refusal must leave the search
  // running.
  EXPECT_TRUE(bob.IsRefused("Match.Pre.CreateVsAi", versus("rookie"), "club.busy.searching"));
  EXPECT_EQ(bob.player.Where(), Whereabouts::Searching);

  for (const auto& [card, copies] : ann.player.Cards()) ann.player.Take({.cards = std::vector(copies, card)});
  // Without cards there is no valid line-up, and both the question and joining itself are refused.
  EXPECT_TRUE(ann.IsRefused("GameLobbies.CanEnter", {{"lobby_uid", "unlimited"}}, "lineups.none_valid"));
  EXPECT_NE(ann.Join(Room), "");
}
