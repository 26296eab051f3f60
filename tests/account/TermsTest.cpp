/*
 * Has the server report missing terms and checks what the player is shown, what the server is told
 * when he accepts, and where the links in the texts lead. SignInLacking brings up the form, Shown
 * tells which parts are visible, and GuestOfTheLeague reads the answer that the server has stored.
 */
#include "account/termsandconditions/views/TermsAndConditions.h"
#include "engine/device/Desktop.h"
#include "engine/device/WebView.h"
#include "framework/ui/RichText.h"
#include "tests/account/AccountTest.h"

using testing::ElementsAre;

// The terms that a player has to accept before he can play.
class TermsTest : public AccountTest {
 protected:
  void SignInLacking(std::vector<const char*> terms) {
    // Empties the reply first, so that exactly the given terms are missing, whatever the server
    // itself would say.
    server.interventions.Next("terms/status", {.change = [terms](ValueDictionary& reply) {
                                reply = {};
                                for (const char* term : terms) reply[term] = true;
                              }});
    Click("Play as guest");
    EXPECT_EQ(Screen(), "TermsAndConditions");
  }
  // In the order general, contest, Apple, Corvan.
  std::vector<bool> Shown() {
    const auto& ui = *scene.FindFirst<TermsAndConditions::Views::TermsAndConditionsMapping>();
    return {ui.GeneralTerms->ActiveSelf(), ui.ContestTerms->ActiveSelf(), ui.AppleTerms->ActiveSelf(),
            ui.CorvanTerms->ActiveSelf()};
  }
  Value GuestOfTheLeague() { return server.players.Find(Session().SmartfoxUser.uid())->Fact("corvan_guest"); }
};

TEST_F(TermsTest, OnlyWhatIsMissingIsShownAndTold) {
  SignInLacking({"needs_corvan_guest"});
  EXPECT_THAT(Shown(), ElementsAre(false, false, false, true));
  Click("Accept");
  EXPECT_TRUE(IsIn());
  // A box left empty is sent as false; it isn't left out.
  EXPECT_EQ(GuestOfTheLeague(), Value(false));

  // Otherwise the next start would sign the player in by himself, and SignInLacking would find no
  // guest button.
  Get<Account::Controllers::IRememberMeController>()->DisableAutoLogin();
  Start();
  SignInLacking({"needs_corvan_guest"});
  Click("CorvanGuest");
  Click("Accept");
  EXPECT_EQ(GuestOfTheLeague(), Value(true));
}

TEST_F(TermsTest, NobodyGetsOnBeforeTheServerKnows) {
  server.interventions.Next("terms/accept", {.error = "Conflict"});
  SignInLacking({"needs_terms", "needs_contest"});
  EXPECT_THAT(Shown(), ElementsAre(true, true, false, false));
  Click("Accept");
  EXPECT_FALSE(IsIn());
  EXPECT_EQ(Popup(), "That didn't work. Please try again.");
  Click("OK");
  Click("Accept");
  EXPECT_TRUE(IsIn());
  // The question wasn't on the form, so no answer to it may be stored, not even false.
  EXPECT_TRUE(GuestOfTheLeague().IsNull());
}

TEST_F(TermsTest, LinksOpenTheirDocumentsInTheGameWhereThereIsNoBrowser) {
  std::vector<std::string> opened;
  Desktop& desktop = runtime.System<Desktop>();
  desktop.launch = [&](const auto& command) { opened.push_back(command.back()); };
  SignInLacking({"needs_terms", "needs_contest"});
  for (auto* text : scene.FindAll<Qel::UI::RichTextLinkedText>()) {
    // Sends the click signal for each link in the text, then one with an unknown id, which must
    // open nothing.
    for (const auto& link : text->Get<Label>()->Links()) text->ClickSignal.Dispatch(link.id);
    text->ClickSignal.Dispatch("another_link");
  }
  EXPECT_THAT(opened, ElementsAre("https://brivantor.example/conditions", "https://brivantor.example/privacy",
                                  "https://brivantor.example/contest"));

  // Starting a program that doesn't exist fails as on a machine without a browser, and the
  // document has to appear in the game's own web view.
  desktop.launch = [&](const auto& command) { desktop.Start({"no-such-program", command.back()}); };
  scene.FindFirst<TermsAndConditions::Views::TermsAndConditionsView>()->OpenBrowserSignal.Dispatch(
      server.Address() + "/pages/en/conditions");
  Advance(1);
  EXPECT_TRUE(scene.FindFirst<WebView>()->IsShown());
  Click("CloseDocument");
  Click("Accept");
  EXPECT_TRUE(IsIn());
}
