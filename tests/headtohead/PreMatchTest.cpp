/*
 * Covers the room in which two players sit down and get ready before a match. The server opens the
 * room, the client is sent to its section, and the other player joins and sits down by commands of
 * his own. When both are ready a countdown runs, and the match begins unless someone takes it back
 * or leaves. The tests end the room in each phase and check where the guest is then, what he is
 * told and whether he is free again.
 */
#include "backend/commands/lobbies/PreMatch.h"
#include "tests/headtohead/HeadToHeadTest.h"

using Backend::Player;

class PreMatchTest : public HeadToHeadTest {
 protected:
  static constexpr const char* Room = "Dashboard, PreMatch";

  // Opens the room on the server first, since the section needs its match. The uid is kept for the
  // other methods, which join the room and address commands by it, so this has to be called before
  // them.
  void Enter(const Player& creator, const Player& other, const char* gameType = "head_to_head") {
    const auto match = Make<Core::Models::MatchInfo>(
        Backend::OpenPreMatch({.players = {creator, other}, .gameType = gameType}));
    uid = match->uid();
    Get<Qel::Sections::ISwitcher>()->To("PreMatch", match);
    Do("wait 0");
  }
  void Ask(Person& person, const std::string& command, ValueDictionary request = {}) {
    request["scope"] = "match_" + uid;
    person.Ask("Match.Pre." + command, request);
    Do("wait 0");
  }
  void Seat(Person& person) {
    EXPECT_EQ(person.Join(uid), "");
    // Seats are counted from the asker's side: bob asks for seat 0, and the guest is at index 1 in
    // the update that bob gets.
    Ask(person, "Sit", {{"seat", 0}});
  }

  std::string uid;
};

TEST_F(PreMatchTest, TheGameBeginsWhenBothStayReady) {
  Person& bob = NewPerson();
  const double opened = program->time->Seconds();
  Enter(Me(), bob.player);
  EXPECT_NE(NewPerson().Join(uid), "");
  Seat(bob);
  const auto second = bob.Await("Match.Pre.Update").At("seats").As<ValueList>()[1].As<ValueDictionary>();
  EXPECT_EQ(second.At("user").As<ValueDictionary>().At("uid"), Value(Uid())) << "his own place is the first";
  // Bob didn't create the match, so his kick must have no effect. The rest of the test needs the
  // guest in his seat.
  Ask(bob, "Kick", {{"user_uid", Uid()}});
  Ask(bob, "ToggleReady");
  Step("click BeReady", "wait 0.4");
  ClickOn(*program->runtime.System<Scene>().Find("BeReady"));  // a double click counts once
  EXPECT_TRUE(Shows("match.pre.info_with_activates"));
  // This click takes the readiness back. Four seconds are longer than the countdown, and still no
  // match has begun.
  Do("click BeReady", "wait 4");
  EXPECT_TRUE(Shows("match.pre.info_with_cancel"));

  // They are ready just before the room's time is up, and the last request is never answered.
  program->journey.Frame(118 - (program->time->Seconds() - opened));
  Do("click BeReady");
  // From here on the server answers no toggle. The next click would take the readiness back, but
  // it stays an open request, and the match begins regardless.
  Server().On("Match.Pre.ToggleReady", [](Backend::Call&) {});
  Do("click BeReady");
  Await(Phase::Wait);
  EXPECT_TRUE(Server().rooms.Has(uid, Me())) << "the match has the same room";
}

TEST_F(PreMatchTest, WhoeverComesAtTheLastMomentHasTimeToGetReady) {
  Person& bob = NewPerson();
  Enter(Me(), bob.player);
  // Bob sits down 118 seconds after the opening. At 118 + 20 = 138 the room is still open, at 158
  // it is gone, so his coming has extended its time.
  program->journey.Frame(118);
  Seat(bob);
  Do("wait 20");
  EXPECT_EQ(Place(), Room);
  Do("wait 20");
  EXPECT_EQ(Place(), Home);
}

TEST_F(PreMatchTest, AComputerPlayerSitsDownAndGetsReady) {
  Enter(Me(), Server().players.ComputerByLot(Backend::Strength::Rookie), "unlimited");
  Do("click BeReady", "wait 8");
  EXPECT_EQ(Place(), "Dashboard, Game");
}

TEST_F(PreMatchTest, WhoIsKickedOrCalledOffIsToldAndIsFree) {
  Person& bob = NewPerson();
  // Bob kicks the guest, leaves, or is ready while the guest lets two minutes pass.
  const std::pair<std::function<void()>, const char*> ends[] = {
      {[&] { Ask(bob, "Kick", {{"user_uid", Uid()}}); }, "match.pre.got_kicked"},
      {[&] { bob.Leave(uid); }, "match.pre.match_cancelled"},
      {[&] { Ask(bob, "ToggleReady"), program->journey.Frame(60), program->journey.Frame(60); },
       "match.pre.match_cancelled"}};
  for (const auto& [end, notice] : ends) {
    // Bob is the creator here, which allows him to kick.
    Enter(bob.player, Me());
    Seat(bob);
    ASSERT_EQ(Place(), Room);
    EXPECT_FALSE(Me().IsFree());
    end();
    Do("wait 1");
    EXPECT_TRUE(Shows(notice));
    Do("click Ok");
    EXPECT_EQ(Place(), Home);
    EXPECT_TRUE(Me().IsFree());
    // Bob has to be free as well before the next round opens a room with him.
    bob.Leave(uid);
    EXPECT_TRUE(bob.player.IsFree());
  }
}

TEST_F(PreMatchTest, WhoeverLeavesCallsTheMatchOffAndOnlyTheOtherIsTold) {
  Person& bob = NewPerson();
  for (const std::string from : {"World.Home", "ManageLineups"}) {
    Get<Qel::Sections::ISwitcher>()->To(from);
    Do("wait 0");
    // The guest is once the creator and once the one invited, as leaving must call the match off
    // from either side.
    from == "World.Home" ? Enter(Me(), bob.player) : Enter(bob.player, Me());
    Seat(bob);
    bob.Heard();
    Do("click Back");
    EXPECT_EQ(Place(), "Dashboard, " + from);
    EXPECT_FALSE(Shows("match.pre.match_cancelled"));
    EXPECT_TRUE(bob.Take("Match.Pre.Cancelled"));
    EXPECT_TRUE(Me().IsFree() && bob.player.IsFree());
  }
}

TEST_F(PreMatchTest, WhoeverLeavesAtTheLastMomentIsNotDrawnIntoTheMatch) {
  Person& bob = NewPerson();
  // The editor for the lent cards opens a second after the countdown.
  for (const auto& [gameType, seconds] : {std::pair("head_to_head", "2.8"), {"pick_from_random", "3.4"}}) {
    Enter(Me(), bob.player, gameType);
    Seat(bob);
    Do("click BeReady");
    // Sent directly, because the fixture's Ask would let the game run on before the measured wait
    // begins.
    bob.Send("Match.Pre.ToggleReady", {{"scope", "match_" + uid}});
    Step(std::string("wait ") + seconds);
    // The two seconds reach past the moment at which the match would have begun.
    Do("click Back", "wait 2");
    EXPECT_EQ(Place(), Home);
  }
}

TEST_F(PreMatchTest, ARandomLineupIsExplained) {
  const Player bob = NewPerson().player;
  for (const auto& [gameType, hasSecondMode] :
       {std::pair("unlimited", true), {"pick_from_random", true}, {"pick_from_random", false}}) {
    Me().Push("GameConfig", {{"head_to_head", ValueDictionary{{"enabled", hasSecondMode}}}});
    Do("wait 0");
    Enter(Me(), bob, gameType);
    // The view compares the characters; two plain pointers would be compared by address.
    const bool isRandom = std::string_view(gameType) != "unlimited";
    EXPECT_EQ(Shows("match.pre.random_with_classic"), isRandom && hasSecondMode);
    EXPECT_EQ(Shows("match.pre.random_without_classic"), isRandom && !hasSecondMode);
    Do("click Back");
  }
}

TEST_F(PreMatchTest, ARefusedRoomLeadsBack) {
  const Player bob = NewPerson().player;
  Server().interventions.Next("room", {.error = "No"});
  Enter(Me(), bob);
  Do("click Ok");
  EXPECT_EQ(Place(), Home);
}
