/*
 * Signs players in while the server says that something is missing from their profile, and checks
 * the form or the choice of names that comes up before they can play. SignInLacking changes the
 * status reply and presses the guest button; the helpers below it read the server's facts and the
 * texts on the screen. Interventions have to be set before the click that sends their request. The
 * last test reads the models directly from values, without a game.
 */
#include "account/controllers/LoginController.h"
#include "account/profile/views/UpdateProfile.h"
#include "account/profile/views/UsernameGenerator.h"
#include "base/Json.h"
#include "engine/ui/KeyboardFocus.h"
#include "tests/account/AccountTest.h"

using namespace Profile::Views;
using Backend::Accounts;
using Backend::Player;
using testing::ElementsAre;

// The questions that the server asks a player before he can play.
class ProfileTest : public AccountTest {
 protected:
  // The lambda keeps its own copy of the list, but that holds only pointers, so the strings must
  // outlive the request, as literals do.
  void SignInLacking(std::vector<const char*> facts) {
    server.interventions.Next("user_profile/status", {.change = [facts](ValueDictionary& reply) {
                                for (const char* fact : facts) reply[fact] = true;
                              }});
    Click("Play as guest");
  }
  // Built anew from the session's uid at each call, so it follows a change of account and needs a
  // session that has a user.
  Player Me() { return {server, Session().SmartfoxUser.uid()}; }
  Value Known(const char* fact) { return Me().Fact(fact); }
  // The field's complaint, or "-" for a field that isn't shown.
  template <class T>
  std::string Complaint(const Field<T>& input) {
    if (!input->ActiveSelf()) return "-";
    const auto& error = *input->ValidationError;
    // The bubble has to be visible exactly when there is a text in it; this is checked for each
    // field shown.
    EXPECT_EQ(error.ErrorBubble->GetObject().ActiveSelf(), !error.Label->Text().empty());
    return error.Label->Text();
  }
  // The order is username, email, country, legal age, club. An empty string stands for a field
  // that is shown and has no complaint. The form must be on the screen, since the result of
  // FindFirst is used unchecked.
  std::vector<std::string> Complaints() {
    const auto& ui = *scene.FindFirst<UpdateProfileMapping>();
    return {Complaint(ui.Username), Complaint(ui.Email), Complaint(ui.Country), Complaint(ui.LegalAge),
            Complaint(ui.FavoriteClub)};
  }
  std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const auto* option : scene.FindAll<UsernameOptionMapping>()) names.push_back(option->Label->Text());
    return names;
  }
};

TEST_F(ProfileTest, TheFormAsksForWhatIsMissingUntilItIsRight) {
  SignInLacking({"needs_email", "needs_country", "needs_legal_age", "needs_favorite_club"});
  EXPECT_EQ(Screen(), "ProfileUpdate");
  Click("Submit");
  // The username wasn't asked for and stays hidden; the country is shown but has nothing to
  // complain about, even untouched.
  EXPECT_THAT(Complaints(), ElementsAre("-", "That isn't an email address.", "", "You have to be old enough.",
                                        "Who do you support?"));
  Click("EmailInput");
  journey.Do("type ann@brivantor.example");
  Click("LegalAgeBox");
  // The complaints about the email address and the age go away as soon as the answers are right,
  // without another Submit.
  EXPECT_THAT(Complaints(), ElementsAre("-", "", "", "", "Who do you support?"));
  Click("Submit");
  EXPECT_THAT(Complaints(), ElementsAre("-", "", "", "", "Who do you support?"));
  Click("ClubBox");
  Click("Norrhamn IF");
  // The country is chosen by keyboard alone: Return opens the list, End goes to its last entry and
  // Return takes it.
  runtime.System<KeyboardFocus>().GoTo(*scene.Find("CountryBox"));
  for (const char* step : {"key Return", "wait 1", "key End", "key Return", "wait 1"}) journey.Do(step);
  // The list begins at the choice so far, also far down.
  for (const char* step : {"key Return", "wait 1", "key Return"}) journey.Do(step);
  Click("Submit");
  EXPECT_TRUE(IsIn());
  EXPECT_EQ(Known("email"), Value("ann@brivantor.example"));
  // The list was opened a second time and confirmed at once. Had it begun at the top, that would
  // have replaced the last entry, CH, by another country.
  EXPECT_EQ(Known("country"), Value("CH"));
  EXPECT_EQ(Known("favorite_club"), Value("norrhamn"));
}

TEST_F(ProfileTest, AChoiceThatCantBeReadIsLeftOut) {
  server.interventions.Next("registration/setup", {.change = [](ValueDictionary& reply) {
                              // The first club has a number for an id and the second a number for
                              // a name, so only the third can be offered. The bad ones are logged
                              // and must not spoil the rest.
                              reply["clubs"] =
                                  Json::Parse(R"([{"id": 5, "name": "Five"}, {"id": "six", "name": 6},
                                                               {"id": "norrhamn", "name": "Norrhamn IF"}])");
                            }});
  SignInLacking({"needs_favorite_club"});
  EXPECT_TRUE(TakeLog("wrong kind"));
  Click("ClubBox");
  Click("Norrhamn IF");
  Click("Submit");
  EXPECT_TRUE(IsIn());
}

TEST_F(ProfileTest, ChoicesThatHaveNotComeAreAskedForAgain) {
  server.interventions.Next("registration/setup", {.cut = true});
  SignInLacking({"needs_favorite_club"});
  // The first request for the clubs is cut off. They must have come by a later one when ClubBox is
  // pressed, or there would be no Norrhamn IF to click.
  for (const char* target : {"Submit", "ClubBox", "Norrhamn IF", "Submit"}) Click(target);
  EXPECT_TRUE(IsIn());
}

TEST_F(ProfileTest, WhoClosesTheFormIsAskedAndThenSignedOut) {
  server.accounts.Register("ann", "kick-off");
  Get<Account::Controllers::ILoginController>()->LoginViaCredentials("ann", "kick-off");
  Advance(2);
  // No reply is changed here: the newly registered account itself lacks something that the server
  // asks for.
  ASSERT_EQ(Screen(), "ProfileUpdate");
  Click("Close");
  EXPECT_THAT(Popup(), testing::HasSubstr("“ann”")) << "his cards are there";
  Click("Cancel");
  EXPECT_EQ(Screen(), "ProfileUpdate");
  Click("Close");
  Click("Sign out");
  EXPECT_EQ(Screen(), "QelStart");
  EXPECT_FALSE(Session().IsLoggedIn());

  // The same button gives a guest another warning than the one for an account with a name and
  // password.
  SignInLacking({"needs_username"});
  Click("Close");
  EXPECT_THAT(Popup(), testing::HasSubstr("gone for good")) << "a guest has nowhere to come back to";
}

TEST_F(ProfileTest, OneOfTheOfferedNamesIsTaken) {
  SignInLacking({"needs_username_generator"});
  ASSERT_EQ(Screen(), "UsernameGenerator");
  const auto first = Names();
  ASSERT_EQ(first.size(), 4u);
  EXPECT_EQ(first[0], Me().Name());
  Click("Reshuffle");
  const auto second = Names();
  // The name that the guest has already stays first, while the one after it changes.
  EXPECT_EQ(second[0], first[0]);
  EXPECT_NE(second[1], first[1]);
  Click(second[2]);
  Click("Confirm");
  EXPECT_TRUE(IsIn());
  EXPECT_EQ(Me().Name(), second[2]);
}

// After a restart of the server, or when he has signed out on another computer.
TEST_F(ProfileTest, WhoseSessionHasEndedIsSignedInAnewOrAskedWhoHeIs) {
  // The forgotten player has to come first: he ends on the start screen, where the next round
  // finds the guest button. After the remembered one the game is already being played.
  for (const bool isRemembered : {false, true}) {
    SignInLacking({"needs_username_generator"});
    ASSERT_EQ(Screen(), "UsernameGenerator");
    server.accounts.SignOut(Me());
    // Ending the session alone leaves the device its token to sign in with. Once the server no
    // longer knows that either, the player has to be sent back to the start screen.
    if (!isRemembered) server.accounts.Take(Accounts::Key::Token, Token());
    Click("Confirm");
    Advance(2);
    EXPECT_EQ(Popup(), "");
    EXPECT_EQ(IsIn(), isRemembered);
    if (!isRemembered) EXPECT_EQ(Screen(), "QelStart");
  }
}

TEST_F(ProfileTest, AnUnansweredQuestionIsAskedAgain) {
  server.interventions.Next("user_profile/status", {.cut = true});
  Click("Play as guest");
  EXPECT_FALSE(IsIn());
  // Only the first request is cut off, so asking again gets a proper answer and the player goes
  // on.
  Click("OK");
  EXPECT_TRUE(IsIn());
}

TEST(ProfileModels, ReadWhatServersSay) {
  // Of a list of errors the first one counts, and a plain string is taken as it is. The number 5,
  // the empty list and a field that isn't mentioned all give no denial.
  const auto result = Make<Profile::Models::UpdateResult>(
      {{"errors", ValueDictionary{{"email", ValueList{"is invalid", "is taken"}},
                                  {"username", "too short"},
                                  {"country", 5},
                                  {"club", ValueList()}}}});
  EXPECT_FALSE(result->success());
  EXPECT_EQ(result->denials().For("email"), "is invalid");
  EXPECT_EQ(result->denials().For("username"), "too short");
  for (const char* field : {"country", "club", "legal_age"}) EXPECT_FALSE(result->denials().For(field));
  // A string in place of the dictionary of errors is read as no denials.
  EXPECT_TRUE(Make<Profile::Models::UpdateResult>({{"errors", "none"}})->denials().IsEmpty());

  const auto names = Make<Profile::Models::UsernameGeneratorInfo>({{"usernames", ValueList{17, "b"}}});
  // The number 17 among the names is turned into the text "17" instead of being dropped.
  EXPECT_EQ(names->usernames, (List<std::string>{"17", "b"}));
}
