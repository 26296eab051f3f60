/*
 * Places plain images, surfaces, labels and vector pictures on a small hidden screen, runs some
 * frames and compares the pixels with what the layout must give. The fixture opens the screen and
 * holds one root canvas; a test adds elements below it, runs frames so that the changes reach the
 * renderer, and only then reads colours back through a picture taken of the screen. Several tests
 * count drawn frames, textures or reused addresses instead, to pin down what the renderer may skip
 * or must forget. The last tests feed damaged PNG and SVG data to the decoders, and a theme with
 * mistakes to the style reader.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <span>

#include "engine/render/Backdrop.h"
#include "engine/render/Camera.h"
#include "engine/render/CanvasRenderer.h"
#include "engine/render/Cover.h"
#include "engine/render/Label.h"
#include "engine/render/Material.h"
#include "engine/render/Picture.h"
#include "engine/render/Pose.h"
#include "engine/render/Poster.h"
#include "engine/render/Screen.h"
#include "engine/render/Surface.h"
#include "engine/render/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clip.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "tests/support/EngineTest.h"

namespace {

// A picture of 192 x 144 pixels. One pixel covers ten canvas units.
class PictureTest : public EngineTest {
 protected:
  // The member initialisers further down have already run here, so the canvas object exists and
  // the renderer has been fetched before the screen opens.
  PictureTest() {
    runtime.System<Screen>().Open("test", 192, 144, Screen::Kind::Hidden);
    canvas.Add<Canvas>();
  }

  // Size and place are set before the component is added, so callbacks that run while T is being
  // added already find the final rectangle. Returns the component; its object is reached through
  // GetObject.
  template <class T>
  T& Add(Object& parent, Vector2 place, Vector2 size) {
    Object& object = scene.Create("Element", &parent);
    object.transform.SetSizeDelta(size);
    object.transform.SetAnchoredPosition(place);
    return *object.Add<T>();
  }
  Image& AddPlain(Object& parent, Vector2 place, Vector2 size, Color color) {
    Image& image = Add<Image>(parent, place, size);
    image.SetSprite(Image::Plain());
    image.SetColor(color);
    return image;
  }

  // The colour at a point of the canvas, whose middle is (0, 0).
  Color At(Vector2 place, int across = 192, int down = 144) {
    // Takes a new picture of the whole screen at each call, so the colour is that of the latest
    // frames run.
    return At(renderer.TakePicture(), place, across, down);
  }
  static Color At(const Pixels& pixels, Vector2 place, int across, int down) {
    // Rounds down rather than towards zero, so that places left of the middle fall into the right
    // pixel: x = -5 gives 96 - 1 = 95, not 96.
    const int x = across / 2 + static_cast<int>(std::floor(place.x / 10));
    // The canvas counts upwards and the rows of the picture downwards. At height 144, y = 0 gives
    // row 71 and y = -5 gives row 72.
    const int y = down / 2 - 1 - static_cast<int>(std::floor(place.y / 10));
    // A place must lie on the screen. An index past the end throws, but x = 960 would give column
    // 192, which is the first pixel of the next row.
    const std::uint32_t pixel = pixels.rgba.at(static_cast<std::size_t>(y * across + x));
    // Red is in the lowest byte and alpha in the highest, so 0xFF0000FF is an opaque red.
    auto channel = [pixel](int shift) { return static_cast<float>(pixel >> shift & 0xFF) / 255; };
    return {channel(0), channel(8), channel(16), channel(24)};
  }
  // Allows about five steps of 255 in each channel, for rounding and blending. Alpha isn't
  // compared.
  static void ExpectNear(Color seen, Color expected) {
    EXPECT_NEAR(seen.r, expected.r, 0.02f);
    EXPECT_NEAR(seen.g, expected.g, 0.02f);
    EXPECT_NEAR(seen.b, expected.b, 0.02f);
  }

  // These use the scene and runtime of the base class, which is complete before they are
  // initialised.
  Object& canvas = scene.Create("Canvas");
  CanvasRenderer& renderer = runtime.System<CanvasRenderer>();
  const Theme& theme = runtime.System<Theme>();
  const Color red{1, 0, 0, 1}, green{0, 1, 0, 1}, blue{0, 0, 1, 1};
};

// The upper canvas is created first, yet its sorting order of 5 must put it over the green image
// that is added later.
TEST_F(PictureTest, LaysCanvasesGroupsAndClipsOverEachOther) {
  Object& above = scene.Create("Above", &canvas);
  above.Add<Canvas>()->SetSortingOrder(5);
  auto* group = above.Add<CanvasGroup>();
  AddPlain(above, {-400, 0}, {400, 400}, red);
  AddPlain(canvas, {-400, 0}, {800, 800}, green);
  Clip& clip = Add<Clip>(canvas, {400, 0}, {400, 400});
  // The place counts from the middle of the clip, so the image spans x = 400 to 800. The clip ends
  // at 600, which leaves blue at 500 and black at 650.
  AddPlain(clip.GetObject(), {200, 0}, {400, 400}, blue);
  Frames();
  ExpectNear(At({-400, 0}), red);
  ExpectNear(At({-700, 0}), green);
  ExpectNear(At({500, 0}), blue);
  ExpectNear(At({650, 0}), Color::Black);
  group->SetAlpha(0.5f);
  Frames();
  // Half of red over green gives 0.5 of each. At -700 there is only the green image, which the
  // group doesn't contain.
  ExpectNear(At({-400, 0}), {0.5f, 0.5f, 0, 1});
  ExpectNear(At({-700, 0}), green);
}

TEST_F(PictureTest, DrawsOnlyWhatChangesAndNothingAtRest) {
  Image& still = AddPlain(canvas, {-400, 0}, {300, 300}, red);
  Image& moving = AddPlain(canvas, {400, 0}, {300, 300}, green);
  Frames(2);
  // Two frames let the first drawing settle; from here on the count may grow only when something
  // changes.
  const int drawn = renderer.FramesDrawn();
  Frames(10);
  EXPECT_EQ(renderer.FramesDrawn(), drawn);
  moving.GetTransform().SetAnchoredPosition({0, 0});
  Frames();
  EXPECT_EQ(renderer.FramesDrawn(), drawn + 1);
  ExpectNear(At({0, 0}), green);
  // The image covered x = 250 to 550 before it moved, so black at 500 shows that its old place was
  // drawn anew as well.
  ExpectNear(At({500, 0}), Color::Black);
  ExpectNear(At({-400, 0}), red);
  runtime.SetPaused(true);
  still.SetColor(blue);
  Frames();
  // A change made during a pause is kept but not drawn; the frame after the pause must make up for
  // it.
  EXPECT_EQ(renderer.FramesDrawn(), drawn + 1);
  runtime.SetPaused(false);
  Frames();
  ExpectNear(At({-400, 0}), blue);
  still.GetObject().SetActive(false);
  Frames();
  ExpectNear(At({-400, 0}), Color::Black);
  ExpectNear(At({0, 0}), green);
  still.GetObject().SetActive(true);  // and elsewhere at once
  still.GetTransform().SetAnchoredPosition({-500, 0});
  Frames();
  // The image now spans -650 to -350. Its old place began at -550, so blue at -600 can only come
  // from the new one.
  ExpectNear(At({-600, 0}), blue);
}

TEST_F(PictureTest, ControlsWearTheStyleOfTheirState) {
  Surface& button = Add<Surface>(canvas, {0, 0}, {1200, 400});
  button.SetStyle(theme.FindStyle("primary"));
  Label& label = Add<Label>(button.GetObject(), {0, 0}, {1200, 400});
  label.SetSize(400);
  label.SetText("I");
  Advance(1);
  // The sideways shift of a leaning side over the whole height of the button, which is 400.
  const float lean = theme.slope * 400;
  ExpectNear(At({-300, 0}), theme.GetColor("vermilion"));
  ExpectNear(At({0, 0}), theme.GetColor("ink"));
  // At y = 190, close to the top at 200, the left side has moved in by nearly the whole lean, so a
  // quarter of it still lies outside.
  ExpectNear(At({-600 + lean / 4, 190}), Color::Black);  // cut on the slope
  button.ShowState(LookState::Disabled);
  Advance(1);
  ExpectNear(At({-300, 0}), theme.GetColor("wine"));
  // Nothing was set on the label itself: it takes the colour for the new state from the surface it
  // lies on.
  ExpectNear(At({0, 0}), theme.GetColor("faded"));
}

TEST_F(PictureTest, APictureThatIsTurnedGetsSmoothEdges) {
  auto& picture = Add<RawImage>(canvas, {}, {1000, 1000});
  picture.SetTexture(std::make_shared<Texture>("red", Pixels{1, 1, {0xFF0000FF}}));
  // Counts the different colours of one picture. The pixels are kept in a variable because both
  // iterators must come from the same picture.
  const auto colors = [&] {
    const std::vector<std::uint32_t> pixels = renderer.TakePicture().rgba;
    return std::set(pixels.begin(), pixels.end()).size();
  };
  Frames(2);
  // The square is exactly 100 x 100 pixels and its edges fall between pixels, so there is only red
  // and black.
  EXPECT_EQ(colors(), 2u);
  picture.GetTransform().SetLocalEulerAngles({0, 0, 5});
  Frames(2);
  // Edge pixels that are partly covered must now be blended, which gives many shades between red
  // and black.
  EXPECT_GT(colors(), 10u);
}

TEST_F(PictureTest, NothingIsDrawnBehindACoverThatFillsTheScreen) {
  const Color red{1, 0, 0, 1};
  Image& behind = AddPlain(canvas, {0, 0}, {400, 400}, red);
  // 1920 x 1440 units are the 192 x 144 pixels of the screen, so the cover reaches all four edges
  // exactly.
  Cover& cover = Add<Cover>(canvas, {0, 0}, {1920, 1440});
  AddPlain(canvas, {600, 0}, {100, 100}, Color::White);
  Frames();
  EXPECT_LT(At({0, 0}).r, 0.5f);
  behind.GetTransform().SetAnchoredPosition({-300, 0});
  Frames();
  // Moving a hidden image must not bring it back either, though the move itself is a change.
  EXPECT_LT(At({-300, 0}).r, 0.5f);
  ExpectNear(At({600, 0}), Color::White);

  // Two columns of pixels come free at the left, so the cover no longer fills the screen and what
  // lies behind it must be drawn again.
  cover.GetTransform().SetAnchoredPosition({20, 0});
  Frames();
  ExpectNear(At({-300, 0}), red);
  cover.GetTransform().SetAnchoredPosition({0, 0});
  // The cover is back in its place, but at 0.9 it isn't opaque any more and may hide nothing.
  cover.GetObject().Add<CanvasGroup>()->SetAlpha(0.9f);
  Frames();
  ExpectNear(At({-300, 0}), red);
}

TEST_F(PictureTest, APosterIsCutByTheSurfaceItLiesOn) {
  Surface& half = Add<Surface>(canvas, {0, 0}, {800, 1000});
  half.SetStyle(theme.FindStyle("half"));
  // The poster is twice as wide as its surface, so only the cut of the surface can limit it.
  Poster& poster = Add<Poster>(half.GetObject(), {0, 0}, {1600, 1000});
  const auto points = std::make_shared<Texture>("points", Pixels{1, 1, {0xFF0000FF}});
  const auto vector = std::make_shared<Texture>(Picture::Parse(
      R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 5"><rect width="8" height="5" fill="#f00"/></svg>)",
      "red"));
  // The same red comes once from a texture of pixels and once from a vector picture; both must be
  // cut alike.
  for (const auto& texture : {points, vector}) {
    poster.SetTexture(texture);
    Frames(2);
    for (const Vector2 inside : {Vector2{380, 450}, {-380, -450}}) ExpectNear(At(inside), red);
    // These mirror the inside points from top to bottom. With upright sides all four would be
    // inside, so this tells a leaning cut from a plain rectangle.
    for (const Vector2 outside : {Vector2{380, -450}, {-380, 450}}) ExpectNear(At(outside), Color::Black);
  }
}

TEST_F(PictureTest, APosterHidesTheEdgeOfItsSurfaceWhereverThatLies) {
  // The top edge lies at 4.9 + 500 = 504.9, so it covers only about half of the row of pixels from
  // 500 to 510.
  Surface& panel = Add<Surface>(canvas, {0, 4.9f}, {800, 1000});
  panel.SetStyle(theme.FindStyle("panel"));
  Add<Poster>(panel.GetObject(), {0, 0}, {1600, 1200})
      .SetPicture(Picture::Parse(
          R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 6"><rect width="8" height="6" fill="#f00"/></svg>)",
          "red"));
  Frames(2);
  // Falls into that half covered row, which must be wholly red without a trace of the panel's own
  // edge.
  ExpectNear(At({0, 504}), red);
}

// Memory is used again, so sooner or later a whole page got the address of such a button.
TEST_F(PictureTest, AButtonThatGoesUnderThePointerDoesntShiftWhatComesInItsPlace) {
  Surface& surface = Add<Surface>(canvas, {0, 0}, {400, 100});
  surface.SetStyle(theme.FindStyle("primary"));
  Button& button = *surface.GetObject().Add<Button>();
  button.OnPointerEnter({});
  button.OnPointerDown({});
  // Gives the button time to take on whatever shift the pointer causes before it goes.
  Advance(1);
  // Kept only to compare addresses; the object behind it is destroyed next, so it must not be read
  // through this pointer.
  const Object* const gone = &surface.GetObject();
  surface.GetObject().Destroy();
  Advance(1);
  // The objects stay alive, so each takes a different piece of memory until one gets the old
  // address. If none does within 1000, the loop simply ends.
  for (int objects = 0; objects < 1000; ++objects) {
    const Object& next = scene.Create("Next");
    Matrix shift;
    // A pose left behind under the old address would be found here for an object that never had
    // one.
    EXPECT_FALSE(runtime.System<Poses>().Find(next, shift));
    if (&next == gone) break;
  }
}

// Hidden graphics aren't drawn, so a cover that claims one pixel too many would show the black background.
TEST_F(PictureTest, ALargeSurfaceLeavesNoHoleInWhatLiesBehindIt) {
  AddPlain(canvas, {0, 0}, {1920, 1440}, {1, 0, 0, 1});
  Surface& front = Add<Surface>(canvas, {0, 0}, {1500, 1000});
  CanvasGroup& group = *front.GetObject().Add<CanvasGroup>();
  front.SetEntrance(Entrance::None);
  front.SetStyle(theme.FindStyle("dialog"));
  // The changes build on each other: each begins with the surface as the one before left it, so
  // their order matters.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"at rest", [] {}},
      {"filling the screen but for its round corners",
       [&] { front.GetTransform().SetSizeDelta({1920, 1440}); }},
      {"filling it, but giving way",
       [&] {
         front.SetStyle(theme.FindStyle("call-band"));
         // By its size the surface still fills the screen, but the shift of 100 units bares ten
         // columns of pixels that the background must fill.
         runtime.System<Poses>().Set(front.GetObject(), {.shift = {100, 0}});
       }},
      {"moved",
       [&] {
         // Takes back the shift, style and size of the last two changes before it moves the
         // surface.
         runtime.System<Poses>().Set(front.GetObject(), {});
         front.SetStyle(theme.FindStyle("dialog"));
         front.GetTransform().SetSizeDelta({1500, 1000});
         front.GetTransform().SetAnchoredPosition({333, -77});
       }},
      {"leaning", [&] { front.SetStyle(theme.FindStyle("piece")); }},
      {"turned", [&] { front.GetTransform().SetLocalEulerAngles({0, 0, 20}); }},
      {"upright and faded", [&] { front.GetTransform().SetLocalEulerAngles({}), group.SetAlpha(0.1f); }},
      {"clear", [&] { group.SetAlpha(1), front.SetColor(Color::White.WithAlpha(0.1f)); }}};
  for (const auto& [name, change] : changes) {
    change();
    Advance(1);
    // Looks at the red byte only. The background has 255 there and a hole 0, so the front styles
    // must also keep at least 64.
    const auto isDark = [](std::uint32_t pixel) { return (pixel & 0xFF) < 64; };
    EXPECT_EQ(std::ranges::count_if(renderer.TakePicture().rgba, isDark), 0) << name;
  }
}

TEST_F(PictureTest, TheFillOfAnEmptyLeaningBarHasNoEdge) {
  Frames();
  // The screen before the bar exists. The empty bar must not change a single pixel of it.
  const auto ground = renderer.TakePicture().rgba;
  Surface& fill = Add<Surface>(canvas, {0, 0}, {22, 104});  // the two sides meet
  fill.SetEntrance(Entrance::None);
  fill.SetStyle(theme.FindStyle("gain"));
  Frames();
  EXPECT_TRUE(renderer.TakePicture().rgba == ground);
  // Counter-check: a wider bar does change the picture, so the comparison above can't succeed
  // merely because bars are never drawn.
  fill.GetTransform().SetSizeDelta({60, 104});
  Frames();
  EXPECT_FALSE(renderer.TakePicture().rgba == ground);
}

TEST_F(PictureTest, WhatStaysOnTheScreenKeepsNoFullPageOfTheAtlasAlive) {
  const auto square = std::make_shared<Texture>(Picture::Parse(
      R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"><rect width="8" height="8" fill="#00f"/></svg>)",
      "square"));
  Add<RawImage>(canvas, {-400, 0}, {400, 400}).SetTexture(square);
  // At x = 3000 this stays outside the screen even at its widest, 2500, where it begins at 1750.
  // It only uses up room in the atlas.
  RawImage& growing = Add<RawImage>(canvas, {3000, 0}, {100, 100});
  growing.SetTexture(square);
  Frames(2);
  // The number of textures while both pictures are small, to which it must return.
  const int onOnePage = Counted<Texture>::existing;

  // Each size takes new room, until the atlas begins anew and the number falls.
  for (int step = 0, most = 0; step < 400 && Counted<Texture>::existing >= most; ++step) {
    most = Counted<Texture>::existing;
    // Gives 400 different pairs of sizes: step 0 is 2500 x 2500 and step 21 is 2490 x 2490, so no
    // step can use the room of another.
    growing.GetTransform().SetSizeDelta({2500 - 10.0f * (step % 20), 2500 - 10.0f * (step / 20)});
    Frames(2);
  }
  // Would be higher if the square, which stayed on the screen throughout, still held its old page.
  // Its colour is checked too, as it must have moved to a new page.
  EXPECT_EQ(Counted<Texture>::existing, onOnePage);
  ExpectNear(At({-400, 0}), blue);
}

TEST_F(PictureTest, LettersMayBeLargerThanAPageOfTheAtlas) {
  // The second letter is 1500 pixels high, about ten times the height of the screen.
  for (const float pixels : {400.0f, 1500.0f}) {
    Label& label = Add<Label>(canvas, {0, 0}, {20000, 20000});
    label.SetSize(pixels * 10);
    label.SetColor(green);
    label.SetText("I");
    Frames(2);
    ExpectNear(At({0, 0}), green);
    // The letter must be gone from the screen before the next pass, or its green could pass for
    // that of the next one.
    label.GetObject().Destroy();
    Frames();
  }
}

TEST_F(PictureTest, TexturesOutsideTheScreenAreUploadedAheadEvenWhileAReleasedOneIsShown) {
  const auto released = std::make_shared<Texture>("released", Pixels{1, 1, {0xFF0000FF}});
  const auto outside = std::make_shared<Texture>("outside", Pixels{1, 1, {0xFF0000FF}});
  RawImage& shown = Add<RawImage>(canvas, {0, 0}, {100, 100});
  shown.SetTexture(released);
  Frames();
  // The image still shows this texture, so the next drawing meets one that has been released.
  released->Release();
  shown.SetColor(green);  // or nothing would be drawn
  Add<RawImage>(canvas, {3000, 0}, {100, 100}).SetTexture(outside);
  Frames();
  // The texture lies beyond the right edge at 960, so it isn't needed for this picture, yet it
  // must have its memory by now.
  EXPECT_TRUE(outside->Memory());
}

TEST_F(PictureTest, AFloorIsThereAtOnceAndFineSoonAfter) {
  auto* camera = scene.Create("Eye").Add<Camera>();
  camera->orthographic = true;
  camera->GetTransform().SetPosition({0, 0, -10});
  Object& stage = scene.Create("Stage");
  auto* space = stage.Add<Canvas>();
  space->SetInWorld(true);
  space->SetWorldCamera(camera);
  Floor& floor = Add<Floor>(stage, {0, 0}, {1920, 1440});
  floor.SetPictureSize({960, 720});  // a pixel of the picture for each of the screen
  floor.SetTexture(std::make_shared<Texture>(Picture::Parse(
      R"(<svg xmlns="http://www.w3.org/2000/svg" width="96" height="72"><rect width="96" height="72" fill="#00f"/>
         <path d="M48 0h1v36h47v1h-47v35h-1Z" fill="#0f0"/></svg>)",
      "lines")));
  Frames(1);
  ExpectNear(At({-900, 700}), blue);
  // After one frame the ground is right, but the thin line is still too coarse to reach its full
  // green.
  EXPECT_LT(At({0, 200}).g, 0.9f);
  Frames(10);
  // The lines are one pixel wide: the row at y = -5 is green over the right half, while those at 5
  // and -15 must be blue.
  for (float y = -715; y < 720; y += 10) ExpectNear(At({0, y}), green);
  for (float x = 5; x < 960; x += 10) ExpectNear(At({x, -5}), green);
  ExpectNear(At({200, 5}), blue);
  ExpectNear(At({200, -15}), blue);
}

TEST_F(PictureTest, ABackdropLeavesNoShadeToWhatGetsItsPlaceInMemory) {
  AddPlain(canvas, {0, 0}, {1920, 1440}, red);
  const Graphic* const gone = &Add<Backdrop>(canvas, {0, 0}, {1920, 1440});
  Frames();
  // Found through the scene, since only a constant pointer was kept, and that serves for comparing
  // addresses.
  scene.FindFirst<Backdrop>()->GetObject().Destroy();
  Frames();
  // The condition does the work: it adds graphics until one gets the address of the backdrop. They
  // have to stay alive, or the same new address could come again and again.
  for (int graphics = 0; graphics < 1000 && &Add<Graphic>(canvas, {0, 0}, {10, 10}) != gone; ++graphics)
    continue;
  Frames();
  ExpectNear(At({0, 0}), red);
}

TEST_F(PictureTest, ABackdropDarkensWhatLiesBehindItOnly) {
  AddPlain(canvas, {-400, 0}, {400, 400}, Color::White);
  Backdrop& backdrop = Add<Backdrop>(canvas, {0, 0}, {1920, 1440});
  backdrop.SetColor({1, 0, 0, 0.5f});
  AddPlain(canvas, {400, 0}, {400, 400}, Color::White);
  Frames();
  // Half of white and half of red: red stays at 1, green and blue fall to 0.5. The image added
  // after the backdrop keeps its white.
  ExpectNear(At({-400, 0}), {1, 0.5f, 0.5f, 1});
  ExpectNear(At({400, 0}), Color::White);
  backdrop.GetObject().SetActive(false);
  Frames();
  ExpectNear(At({-400, 0}), Color::White);
}

TEST_F(PictureTest, ACameraWithATargetDrawsWithinItsCall) {
  Object& stage = scene.Create("Stage");
  auto* camera = scene.Create("Eye").Add<Camera>();
  camera->orthographic = true;
  camera->target = std::make_shared<Texture>("card", 64, 48);
  stage.Add<Canvas>()->SetWorldCamera(camera);
  Image& image = AddPlain(stage, {0, 0}, {1000, 1000}, green);
  Frames();
  // The stage is meant for the camera's target, so nothing of it may appear on the screen.
  ExpectNear(At({0, 0}), Color::Black);
  image.SetColor(blue);
  // No frame runs between the change of colour and this call, so the call itself has to pick up
  // the blue.
  camera->Render();
  RawImage& shown = Add<RawImage>(canvas, {0, 0}, {640, 480});
  shown.SetTexture(camera->target);
  Frames();
  ExpectNear(At({0, 0}), blue);
  auto grey = std::make_shared<Material>();
  grey->SetFloat("_Saturation", 0);
  shown.SetMaterial(grey);
  Frames();
  // Without saturation only the brightness is left, to which pure blue adds 0.114. Twice the
  // intensity then gives 0.228.
  ExpectNear(At({0, 0}), {0.114f, 0.114f, 0.114f, 1});
  // The material is changed after it was handed over, and the image must be drawn again without
  // being told.
  grey->SetFloat("_Intensity", 2);
  Frames();
  ExpectNear(At({0, 0}), {0.228f, 0.228f, 0.228f, 1});
}

}  // namespace

TEST(PixelsTest, RefusesWhatIsNoPictureWithoutBelievingItsClaims) {
  Pixels pixels{2, 1, {0xFF0000FF, 0x00000000}};
  const std::vector<std::byte> png = pixels.EncodePng();
  EXPECT_EQ(Pixels::Decode(png).rgba, pixels.rgba);
  // Cuts within the 8 bytes of the signature, within the header, right behind it at 8 + 25 = 33,
  // in the middle, and one byte before the closing chunk of 12 bytes.
  for (const std::size_t length : {0ul, 7ul, 20ul, 33ul, png.size() / 2, png.size() - 13}) {
    EXPECT_THROW(Pixels::Decode(std::span(png).first(length)), PictureError) << length;
  }
  std::vector<std::byte> huge = png;
  // The width takes bytes 16 to 19, highest first, so 2 becomes 0x7F000002. It must be refused
  // rather than given memory.
  huge[16] = std::byte{0x7F};  // its width, now two thousand million
  EXPECT_THROW(Pixels::Decode(huge), PictureError);
  EXPECT_THROW(Picture::Parse("<svg", "cut"), PictureError);
}

class ThemeTest : public EngineTest {
 protected:
  std::filesystem::path Write(const std::string& text) {
    const std::filesystem::path file = data / "theme.xml";
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before a theme reads it.
    std::ofstream(file) << text;
    return file;
  }
};

TEST_F(ThemeTest, InheritsStateByStateAndNamesWhatIsWrong) {
  const Theme theme(Write(R"(<Theme slope="12">
  <Colours red="#FF0000" blue="#0000FF"/>
  <Styles>
    <Style name="plain" fill="blue"><Disabled fill="#000000"/></Style>
    <Style name="loud" base="plain" fill="red"/>
    <Style name="wrong" fill="purple" size="4"/>
  </Styles>
</Theme>)"));
  const Style* loud = theme.FindStyle("loud");
  ASSERT_TRUE(loud);
  EXPECT_EQ(loud->In(LookState::Rest).fill, theme.GetColor("red"));
  // Neither style says anything about this state, so the fill at rest counts.
  EXPECT_EQ(loud->In(LookState::Pressed).fill, theme.GetColor("red"));
  // The base's fill for the state goes before the style's own fill at rest.
  EXPECT_EQ(loud->In(LookState::Disabled).fill, Color::Black) << "as its base says for that state";
  // The sixth line of the text holds a colour that isn't defined and a size that isn't accepted;
  // each gets its own message with file, line and attribute.
  EXPECT_TRUE(TakeLog("theme.xml:6: fill=\"purple\""));
  EXPECT_TRUE(TakeLog("theme.xml:6: size=\"4\""));
}

TEST_F(ThemeTest, TheGamesOwnHasNoMistake) { EXPECT_TRUE(runtime.System<Theme>().FindStyle("primary")); }
