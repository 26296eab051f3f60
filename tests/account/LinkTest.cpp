/*
 * Plays sign-up, login and the linking of a guest through the real screens against the local
 * server. Each test clicks and types as a player would, then looks at the session, the popup or
 * the requests in the log. Start stands for a restart of the program and shows what has been
 * remembered. The tests tell players apart by their uid, since the same name or button can lead to
 * a different player.
 */
#include "account/controllers/ConnectController.h"
#include "account/controllers/LoginController.h"
#include "account/gigya/IEntry.h"
#include "account/gigya/controllers/GigyaController.h"
#include "engine/device/Preferences.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/account/AccountTest.h"

using Backend::Intervention;

// Sign-in and links by way of the identity service.
class LinkTest : public AccountTest {
 protected:
  // The name field may already hold a name, so Control+A selects it and typing replaces it.
  void Enter(const std::string& account, const std::string& password = "kick-off") {
    Click("Account");
    journey.DoAll("key Control+A\ntype " + account);
    Click("Password");
    journey.Do("type " + password);
    Click("Confirm");
  }
  std::string Refusal(const char* button, const char* account, const char* password) {
    Click(button);
    Enter(account, password);
    // The text has to be read before OK closes the message. Cancel then closes the sheet too, so
    // the next attempt starts from the same screen.
    const std::string refusal = Popup();
    Click("OK");
    Click("Cancel");
    return refusal;
  }
  std::string Uid() { return Session().SmartfoxUser.uid(); }
  // Asking also takes the lines out of the log, so a second call tells only of requests made since
  // the first.
  bool HasAsked(const std::string& action) { return TakeLog(action + ".json"); }
};

TEST_F(LinkTest, AnAccountOpensTheSamePlayerAgain) {
  Click("Signup");
  Click("Cancel");
  EXPECT_EQ(Screen(), "QelStart");
  Click("Signup");
  Enter("Mira");
  CompleteNewAccount();
  ASSERT_TRUE(IsIn());
  const std::string uid = Uid();
  EXPECT_FALSE(server.players.Find(uid)->IsGuest());

  // The remembered token holds only as long as the identity service still knows him.
  Start();
  EXPECT_TRUE(IsIn());
  Get<Gigya::Services::IGigyaAuthentication>()->Logout();
  // Clears away the request of the start before, which the check after the next start would
  // otherwise find.
  HasAsked("session/login_via_access_token");
  Start();
  EXPECT_EQ(Screen(), "QelStart");
  EXPECT_FALSE(HasAsked("session/login_via_access_token"));
  Click("Login");
  // Written in lower case on purpose: the name must lead to the same player however it is written.
  Enter("mira");
  EXPECT_TRUE(IsIn());
  EXPECT_EQ(Uid(), uid);
}

TEST_F(LinkTest, AnAccountOpensWithItsPasswordAlone) {
  // The same name and password succeed further down, so at this point only the missing account can
  // be the reason.
  EXPECT_EQ(Refusal("Login", "Mira", "kick-off"),
            "There's no account called “Mira”. Check the name, or sign up.");
  Click("Signup");
  Enter("Mira");
  CompleteNewAccount();
  ASSERT_TRUE(IsIn());
  Get<Account::Controllers::ISessionController>()->Logout();
  Advance(2);

  // Only the capital differs from the right password. Case matters in a password, though not in a
  // name.
  EXPECT_EQ(Refusal("Login", "mira", "Kick-off"), "That's not the password for “mira”.");
  EXPECT_THAT(Refusal("Signup", "mira", "kick-off"), testing::StartsWith("There's an account called “mira”"));
  EXPECT_EQ(Screen(), "QelStart");
  EXPECT_FALSE(Session().IsLoggedIn());
  // Without its first letter the text matches both spellings used above, so neither may appear in
  // the log.
  EXPECT_FALSE(TakeLog("ick-off"));

  KeyboardFocus& focus = Runtime::Current().System<KeyboardFocus>();
  focus.GoTo(*scene.Find("Login"));
  journey.DoAll("key Return\nwait 1\nkey Escape\nwait 1");
  EXPECT_EQ(focus.Selected(), scene.Find("Login")) << "by keys he is back where he was";

  Click("Login");
  // The single 503 falls to the first try, "wrong". The second, "worse", is answered normally and
  // refused, and the third is right.
  server.interventions.Next("identity/login", {.status = 503});
  journey.DoAll(
      "type wrong\nkey Return\nwait 1\nkey Return\nwait 1\ntype worse\nclick "
      "Confirm\nwait 1\n"
      "click Ok\nwait 1\ntype kick-off\nkey Return\nwait 2");
  EXPECT_TRUE(IsIn())
      << "his name stands there, and each try takes the place of the last, by keys and by mouse";
}

TEST_F(LinkTest, WhoHasToCorrectHisNameKeepsHisPassword) {
  // The order matters: the first round creates the account "Mira", which the second then logs in
  // to.
  for (const auto& [button, wrongName] : {std::pair{"Signup", "Mi"}, {"Login", "Mora"}}) {
    Click(button);
    Enter(wrongName);
    // The first Return closes the message. Then only the name is typed again, so the sign-in can
    // succeed only with the password entered before.
    journey.DoAll("key Return\nwait 1\ntype Mira\nkey Return\nkey Return\nwait 2");
    EXPECT_TRUE(HasAsked("session/login_via_gigya")) << button;
    // Otherwise the next start would sign him in by itself, and the second round would find no
    // Login button.
    Get<Account::Controllers::IRememberMeController>()->DisableAutoLogin();
    Start();
  }
}

TEST_F(LinkTest, ACancelledSheetMakesNoAccountAndLeavesInputFree) {
  Click("Signup");
  journey.DoAll("type Mira\nkey Return\ntype kick-off");
  // The test waits 3 seconds in all, longer than this delay, so a registration sent by mistake
  // would also have been answered by the time of the check.
  server.interventions.Next("identity/register", {.delay = 2});
  // Return comes 0.1 seconds after Escape, while the sheet may still be closing, and must not
  // confirm it.
  journey.DoAll("key Escape\nwait 0.1\nkey Return\nwait 3");
  EXPECT_FALSE(HasAsked("identity/register"));
  Click("Signup");
  EXPECT_TRUE(scene.Find("Password"));
}

TEST_F(LinkTest, AGuestKeepsHisPlayerInANewAccount) {
  Click("Play as guest");
  ASSERT_TRUE(IsIn());
  const std::string uid = Uid(), token = Token();
  StartToLink();
  Click("WithSignup");
  Enter("Mira");
  // The account has to be connected to the present session. A login in its place would open a
  // player of its own.
  EXPECT_TRUE(HasAsked("connect/with_gigya"));
  EXPECT_FALSE(HasAsked("session/login_via_gigya"));
  CompleteNewAccount();
  ASSERT_TRUE(IsIn());
  EXPECT_EQ(Uid(), uid);
  // The guest's token stays valid after linking, so nothing new has to be remembered.
  EXPECT_EQ(Token(), token);

  Start();
  ASSERT_TRUE(IsIn());
  EXPECT_EQ(Uid(), uid);
  EXPECT_FALSE(server.players.Find(uid)->IsGuest());
  const std::string name = Session().UserProfile.username();
  EXPECT_EQ(name, "Mira");
  StartToLink();
  Get<Gigya::IEntry>()->EnterProfile();
  Advance(1);
  EXPECT_THAT(scene.Find("Text")->Get<Label>()->Text(), testing::HasSubstr("“Mira”"));
  Click("Confirm");
  Start();
  ASSERT_TRUE(IsIn());
  EXPECT_EQ(Session().UserProfile.username(), name) << "he has chosen it himself";

  // The device's identifier alone no longer opens the player.
  Get<Account::Controllers::IRememberMeController>()->DisableAutoLogin();
  // With the automatic login off, the device alone has to decide who plays, and it must get a new
  // guest.
  Start();
  Click("Play as guest");
  ASSERT_TRUE(IsIn());
  EXPECT_NE(Uid(), uid);
}

TEST_F(LinkTest, AnAccountWithAPlayerCanTakeTheGuestIn) {
  Click("Signup");
  Enter("Mira");
  CompleteNewAccount();
  ASSERT_TRUE(IsIn());
  const std::string mira = Uid();
  server.events.Tell(Backend::SignedIn{*server.players.Find(mira)});  // as the next scene would
  // Makes the program forget Mira, so that the next start offers to play as a guest.
  Get<Account::Controllers::IRememberMeController>()->DisableAutoLogin();
  Start();
  Click("Play as guest");
  ASSERT_TRUE(IsIn());
  const std::string guest = Uid();

  StartToLink();
  Click("WithCredentials");
  Enter("Mira");
  Click("No");
  EXPECT_EQ(Popup(), "Nothing has changed. You're still playing as a guest.");
  // The question comes before the merge, so a No must leave no such request behind.
  EXPECT_FALSE(HasAsked("merge/with_token"));
  EXPECT_EQ(Uid(), guest);
  Click("OK");
  Start();
  ASSERT_TRUE(IsIn()) << "the identity service has nothing to say about a guest";
  EXPECT_EQ(Uid(), guest);

  StartToLink();
  // The answer has a number where the user should be, and brings another token that must not
  // replace the guest's.
  Get<Qel::Remote::IActionApi>()->Receive("merge/with_token", {{"access_token", "another"}, {"user", 5}});
  Advance(1);
  EXPECT_NE(Popup(), "") << "an answer that can't be read is no success";
  Start();
  ASSERT_TRUE(IsIn()) << "and nothing of it is remembered";

  StartToLink();
  Click("WithCredentials");
  Enter("Mira");
  Click("Yes");
  ASSERT_TRUE(IsIn());
  // After a merge it is the account's player who goes on, not the guest.
  EXPECT_EQ(Uid(), mira);
  // The restart proves that the remembered token now belongs to the account's player as well.
  Start();
  ASSERT_TRUE(IsIn());
  EXPECT_EQ(Uid(), mira);
}

// As the page can do on which a guest is to sign up.
TEST_F(LinkTest, WhoSignsInInsteadHasStoppedLinking) {
  Click("Play as guest");
  StartToLink();
  Get<Account::Controllers::ILoginController>()->LoginViaAccessToken(Token());
  Advance(1.5);
  ASSERT_TRUE(IsIn());
  // Load keeps the session, where Start would clear it. Any linking still under way would thus
  // show up here and keep him from getting in.
  Load("Start");
  EXPECT_TRUE(IsIn());
}

TEST_F(LinkTest, ConsentIsAskedForUntilNoneIsMissing) {
  const Intervention missing{.change = [](ValueDictionary& reply) { reply["needs_optins"] = true; }};
  // Two replies report missing consent, so the question must come twice. The third reply is
  // unchanged and lets him in.
  server.interventions.Next("gigya/status", missing, 2);
  Click("Play as guest");
  EXPECT_FALSE(IsIn());
  Click("Confirm");
  EXPECT_TRUE(HasAsked("gigya/sync"));
  Click("Confirm");
  EXPECT_TRUE(HasAsked("gigya/sync"));
  EXPECT_TRUE(IsIn());

  // Without this consent the player can't go on.
  server.interventions.Next("gigya/status", missing);
  Start();
  // Escape declines, and the Return right after it must not count as consent.
  journey.DoAll("key Escape\nwait 0.1\nkey Return\nwait 1.5");
  EXPECT_EQ(Screen(), "QelStart");
  EXPECT_FALSE(IsIn());
}
