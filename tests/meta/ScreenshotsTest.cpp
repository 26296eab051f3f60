/*
 * Plays scripted clicks, keys and waits against the running program and checks what reaches the
 * screen, the screenshot folders and the desktop. A picture is kept twice, at full size and as a
 * thumbnail under the same file name, and the tests read both folders directly. Where sharing is
 * checked, a replaced launch function collects the commands in a local list.
 */
#include "tests/meta/ScreenshotsTest.h"

#include "backend/commands/match/HeadToHead.h"
#include "core/tracking/Signals.h"
#include "engine/device/Desktop.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Screen.h"
#include "engine/render/ScreenCapture.h"
#include "engine/scene/Scene.h"
#include "engine/ui/KeyboardFocus.h"
#include "meta/screenshots/Buttons.h"
#include "meta/screenshots/Gallery.h"
#include "tests/game/Census.h"

namespace {

using namespace IngameScreenshots::Views;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using Commands = std::vector<std::vector<std::string>>;

Pixels Decode(const std::string& png) { return Pixels::Decode(std::as_bytes(std::span(png))); }

TEST(ScaledTest, FineStripesBecomeTheirMean) {
  // The width is even, so the colours form upright stripes one pixel wide. A result pixel covers 6
  // by 6 of them, half of either colour: 0xC8 / 2 = 0x64 and 0x64 / 2 = 0x32. Picking single
  // pixels would give back one of the two colours.
  Pixels stripes{36, 6};
  for (int i = 0; i < 36 * 6; ++i) stripes.rgba.push_back(i % 2 ? 0xFF0000C8 : 0xFF640000);
  EXPECT_THAT(Scaled(stripes, 6, 1).rgba, testing::AllOf(SizeIs(6), Each(0xFF320064)));
}

TEST_F(ScreenshotsTest, ThePictureShowsNeitherButtonNorFlashAndIsShared) {
  GoHome();
  Do("click More");
  EXPECT_FALSE(Shows("screenshots.title"));
  Do("click CloseMore");
  OpenAlbum();
  Runtime& runtime = program->runtime;
  Commands launched;
  runtime.System<Desktop>().launch = [&](const auto& command) { launched.push_back(command); };
  runtime.System<Screen>().Open("", 640, 360, Screen::Kind::Hidden);
  auto& renderer = runtime.System<CanvasRenderer>();
  Do("wait 1");
  const Pixels before = renderer.TakePicture();
  const Vector2 button = Journey::CentreOf(Find<ScreenshotButtonConfigView>()->GetObject());

  program->journey.DoAll("click Screenshot\nwait 0.02");
  EXPECT_NE(renderer.TakePicture().rgba.front(), before.rgba.front()) << "no flash";
  Do("wait 0.5");
  ASSERT_THAT(Names("FullSize"),
              ElementsAre(testing::MatchesRegex("Screenshot_2026-03-11-10-00-..-...\\.png")));
  const std::string name = "/" + Names("FullSize")[0], path = Folder("FullSize") + name;
  const Pixels taken = Decode(*Files::Read(path));
  ASSERT_EQ(taken.rgba.size(), before.rgba.size());
  // `before` contains the button and the saved picture must not, so the differences belong within
  // 30 units of its centre. A flash or a notice caught in the picture would count as elsewhere.
  int atButton = 0, elsewhere = 0;
  for (int i = 0; i < std::ssize(taken.rgba); ++i) {
    // Pixel rows run down while y runs up: index 0 lies at (0, 360), index 640 at (0, 359).
    const Vector2 place{static_cast<float>(i % 640), static_cast<float>(360 - i / 640)};
    if (taken.rgba[i] != before.rgba[i]) ++((place - button).Length() < 30 ? atButton : elsewhere);
  }
  EXPECT_GT(atButton, 400);
  EXPECT_EQ(elsewhere, 0);
  const std::string thumbnail = Files::Read(Folder("Thumbnail") + name).value();
  // 360 * 300 / 640 is 168.75, cut to 168.
  EXPECT_EQ(std::pair(Decode(thumbnail).width, Decode(thumbnail).height), std::pair(300, 168));
  // Eight bytes of signature, eight of length and chunk type, eight of width and height and one of
  // bit depth put the colour type at byte 25.
  EXPECT_EQ(thumbnail[25], 2) << "the header's word for colours without alpha";

  Do("key Return");
  EXPECT_THAT(launched, IsEmpty()) << "a viewer comes up before the game only on purpose";
  Do("click ShareScreenshot");
  EXPECT_EQ(launched, (Commands{{"xdg-open", path}}));
  Do("click Back", "click More");
  EXPECT_TRUE(Shows("screenshots.title"));
}

TEST_F(ScreenshotsTest, EveryWayOutFreesTheButtonAndLeavesNothingBehind) {
  GoHome();
  Do("size 480 360");
  int round = 0;
  // A visit uses two of the five ways, so the pairs shift: 0 and 1, 2 and 3, then 4 and 0. A way
  // that came first thus comes second later. `round` runs on across visits and ends as the number
  // of pictures taken.
  constexpr const char* Ways[] = {"click CloseScreenshot", "click ShareScreenshot", "click 10 300",
                                  "key Escape", "wait 8"};
  ExpectNothingLeftBehind(10, [&] {
    OpenAlbum();
    for (int twice = 0; twice < 2; ++twice) {
      Do("click Screenshot");
      EXPECT_TRUE(Shows("screenshots.saved"));
      Do(Ways[round++ % std::size(Ways)]);
      EXPECT_FALSE(Shows("screenshots.saved"));
    }
    Do("click Back", "click More", "click Screenshots", "click Back");
  });
  EXPECT_THAT(Names("Thumbnail"), SizeIs(round));
}

TEST_F(ScreenshotsTest, ByKeysTheNextReturnTakesAnotherPicture) {
  GoHome();
  OpenAlbum();
  Object& camera = *Scene::Current().Find("Screenshot");
  program->runtime.System<KeyboardFocus>().GoTo(camera);
  Do("key Return", "key Return", "wait 1", "key Return");
  EXPECT_THAT(Names("FullSize"), SizeIs(2));
}

TEST_F(ScreenshotsTest, AMatchGoesOnUnderItsNoticeAndAFailureIsReadOnce) {
  GoHome();
  Do("size 480 360");
  Backend::StartHeadToHead({.players = {Me(), Server().players.ComputerByLot(Backend::Strength::Rookie)}});
  Do("wait 6");
  int errors = 0;
  // The sink refers to the local `errors`, so the former one has to be back before the test ends.
  const Log::Sink former =
      Log::SetSink([&](Log::Level level, std::string_view) { errors += level >= Log::Level::Error; });
  // A plain file where the folder should be makes saving the thumbnail fail, and no full-size
  // picture may stay behind without one.
  Files::Write(Folder("Thumbnail"), "in the way of the folder");
  Do("click Screenshot");
  Log::SetSink(former);
  EXPECT_EQ(errors, 1);
  EXPECT_TRUE(Shows("screenshots.save.error"));
  EXPECT_THAT(Names("FullSize"), IsEmpty());

  Files::Delete(Folder("Thumbnail"));
  Do("click Ok", "click Screenshot");
  EXPECT_FALSE(Shows("screenshots.save.error") || Shows("screenshots.share"));
  EXPECT_TRUE(Shows("screenshots.where"));
  Do("wait 1", "click Screenshot");
  EXPECT_THAT(Names("FullSize"), SizeIs(2));
}

TEST_F(ScreenshotsTest, TheGalleryPagesSharesAndDeletes) {
  // Newest first and six to a page, 1006 to 1001 fill the first page and 1000 stands alone on the
  // second. The broken 1005 gives the `o` in second place, and notes.txt takes no slot.
  Keep(7);
  Files::Write(Folder("Thumbnail") + "/1005.png", "broken");
  Files::Write(Folder("Thumbnail") + "/notes.txt", "no picture");
  GoHome();
  Commands launched;
  program->runtime.System<Desktop>().launch = [&](const auto& command) { launched.push_back(command); };
  Lifetime listening;
  int reported = 0;
  Get<Tracking::Signals::EventSignals>()->ScreenshotDelete.AddListener(listening, [&] { ++reported; });
  Do("click More", "click Screenshots");
  const auto& ui = *Find<HubMapping>();
  const auto page = [&] {  // # a picture, o a slot without one, < and > the keys that work
    std::string look = ui.Pages->PreviousPageButton->Interactable() ? "<" : "";
    for (const auto& slot : ui.HubItems)
      if (slot->ActiveSelf()) look += slot->Thumbnail->Image->GetTexture() ? '#' : 'o';
    return look + (ui.Pages->NextPageButton->Interactable() ? ">" : "");
  };
  EXPECT_EQ(page(), "#o####>");
  Do("click NextPage", "click SharePicture", "click DeletePicture", "click No");
  EXPECT_EQ(launched, (Commands{{"xdg-open", Folder("FullSize") + "/1000.png"}}));
  EXPECT_EQ(page(), "<#");
  Do("click DeletePicture", "click Yes");
  EXPECT_EQ(page(), "#o####");
  EXPECT_EQ(Names("FullSize").front(), "1001.png");

  // The thumbnail of 1003 keeps its slot, so deleting it has to work without the full-size file.
  // Together with 1000 that makes 1 + 6 = 7 reports.
  Files::Delete(Folder("FullSize") + "/1003.png");
  for (int left = 6; left > 0; --left) {
    EXPECT_FALSE(Shows("screenshots.none"));
    Do("click DeletePicture", "click Yes");
  }
  EXPECT_EQ(page(), "");
  EXPECT_TRUE(Shows("screenshots.none"));
  EXPECT_THAT(Names("Thumbnail"), ElementsAre("notes.txt"));
  EXPECT_EQ(reported, 7);
}

}  // namespace
