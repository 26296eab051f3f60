#include "tests/journeys/JourneyTest.h"

using StartTest = JourneyTest;

namespace {

constexpr const char* DownloadFailed = "That couldn't be loaded. Check your connection and try again.";

Intervention Change(std::function<void(ValueDictionary&)> change) { return {.change = std::move(change)}; }

}  // namespace

TEST_F(StartTest, OnePressLeadsHomeAndTheNextStartNeedsNone) {
  Start();
  EXPECT_EQ(Place(), StartScreen);
  Do("click Play as guest");
  EXPECT_EQ(Place(), Home);
  const std::string uid = Uid();
  EXPECT_TRUE(Server().players.Find(uid));

  Start();
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), uid);

  Start({{"session/login_via_access_token", {.error = "session_ended"}}});
  EXPECT_EQ(Place(), StartScreen);
  EXPECT_EQ(Popup(), "");
  Start();
  EXPECT_EQ(Place(), StartScreen);
}

TEST_F(StartTest, WhatStopsTheStartIsToldAndCanBeLeft) {
  const struct {
    const char* what;
    Answers answers;
    const char* place;
    const char* text;
    const char* step;
  } cases[] = {
      {"no server", {{"version", {.cut = true}}}, "Main, CommunicationError", "No connection", "click Retry"},
      {"no boot answer",
       {{"boot", {.status = 503}}},
       "Main, CommunicationError",
       "No connection",
       "click Retry"},
      {"half a boot answer",
       {{"boot", Change([](ValueDictionary& boot) { boot.Remove("assets"); })}},
       "Main, CommunicationError",
       "No connection",
       "click Retry"},
      {"no manifest",
       {{"/assets/manifest.json", {.cut = true}}},
       "Download, Download",
       DownloadFailed,
       "click OK"},
      {"one asset is missing",
       {{"/assets/manifest.json", Change([](ValueDictionary& manifest) {
           auto statics = manifest["statics"].As<ValueDictionary>();
           auto file = statics["babel/de.json"].As<ValueDictionary>();
           file["url"] = file["url"].As<std::string>() + ".gone";
           statics["babel/de.json"] = file;
           manifest["statics"] = statics;
         })}},
       "Download, Download",
       DownloadFailed,
       "click OK"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    Start(each.answers);
    EXPECT_EQ(Place(), each.place);
    EXPECT_TRUE(Shows(each.text));
    Do(each.step);
    EXPECT_EQ(Place(), StartScreen);
  }
}

TEST_F(StartTest, SomeNoticesAreTheEndOfTheRoad) {
  Start({{"version", Change([](ValueDictionary& reply) { reply["version"] = "9.2"; })}});
  EXPECT_EQ(Place(), "Main, VersionCheck");
  EXPECT_TRUE(Shows("Time for an update"));

  Start({{"boot", Change([](ValueDictionary& boot) {
            boot["game_over"] = ValueDictionary{{"title", "Full time"}, {"button_text", "Bye"}};
          })}});
  EXPECT_EQ(Place(), "Main, GameOver");
  EXPECT_TRUE(Shows("Full time"));
  Do("click Bye");
  EXPECT_TRUE(program->runtime.HasQuit());
}
