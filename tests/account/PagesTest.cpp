/*
 * Opens web pages in the game and follows their links, to see which pages may act on the game and
 * how the player gets away from them. The tests put pages and redirects on the local server or
 * change its replies, then click link texts and look at the screen, the popup, the session and the
 * log. A page or changed reply has to be in place before the step that requests it.
 */
#include "account/webviews/IEntry.h"
#include "engine/device/Desktop.h"
#include "tests/account/AccountTest.h"

using Backend::WebCall;
using Backend::WebReply;

class PagesTest : public AccountTest {
 protected:
  void Open(const std::string& url) {
    Get<WebViews::IEntry>()->EnterGenericUrl(url, "A page");
    Advance(1);
  }
  void OpenSignup() {
    Get<WebViews::IEntry>()->EnterSignup();
    Advance(1);
  }
  // The same server under another host name, which the game doesn't trust.
  std::string Foreign(std::string url) { return url.replace(url.find("127.0.0.1"), 9, "localhost"); }
};

TEST_F(PagesTest, APageIsReadAndLeftByItsOwnLink) {
  OpenSignup();
  EXPECT_EQ(Screen(), "WebView");
  EXPECT_TRUE(scene.Find("WebView"));
  Click("Back");
  EXPECT_EQ(Screen(), "QelStart");

  Open(server.Address() + "/pages/en/nowhere");
  EXPECT_NE(Popup(), "");
  Click("OK");
  EXPECT_EQ(Screen(), "QelStart");
}

TEST_F(PagesTest, ANewAccountIsMadeAndPlayedWithOnAPage) {
  OpenSignup();
  Click("Create an account");
  Click("Play with this account");
  CompleteNewAccount();
  ASSERT_TRUE(IsIn());
  EXPECT_FALSE(server.players.Find(Session().SmartfoxUser.uid())->IsGuest());
}

TEST_F(PagesTest, OnlyPagesOfOurOwnMaySignThePlayerIn) {
  const std::string page = "/page-that-signs-in";
  server.accounts.Register("ann", "a b&c");
  // The password in the link is wrapped twice: the HTML entity &amp; turns into &, then a+b%26c is
  // URL-decoded to "a b&c", the password registered above.
  server.web.On(page, [](const WebCall&) {
    return WebReply{
        200, "<a href='message:try-login?login=ann&amp;password=a+b%26c'>Go</a>", "text/html", {}};
  });
  // The request goes to the game's own server and only the redirect leads to the foreign host, so
  // a check of the first address alone would let this page through.
  server.web.On("/moved", [&](const WebCall&) {
    return WebReply{302, "", "text/plain", {{"Location", Foreign(server.Address() + page)}}};
  });
  for (const std::string& url : {Foreign(server.Address() + page), server.Address() + "/moved"}) {
    Open(url);
    Click("Go");
    EXPECT_TRUE(TakeLog("A foreign page"));
    EXPECT_EQ(Screen(), "WebView");
    EXPECT_FALSE(Session().IsLoggedIn());
    // Leaves the page, so that the second address is opened from the same place as the first.
    Get<Qel::Sections::ISwitcher>()->Back();
    Advance(1);
  }

  // Unless the server itself has sent the player there.
  server.interventions.Next(
      "session/login_via_device", {.change = [&](ValueDictionary& reply) {
        // Replaces the whole reply. The page is the one refused above, but now its address comes
        // from the server's own login reply, and its link is obeyed.
        reply = {{"require_registration", ValueDictionary{{"url", Foreign(server.Address() + page)}}}};
      }});
  Click("Play as guest");
  EXPECT_EQ(Screen(), "WebView");
  Click("Go");
  CompleteNewAccount();
  EXPECT_TRUE(IsIn());
}

TEST_F(PagesTest, WhoDoesNotCompleteHisRegistrationCanStillSignInOtherwise) {
  // Makes the account that Start() then signs in to by its access token; without it there would be
  // no such request to change.
  Click("Play as guest");
  server.interventions.Next(
      "session/login_via_access_token",
      {.change =
           [&](ValueDictionary& reply) {
             reply = {
                 {"require_registration", ValueDictionary{{"url", server.Address() + "/pages/en/signup"}}}};
           }},
      10);
  Start();
  EXPECT_EQ(Screen(), "WebView");
  Click("Back");
  EXPECT_EQ(Screen(), "QelStart");
  Click("Play as guest");
  EXPECT_TRUE(IsIn());
}

TEST_F(PagesTest, LinksToOtherProgramsAreChecked) {
  std::vector<std::string> opened;
  // Notes the last argument of the command, which is the address, instead of starting a program.
  runtime.System<Desktop>().launch = [&](const std::vector<std::string>& command) {
    opened.push_back(command.back());
  };
  server.web.On("/links", [](const WebCall&) {
    return WebReply{200,
                    "<a href='message:open-url?url=https%3A%2F%2Fkiel.example%2F'>Good</a>"
                    "<a href='message:open-url?url=file%3A%2F%2F%2Fetc%2Fpasswd'>Bad</a><a "
                    "href='message:open-url'>None</a>",
                    "text/html",
                    {}};
  });
  Open(server.Address() + "/links");
  for (const char* link : {"Good", "Bad", "None"}) Click(link);
  // The file address and the link without an address must not reach launch at all.
  EXPECT_THAT(opened, testing::ElementsAre("https://kiel.example/"));
}
