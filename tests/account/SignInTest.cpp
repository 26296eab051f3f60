/*
 * Follows a player through signing in, being remembered at the next start and signing out, also
 * when the server refuses, answers badly or can't be reached. The tests change single replies
 * through server.interventions, then compare the screen and popup with the session and the stored
 * token. A changed reply has to be set after the steps that must still succeed and just before the
 * one it is meant for.
 */
#include "engine/device/Files.h"
#include "engine/device/Machine.h"
#include "tests/account/AccountTest.h"

using SignInTest = AccountTest;
using Backend::Intervention;

namespace {

// Leaves the rest of the reply alone; the user has an id but an empty token, so it doesn't suffice
// to sign in.
void WithoutToken(ValueDictionary& reply) { reply["user"] = ValueDictionary{{"uid", "u"}, {"token", ""}}; }

}  // namespace

TEST_F(SignInTest, OnePressMakesAGuestWhoIsKnownAgainAtTheNextStart) {
  EXPECT_EQ(Screen(), "QelStart");
  EXPECT_FALSE(TakeLog("login_via")) << "nobody is asked about a player who isn't known";
  Click("Play as guest");
  ASSERT_TRUE(IsIn());
  const std::string uid = Session().SmartfoxUser.uid(), token = Token();
  EXPECT_TRUE(server.players.Find(uid)->IsGuest());
  EXPECT_EQ(Session().UserProfile.username(), server.players.Find(uid)->Name());

  Start();
  ASSERT_TRUE(IsIn());
  EXPECT_EQ(Session().SmartfoxUser.uid(), uid);

  // What opens the account stands in the protected store only.
  ASSERT_NE(token, "");
  // Neither token nor the device's identifier may stand in the log or in a file under the data
  // folder, except credentials.json.
  for (const std::string& secret :
       {token, Session().SmartfoxUser.token(), runtime.System<Machine>().UniqueIdentifier()}) {
    EXPECT_FALSE(TakeLog(secret));
    for (const auto& file : std::filesystem::recursive_directory_iterator(data)) {
      if (!file.is_regular_file() || file.path().filename() == "credentials.json") continue;
      EXPECT_EQ(Files::Read(file.path())->find(secret), std::string::npos) << file.path();
    }
  }
}

TEST_F(SignInTest, OnlyTheServersWordEndsTheAutomaticSignIn) {
  struct Case {
    const char* what;
    Intervention answer;
    bool isRemembered;
  };
  const std::vector<Case> cases = {
      {"no connection", {.cut = true}, true},
      {"the server has trouble", {.status = 503}, true},
      {"refused", {.error = "session_ended"}, false},
      {"a reply that leaves out half", {.change = WithoutToken}, false},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    Start();
    // Start() signs in by itself if the round before left a token, as after "no connection". In
    // the first round and after a refusal the player has to press the button.
    if (Screen() == "QelStart") Click("Play as guest");
    ASSERT_TRUE(IsIn());
    // Set only now, so that it meets the sign-in caused by Load("Start") and not the one that
    // prepared the round.
    server.interventions.Next("session/login_via_access_token", each.answer);
    Load("Start");
    EXPECT_FALSE(Session().IsLoggedIn());
    // A cut connection or a status 503 says nothing about the token, so it is kept. A refusal or
    // an incomplete reply removes it.
    EXPECT_EQ(!Token().empty(), each.isRemembered);
    EXPECT_EQ(!Popup().empty(), each.isRemembered) << "a player hears of bad connections, not of old tokens";
    if (each.isRemembered) {
      Click("OK");
      EXPECT_TRUE(IsIn()) << "the token is tried again";
    } else {
      EXPECT_EQ(Screen(), "QelStart");
    }
  }
}

TEST_F(SignInTest, AFailureIsShownAndLeavesNothingHalfDone) {
  server.interventions.Next("session/login_via_device", {.change = WithoutToken});
  Click("Play as guest");
  EXPECT_EQ(Popup(), "The game server can't be reached at the moment. Please try again later.");
  // Half a reply must not leave an access token behind; the second press then starts afresh.
  EXPECT_FALSE(Session().HasAccessToken());
  Click("OK");
  Click("Play as guest");
  EXPECT_TRUE(IsIn());
}

TEST_F(SignInTest, ANoticeIsReadFirstAndOnlyOnce) {
  server.interventions.Next("session/login_via_device", {.change = [](ValueDictionary& reply) {
                              reply["notification"] =
                                  ValueDictionary{{"title", "Hello"}, {"info", "Kick-off at 8"}};
                            }});
  Click("Play as guest");
  EXPECT_EQ(Screen(), "LoginNotification");
  EXPECT_FALSE(IsIn());
  EXPECT_TRUE(scene.Find("LoginNotification"));
  Click("OK");
  EXPECT_TRUE(IsIn());
  // Being in right after the start shows that no notice stands in the way this time.
  Start();
  EXPECT_TRUE(IsIn());
}

TEST_F(SignInTest, LogoutWorksWithoutAConnectionToo) {
  // The first round gets the server's normal answer, the second none. Both must end on the start
  // screen without a token, which also lets the second round begin with the guest button.
  for (const Intervention& answer : {Intervention{}, Intervention{.cut = true}}) {
    Click("Play as guest");
    ASSERT_TRUE(IsIn());
    StartToLink();  // stays where it is, signed in
    EXPECT_EQ(Screen(), "QelConnect");
    server.interventions.Next("session/disconnect", answer);
    Get<Account::Controllers::ISessionController>()->Logout();
    Advance(2);
    EXPECT_EQ(scene.Name(), "Start");
    EXPECT_EQ(Screen(), "QelStart");
    EXPECT_EQ(Token(), "");
    EXPECT_FALSE(Session().HasAccessToken());
  }
}
