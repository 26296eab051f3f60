/*
 * Follows a guest from home through the lobby or the list of computer opponents to the start of a
 * match. Entering the lobby starts a search at once; a match that is found has to be confirmed,
 * and going back or losing the connection ends it all. The tests steer this from both sides, with
 * clicks in the client and with a second person, pushed states or altered answers at the server.
 * They then check the screen, the place and whether the server regards the player as free.
 */
#include "backend/commands/match/MatchTable.h"
#include "headtohead/lobbies/IEntry.h"
#include "headtohead/lobbies/controllers/LobbyController.h"
#include "headtohead/lobbies/controllers/MatchmakingController.h"
#include "headtohead/lobbies/views/CreateAiMatch.h"
#include "tests/game/Census.h"
#include "tests/game/JourneyTest.h"

using Backend::Intervention;
using Backend::Whereabouts;

// From home to the start of a match.
class LobbyTest : public JourneyTest {
 protected:
  static constexpr const char *Lobby = "Dashboard, GameLobby", *Computers = "Dashboard, CreateAIMatch",
                              *Pitch = "Dashboard, Game";

  LobbyTest() {
    Start();
    Do("click Guest");
  }
  void EnterLobby() { Do("click Classic", "click PlayClassic"); }
  void EnterComputers() { Do("click Classic", "click TrainClassic"); }
  // Replaces the whole content of the next such answer. The content is captured by value, because
  // the change is applied only when that answer is sent, after this method has returned.
  void ChangeNext(const char* message, ValueDictionary content) {
    Server().interventions.Next(message,
                                {.change = [content](ValueDictionary& answer) { answer = content; }});
  }
  void Push(const ValueDictionary& state) {
    Me().Push("Lobby.Matchmaking.State", state);
    Do("wait 0");
  }
  // Compares with the text that the server makes for this player, number included, so a text with
  // another count doesn't pass.
  bool ShowsServers(const char* key) { return Shows(Me().Text(key, {{"count", 3}})); }
};

TEST_F(LobbyTest, AloneThePlayerMeetsTheComputer) {
  EnterLobby();
  EXPECT_EQ(Place(), Lobby);
  EXPECT_TRUE(ShowsServers("lobby.searching"));
  EXPECT_TRUE(ShowsServers("lobby.unrated.other"));
  EXPECT_FALSE(Shows("lobby.competitive"));

  Do("click Abort");
  EXPECT_TRUE(Me().IsFree());
  EXPECT_FALSE(Shows("lobby.searching.title"));
  // The computer steps in after a while: announced at 4 seconds, found by 4 + 2 = 6. Left
  // unconfirmed, the match is gone 10 seconds later. The wait of 8 seconds further down falls
  // between the two.
  Do("click Participate", "wait 4");
  EXPECT_TRUE(ShowsServers("lobby.stepping_in"));
  Do("wait 2");
  EXPECT_TRUE(Shows("lobby.found.title"));
  EXPECT_FALSE(Shows("lobby.idle.missed"));
  Do("wait 10");
  EXPECT_FALSE(Shows("lobby.found.title"));
  EXPECT_TRUE(Shows("lobby.idle.missed"));

  Do("click Participate", "wait 8", "click Confirm");
  EXPECT_EQ(Place(), Pitch);
}

TEST_F(LobbyTest, ALateCancelStartsNoMatch) {
  EnterLobby();
  Do("click Abort");
  const auto& states = Get<Lobbies::Controllers::IMatchmakingController>()->States;
  // Kept as a point, because the same spot is pressed again later, whatever button lies there by
  // then.
  const std::string place = PointOf(*program->runtime.System<Scene>().Find("Participate"));
  Step("click " + place);
  ASSERT_TRUE(Until([&] { return states.Current() == states.MatchFound; }));
  // The press begins as the search ends and is released over another panel. It must neither drop
  // the found match nor confirm it, so the title still stands and only the click on Confirm starts
  // the match.
  Step("press " + place, "wait 0.1", "release");  // the panels change places under it
  Do("wait 0");
  EXPECT_TRUE(Shows("lobby.found.title"));
  Do("click Confirm");
  EXPECT_EQ(Place(), Pitch);
}

TEST_F(LobbyTest, TwoPlayersFindEachOther) {
  Person& bob = NewPerson();
  EnterLobby();
  // Held beyond the lobby, so that it can be asked on the pitch whether its users have been
  // cleared.
  const auto mirror = Get<Lobbies::Controllers::ILobbyController>();
  EXPECT_TRUE(mirror->UserRelatedInfo.IsValid());
  bob.Join("lobby_unlimited");
  bob.Ask("Lobby.Matchmaking.Request");
  Do("wait 0", "click Confirm");
  EXPECT_EQ(mirror->Users().Count(), 2);
  EXPECT_TRUE(Shows("lobby.found.title"));
  // The guest has confirmed and only waits for bob, so the match is still shown but the button is
  // gone.
  EXPECT_FALSE(Shows("lobby.found.confirm"));

  bob.Ask("Lobby.Matchmaking.ConfirmMatch");
  Do("wait 1");
  EXPECT_EQ(Place(), Pitch);
  EXPECT_EQ(Server().Feature<Backend::Matches>().Of(Me())->SeatOf(bob.player), 1);
  EXPECT_TRUE(mirror->Users().IsEmpty());
  EXPECT_FALSE(mirror->UserRelatedInfo.IsValid());
}

TEST_F(LobbyTest, WhoeverGoesBackAsTheOtherConfirmsIsNotDrawnIntoTheMatch) {
  Person& bob = NewPerson();
  EnterLobby();
  bob.Join("lobby_unlimited");
  bob.Ask("Lobby.Matchmaking.Request");
  Do("wait 0", "click Confirm");
  // The guest had confirmed, so bob's answer a moment later would complete the match. The short
  // wait puts it right behind the click on Back.
  Step("click Back", "wait 0.02");
  bob.Send("Lobby.Matchmaking.ConfirmMatch");
  Do("wait 1");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Me().IsFree());
}

TEST_F(LobbyTest, TheScreenFollowsWhatTheServerSays) {
  EnterLobby();
  Do("click Abort");
  // With both entries present, the search and its message are what the screen shows.
  const ValueDictionary both{{"searching_match", ValueDictionary{{"message", "Patience"}}},
                             {"match_found", ValueDictionary()}};
  Push({{"participation", both}, {"period", ValueDictionary{{"competitive", true}}}});
  EXPECT_TRUE(Shows("Patience"));
  EXPECT_TRUE(Shows("lobby.competitive"));
  // A state with an error is passed over as a whole: the message stays, and so does the
  // competitive mark, although this state says false.
  Push({{"error", "broken"}, {"period", ValueDictionary{{"competitive", false}}}});
  EXPECT_TRUE(Shows("Patience"));
  // An empty state ends the participation but says nothing of the period, so the competitive mark
  // stays. Had the false above been taken over, the last check here would fail.
  Push({});
  EXPECT_TRUE(Shows("lobby.idle.title"));
  EXPECT_TRUE(Shows("lobby.competitive"));

  Me().Push("GameConfig",
            {{"matchmaking", ValueDictionary{{"can_play", false}, {"cant_play_reason", "Closed"}}}});
  Do("wait 0", "click Participate");
  EXPECT_TRUE(Shows("Closed"));
  EXPECT_TRUE(Me().IsFree());
  Do("click Ok", "click Back");
  // Entering begins a search by itself, so the reason is shown again without a click on
  // Participate. Training against the computer stays open.
  EnterLobby();
  EXPECT_TRUE(Shows("Closed"));
  Do("click Ok", "click TrainClassic");
  EXPECT_EQ(Place(), Computers);
}

TEST_F(LobbyTest, ARefusalIsReadAndLeadsHome) {
  // The first refusal is shown in the server's own words; for the room a text of the lobby stands
  // in place of "full".
  const struct {
    const char* answer;
    Intervention refusal;
    const char* text;
  } cases[] = {{"GameLobbies.CanEnter", {.error = "Not now"}, "Not now"},
               {"room", {.error = "full"}, "lobby.error.join_lobby"}};
  for (const auto& [answer, refusal, text] : cases) {
    SCOPED_TRACE(answer);
    Server().interventions.Next(answer, refusal);
    Get<Lobbies::IEntry>()->EnterLobby("unlimited");
    Do("wait 0");
    EXPECT_TRUE(Shows(text));
    Do("click Ok");
    EXPECT_EQ(Place(), Home);
    EXPECT_TRUE(Me().IsFree());
  }
  // A plain false doesn't keep the player out; the error in the first case above does.
  ChangeNext("GameLobbies.CanEnter", {{"can_enter", false}});
  EnterLobby();
  EXPECT_EQ(Place(), Lobby);

  // A lobby of a game that this client can't play isn't entered.
  ChangeNext(
      "GameLobbies.Get",
      {{"game_lobbies", ValueList{ValueDictionary{{"lobby_uid", "unlimited"}, {"game_type", "reality"}}}}});
  Do("click Back");
  Get<Lobbies::IEntry>()->EnterLobby("reality");
  Do("wait 0");
  EXPECT_EQ(Place(), Home);
}

TEST_F(LobbyTest, ALostConnectionEndsTheSearchAndCanBeReadAndClosed) {
  EnterLobby();
  // The first refusal leaves the found match open, so Confirm can be clicked again. The second
  // comes with a cut connection and leads home.
  Server().interventions.Next("Lobby.Matchmaking.ConfirmMatch", {.error = "Not now"});
  Do("wait 8", "click Confirm");
  Server().interventions.Next("Lobby.Matchmaking.ConfirmMatch", {.error = "Not now", .cut = true});
  Do("click Confirm", "click Ok");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Me().IsFree());
  EnterLobby();
  EXPECT_TRUE(ShowsServers("lobby.searching"));
}

TEST_F(LobbyTest, ThePlayerChoosesAComputerOpponent) {
  EnterComputers();
  EXPECT_EQ(Place(), Computers);
  EXPECT_TRUE(Shows("match.create_vs_ai.ais.champion.description"));
  EXPECT_EQ(program->runtime.System<Scene>().FindAll<Lobbies::Views::CreateAiMatch::AiOpponentView>().size(),
            3u);

  Server().interventions.Next("Match.Pre.CreateVsAi", {.error = "Not now"});
  Do("click Challenge");
  EXPECT_TRUE(Shows("Not now"));
  Do("click Ok", "click Challenge");
  EXPECT_EQ(Place(), Pitch);
  // The test chooses nobody, and the opponent is then one of the rookies. Which one is left open,
  // so any of their names on the screen will do.
  const auto plays = [this](const Backend::ComputerPlayer& one) {
    return one.strength == Backend::Strength::Rookie && Shows(one.name);
  };
  EXPECT_TRUE(std::ranges::any_of(Backend::ComputerPlayers(), plays));
}

TEST_F(LobbyTest, VisitsLeaveNothingBehind) {
  ExpectNothingLeftBehind(5, [this] {
    EnterLobby();
    EXPECT_EQ(Me().Where(), Whereabouts::Searching);
    // Clicked while the search is still running, so leaving has to end it on the server, too.
    Do("click Back");
    EXPECT_TRUE(Me().IsFree());
    EnterComputers();
    Do("click Back");
  });
}
