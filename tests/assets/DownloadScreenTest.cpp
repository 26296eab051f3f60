/*
 * Opens the download section in a nearly empty scene and checks what it shows, which level it
 * leads to and which texts are in use afterwards. The constructor registers the types and builds
 * the root before Open switches to the section, and HostTexts has to come before Open so that
 * there is a manifest. The last test does without the screen and lets answers for two locales
 * overtake each other.
 */
#include "assets/RegisterTypes.h"
#include "assets/services/I18nBackend.h"
#include "engine/journey/Journey.h"
#include "engine/render/Label.h"
#include "engine/ui/Canvas.h"
#include "framework/RegisterTypes.h"
#include "tests/assets/AssetTest.h"

using namespace Assets::Services;

namespace {

class DownloadScreenTest : public AssetTest {
 protected:
  DownloadScreenTest() {
    RegisterFrameworkTypes();
    RegisterAssetTypes();
    babel->SetBackend(std::make_shared<Qel::I18n::Backends::StaticBackend>());
    Object& root = scene.Create("Root");
    root.Add<Canvas>();
    root.tag = "Sections";
  }
  void Open() { Get<Qel::Sections::ISwitcher>()->To("Download"); }
  // English is prefetched and German is lazy, so after a prefetch only the German file still has
  // to be downloaded when its locale is chosen.
  void HostTexts() {
    Host(R"({"babel/en.json": {"url": "@/en-1.json", "loading": "prefetch"},
             "babel/de.json": {"url": "@/de-1.json", "loading": "lazy"}})",
         {{"en-1.json", R"({"en": {"gen": {"yes": "Aye"}}})"},
          {"de-1.json", R"({"de": {"gen": {"yes": "Jawohl"}}})"}});
  }
  Journey journey{runtime, time};
};

TEST_F(DownloadScreenTest, LeadsOnWithNewTexts) {
  HostTexts();
  // The answer takes three seconds: after two the progress still stands at 0, after five the
  // screen has led on.
  server.interventions.Next("/files/en-1.json", {.delay = 3});
  Open();
  Advance(2);
  EXPECT_EQ(scene.Find("Progress")->Get<Label>()->Text(), babel->Get("download.progress", "value", 0));
  Advance(3);
  // Nobody is logged in, so the way leads to the sign-in level, which the test's loader notes as
  // "Start".
  EXPECT_EQ(levels->loaded, "Start");
  NextScene();  // the texts come from a scene that is gone
  EXPECT_EQ(babel->Get("gen.yes"), "Aye");
  // The hosted file has no "gen.no", so downloaded texts must add to the built-in ones and not
  // replace them all.
  EXPECT_EQ(babel->Get("gen.no"), "No");
}

TEST_F(DownloadScreenTest, AFailureIsToldAndLeadsBack) {
  HostTexts();
  // The manifest still names the file, so its download is answered with 404.
  hosted.Remove("en-1.json");
  session->isLoggedIn = true;
  Open();
  Advance(2);
  // No level may load before the player has confirmed the message. Being logged in, the player
  // then gets to "Main".
  EXPECT_EQ(levels->loaded, "");
  journey.Do("click OK");
  Advance(1);
  EXPECT_EQ(levels->loaded, "Main");
}

TEST_F(DownloadScreenTest, TheLatestLocaleWins) {
  HostTexts();
  Prefetch();
  I18nBackend::Install(*babel, Get<IAssetManager>());
  // After one second the German file is still on its way and the built-in "Ja" holds. The locale
  // is English again when the file arrives, and the late answer must not displace "Aye". The
  // second switch to German finds no delay and gets "Jawohl" within a second.
  server.interventions.Next("/files/de-1.json", {.delay = 2});
  babel->SetLocaleFromQel("de");
  NextScene();
  Advance(1);
  EXPECT_EQ(babel->Get("gen.yes"), "Ja");
  babel->SetLocaleFromQel("en");
  Advance(2);
  EXPECT_EQ(babel->Get("gen.yes"), "Aye");
  babel->SetLocaleFromQel("de");
  Advance(1);
  EXPECT_EQ(babel->Get("gen.yes"), "Jawohl");
  babel->SetLocaleFromQel("fr");  // without a file
  EXPECT_FALSE(babel->Has("gen.yes"));
}

}  // namespace
