/*
 * Starts the game under good and bad conditions and checks where it ends up: on the start screen,
 * at home or at a notice. Answers given to Start are prepared for the server before the program
 * asks, and Interventions can cut, refuse, hold back or rewrite a reply. A call of Start begins
 * the program anew over the same saved data, so several calls in one test play a player who comes
 * back.
 */
#include "backend/Secrets.h"
#include "engine/device/Files.h"
#include "engine/device/Machine.h"
#include "framework/notifications/PopupViews.h"
#include "tests/game/JourneyTest.h"

using StartTest = JourneyTest;
using Backend::Fingerprint;
using Backend::Intervention;

namespace {

// Makes an intervention that edits the server's genuine reply, so that a test spoils one detail
// and leaves the rest as it is.
Intervention Change(std::function<void(ValueDictionary&)> change) { return {.change = std::move(change)}; }

}  // namespace

TEST_F(StartTest, OnePressLeadsHomeAndTheNextStartNeedsNone) {
  Start();
  EXPECT_EQ(Place(), StartScreen);
  Do("click Guest");
  EXPECT_EQ(Place(), Home);
  const std::string uid = Uid();
  EXPECT_TRUE(Server().players.Find(uid));

  Start();
  EXPECT_EQ(Place(), Home);
  EXPECT_EQ(Uid(), uid);

  // The saved token is refused once. The start after that meets no refusal and still stops at the
  // start screen, so the token was forgotten along with the session.
  Start({{"session/login_via_access_token", {.error = "session_ended"}}});
  EXPECT_EQ(Place(), StartScreen);
  EXPECT_FALSE(Find<Qel::Notifications::AbstractNotificationView>()) << "an old token is nothing to tell";
  Start();
  EXPECT_EQ(Place(), StartScreen);
}

TEST_F(StartTest, WhatStopsTheStartIsToldAndCanBeLeft) {
  struct Notice {
    const char *place, *text, *wayOut;
  };
  constexpr Notice NoServer{"Main, CommunicationError", "main.communication_error.title", "click Retry"},
      NoDownload{"Download, Download", "download.failure", "click Ok"};
  const Intervention noAssets = Change([](ValueDictionary& boot) { boot.Remove("assets"); });
  const Intervention wrongAddress = Change([](ValueDictionary& manifest) {
    // These are copies of the nested parts, so the changed address takes effect only when file is
    // put back into statics and statics into the manifest.
    auto statics = manifest["statics"].As<ValueDictionary>();
    auto file = statics["babel/de.json"].As<ValueDictionary>();
    file["url"] = file["url"].As<std::string>() + ".gone";
    statics["babel/de.json"] = file;
    manifest["statics"] = statics;
  });
  // Failures before the download share one notice and failures during it another, with a different
  // button to leave by.
  const struct {
    const char* what;
    Answers answers;
    Notice notice;
  } cases[] = {
      {"no version", {{"version", {.cut = true}}}, NoServer},
      {"no boot answer", {{"boot", {.status = 503}}}, NoServer},
      {"half a boot answer", {{"boot", noAssets}}, NoServer},
      {"no manifest", {{"/assets/manifest.json", {.cut = true}}}, NoDownload},
      {"one asset is missing", {{"/assets/manifest.json", wrongAddress}}, NoDownload},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    Start(each.answers);
    EXPECT_EQ(Place(), each.notice.place);
    EXPECT_TRUE(Shows(each.notice.text));
    // The fault was prepared for a single request, so the button meets a healthy server and the
    // start goes through.
    Do(each.notice.wayOut);
    EXPECT_EQ(Place(), StartScreen);
  }
}

TEST_F(StartTest, WithoutAServerThePlayerIsToldSoInHisOwnLanguage) {
  // Without a server the wording has to come from the program itself and the language from the
  // machine, hence the literal German text below.
  beforeFirstScene = [](Runtime& runtime) { runtime.System<Machine>().language = SystemLanguage::German; };
  Start({{"version", {.cut = true}}});
  // The hook would otherwise stay for later starts.
  beforeFirstScene = nullptr;
  EXPECT_TRUE(Shows("Keine Verbindung"));
}

TEST_F(StartTest, AFieldOfTheWrongKindIsAnOrdinaryError) {
  // Puts a wrong value into one field and creates the section if the reply has none. With
  // "smartfox", "port" and "80", the port arrives as text instead of a number.
  const auto spoil = [](std::string section, std::string field, Value wrong) {
    return Change([=](ValueDictionary& reply) {
      ValueDictionary part = reply.Has(section) ? reply[section].As<ValueDictionary>() : ValueDictionary();
      part[field] = wrong;
      reply[section] = part;
    });
  };
  // The usual wrong value is the number 5, for fields that hold texts, flags or lists. Where a
  // number belongs, the tables give a text, a fraction or a flag instead.
  struct Field {
    const char *section, *name;
    Value wrong = 5;
  };
  const Field boot[] = {{"game_over", "title"},
                        {"game_over", "text"},
                        {"game_over", "url"},
                        {"game_over", "button_text"},
                        {"smartfox", "host"},
                        {"smartfox", "zone"},
                        {"smartfox", "port", "80"},
                        {"smartfox", "secure"},
                        {"smartfox", "encryption"},
                        {"smartfox", "ws_binary"},
                        {"smartfox", "ws_port", "80"},
                        {"smartfox", "wss_port", 1.5},
                        {"smartfox", "bluebox_port", true},
                        {"smartfox", "bluebox_secure_port", "80"},
                        {"assets", "host"},
                        {"assets", "manifest"},
                        {"locales", "available"},
                        {"web_signup", "url"},
                        {"features", "code_redeem"},
                        {"corvan", "guest_optin_url"}};
  Answers answers;
  // Queues twenty spoilt boot answers, one for each field. A retry uses up the next one, and the
  // request after the last gets a good reply and reaches the start screen.
  for (const Field& field : boot) answers.emplace_back("boot", spoil(field.section, field.name, field.wrong));
  Start(answers);
  for (const Field& field : boot) {
    // A field that is let through would throw the rest out of step, so the test stops there and
    // names it.
    ASSERT_EQ(Place(), "Main, CommunicationError") << field.name;
    Do("click Retry");
  }
  ASSERT_EQ(Place(), StartScreen);

  const Field login[] = {{"user", "uid"},           {"user", "token"},
                         {"user", "region"},        {"user", "session_portal"},
                         {"user", "country"},       {"profile", "id", "7"},
                         {"profile", "username"},   {"profile", "email"},
                         {"notification", "title"}, {"notification", "info"},
                         {"web_views", "rules_url"}};
  for (const Field& field : login) {
    // A login is sent when the player clicks, so its faults are prepared one at a time. After the
    // error he is still on the start screen and can click again.
    Server().interventions.Next("session/login_via_device", spoil(field.section, field.name, field.wrong));
    Do("click Guest");
    ASSERT_TRUE(Shows("errors.Bad Gateway")) << field.name;
    Do("click Ok");
  }
  Do("click Guest");
  EXPECT_EQ(Place(), Home);
}

TEST_F(StartTest, SomeNoticesAreTheEndOfTheRoad) {
  // Neither notice leads on into the game: one is about the version, and the button of the other
  // quits the program.
  Start({{"version", Change([](ValueDictionary& reply) { reply["version"] = "9.2"; })}});
  EXPECT_EQ(Place(), "Main, VersionCheck");
  EXPECT_TRUE(Shows("main.version_mismatch.title"));

  Start({{"boot", Change([](ValueDictionary& boot) {
            boot["game_over"] = ValueDictionary{{"title", "Full time"}, {"button_text", "Bye"}};
          })}});
  EXPECT_EQ(Place(), "Main, GameOver");
  EXPECT_TRUE(Shows("Full time"));
  Do("click Bye");
  EXPECT_TRUE(program->runtime.HasQuit());
}

TEST_F(StartTest, AMatchInAModeOfOtherClientsDoesNotHoldUpTheStart) {
  Start();
  Do("click Guest");
  // The player has to exist before a match can be pushed to him, hence the first start. In the
  // second the message arrives while the start still waits for GameConfig, and it describes a mode
  // that this client has no screen for.
  Start({{"GameConfig", {.delay = Intervention::UntilReleased}}});
  Me().Push("Match.GameStart", {{"match", ValueDictionary{{"uid", "m1"}}}, {"penalty", ValueDictionary()}});
  Server().interventions.Release("GameConfig");
  Do("wait 1");
  EXPECT_EQ(Place(), Home);
}

TEST_F(StartTest, ADownloadThatWasKilledGoesOnWithWhatIsMissing) {
  // Sorts the files of the asset folder by their ending: true gives those that are complete, false
  // those that still end in ".download".
  const auto files = [this](bool finished) {
    std::vector<std::filesystem::path> found;
    for (const auto& file : std::filesystem::directory_iterator(data / "assets"))
      if ((file.path().extension() != ".download") == finished) found.push_back(file.path());
    return found;
  };
  Start({{"/assets/manifest.json", Change([this](ValueDictionary& manifest) {
            // The address of the file stands in the manifest, so the download can be held up no
            // earlier than here. The server's own address is cut off the front, since
            // interventions go by the path.
            const std::string url = manifest["statics"]
                                        .As<ValueDictionary>()["babel/de.json"]
                                        .As<ValueDictionary>()["url"]
                                        .As<std::string>();
            Server().interventions.Next(url.substr(Server().Address().size()),
                                        {.delay = Intervention::UntilReleased});
          })}});
  EXPECT_EQ(Place(), "Download, Download");
  // Ends the program in the middle of the download, with some files complete and one begun.
  program.reset();
  ASSERT_FALSE(files(true).empty());
  ASSERT_EQ(files(false).size(), 1u);
  const auto finished = files(true)[0], half = files(false)[0];
  // The time stays the same if the next start leaves the complete file alone, and changes if it is
  // fetched again.
  const auto written = std::filesystem::last_write_time(finished);
  // The begun file gets a content that fits no asset, so going on from it or merely renaming it
  // would show in the fingerprint below.
  Files::Write(half.string(), "half of it");

  Start();
  EXPECT_EQ(Place(), StartScreen);
  EXPECT_EQ(std::filesystem::last_write_time(finished), written);
  // Without its last ending the name is that of the complete file: "a.json.download" becomes
  // "a.json".
  EXPECT_TRUE(std::filesystem::exists(half.parent_path() / half.stem()));
  EXPECT_TRUE(files(false).empty());
  for (const auto& file : files(true)) {
    // The name of an asset ends, before its extension, in the fingerprint of its content, so the
    // files can be checked without the manifest.
    EXPECT_TRUE(file.stem().string().ends_with(Fingerprint(*Files::Read(file.string())))) << file;
  }
}
