#include "tests/journeys/JourneyTest.h"

// Ways that begin at home.
class HomeTest : public JourneyTest {
 protected:
  HomeTest() {
    Start();
    PlayAsGuest();
  }
  void PlayAsGuest() {
    Do("click Play as guest");
    EXPECT_EQ(Place(), Home);
  }
  // At the identity service.
  void Enter(const std::string& account) { Do("click Account", "type " + account, "click Confirm"); }
  bool IsGuest() { return Server().players.Find(Uid())->record.Get("guest").As<bool>(); }
};

TEST_F(HomeTest, ALostConnectionIsFoundAgain) {
  const std::string uid = Uid();
  Server().realtime.DropAll();
  Do("wait 1");
  EXPECT_EQ(Popup(), "The connection to the game was lost. Please sign in again.");
  Do("click OK");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), uid);
}

TEST_F(HomeTest, AServerThatRefusesTheConnectionIsLeftAlone) {
  Server().interventions.Next("login", {.error = "full"}, 5);
  Server().realtime.DropAll();
  Do("wait 1", "click OK", "wait 30");
  EXPECT_EQ(Popup(), "The connection to the game was lost. Please sign in again.");
  Do("click OK");
  EXPECT_EQ(Place(), StartScreen);
  PlayAsGuest();
}

TEST_F(HomeTest, AnotherLanguageIsThereAtOnceAndStays) {
  Do("click More", "click Settings", "click Language", "click Deutsch", "click Change");
  EXPECT_EQ(Place(), Home);
  EXPECT_TRUE(Shows("Aufstellung"));
  Start();
  EXPECT_TRUE(Shows("Aufstellung"));
}

TEST_F(HomeTest, WhoLogsOutIsAskedOnceAndForgotten) {
  const std::string uid = Uid();
  Do("click More", "click LogoutAndDelete", "click Cancel");
  EXPECT_EQ(Place(), Home);
  Do("click LogoutAndDelete", "click Delete");
  EXPECT_EQ(Place(), StartScreen);
  Start();
  EXPECT_EQ(Place(), StartScreen);
}

TEST_F(HomeTest, AGuestLinksAnAccountOrIsTakenInByIt) {
  const std::string mira = Uid();
  Do("click Connect", "click WithSignup");
  Enter("Mira");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), mira);
  EXPECT_FALSE(IsGuest());

  Do("click More", "click Logout");
  PlayAsGuest();
  EXPECT_NE(Uid(), mira);
  EXPECT_TRUE(IsGuest());
  Do("click Connect", "click WithCredentials");
  Enter("Mira");
  Do("click Yes");
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), mira);
}
