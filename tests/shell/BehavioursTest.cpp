/*
 * Checks small behaviours by adding them to objects in a test scene, letting frames pass and
 * reading the objects' state. `TestContext` supplies the services they ask for, and the tests
 * fetch the same instances through `Service` to change worlds or send switch signals. Times and
 * sizes are set by the tests, so the expected scales and intensities are exact numbers.
 */
#include "engine/inject/Context.h"
#include "framework/i18n/Babel.h"
#include "framework/i18n/backends/StaticBackend.h"
#include "framework/sections/Switcher.h"
#include "framework/suspending/Suspender.h"
#include "shell/behaviours/CameraManInitializer.h"
#include "shell/behaviours/ScreenRatioScaler.h"
#include "shell/spare/Backgrounds.h"
#include "shell/spare/Spinner.h"
#include "shell/spare/SpriteAnimation.h"
#include "shell/spare/UIScaler.h"
#include "shell/spare/Visibility.h"
#include "shell/spare/WorldSpecific.h"
#include "tests/support/UiTest.h"

using namespace Behaviours;

namespace {

// Moves its state machine directly, without a scene or an animation in between, so a change of
// world has taken effect when the call returns.
struct TestWorlds : MainMenu::Controllers::IWorldController {
  MainMenu::Controllers::WorldMachine states;
  MainMenu::Controllers::WorldMachine& States() override { return states; }
  std::string CurrentWorld() const override { return ""; }
  void ToNone() override { states.To(states.NoneWorld); }
  void ToClassic() override { states.To(states.ClassicWorld); }
  void ToHeadToHead() override { states.To(states.HeadToHeadWorld); }
  void ToReality() override { states.To(states.RealityWorld); }
  void ToEvolution() override { states.To(states.EvolutionWorld); }
};

struct TestContext : Context {
  // Singletons matter here: a behaviour listens to the instance it is given, and a test that got
  // another one would send its signals to nobody.
  void MapBindings() override {
    injector.Bind<MainMenu::Controllers::IWorldController>().To<TestWorlds>().AsSingleton();
    injector.Bind<Qel::Suspending::ISuspender>().To<Qel::Suspending::Suspender>().AsSingleton();
    injector.Bind<Qel::Sections::ISwitcher>().To<Qel::Sections::Switcher>().AsSingleton();
    const auto babel = std::make_shared<Qel::I18n::Babel>();
    babel->SetBackend(std::make_shared<Qel::I18n::Backends::StaticBackend>());
    babel->SetLocaleFromQel("en");
    injector.Bind<Qel::I18n::IBabel>().To(babel);
  }
};

class BehavioursTest : public UiTest {
 protected:
  // The context has to exist before a test adds behaviours, because `Service` reads it from
  // `Context::Current()`.
  BehavioursTest() { scene.Create("Root").Add<ContextRoot<TestContext>>(); }
  template <class T>
  std::shared_ptr<T> Service() {
    return Context::Current()->injector.Get<T>();
  }
  // The reference outlives the temporary pointer because the injector keeps the singleton.
  MainMenu::Controllers::IWorldController& Worlds() {
    return *Service<MainMenu::Controllers::IWorldController>();
  }
};

}  // namespace

TEST_F(BehavioursTest, CamerasOfTheSceneMarkPlaces) {
  Object& main = scene.Create("Main");
  main.tag = Camera::MainTag;
  main.Add<Camera>();
  Object& cameras = scene.Create("Cameras");
  auto& initializer = *cameras.Add<CameraManInitializer>();
  for (const char* name : {"Top", "Near"}) scene.Create(name, &cameras).Add<Camera>();
  Object &top = *cameras.Find("Top"), &near = *cameras.Find("Near");
  top.transform.SetPosition({0, 9, 0});
  near.transform.SetPosition({0, 0, 4});
  initializer.InitialCamera = top.Get<Camera>();

  // The first call moves the main camera to the place of `InitialCamera`; later calls return the
  // same camera man. The cameras below `Cameras` give their positions and are switched off.
  const auto cameraMan = initializer.GetCameraMan();
  EXPECT_EQ(main.transform.Position(), Vector3(0, 9, 0));
  cameraMan->SetTo("Near")->Play();
  Frames();
  EXPECT_EQ(main.transform.Position(), Vector3(0, 0, 4));
  EXPECT_EQ(initializer.GetCameraMan(), cameraMan);
  EXPECT_FALSE(top.ActiveSelf() || near.ActiveSelf());
}

TEST_F(BehavioursTest, ASwellingRunsAlongTheSpinner) {
  Object& spinner = scene.Create("Spinner");
  std::vector<Ref<Transform>> pieces;
  for (int i = 0; i < 8; ++i) pieces.emplace_back(&scene.Create("Piece", &spinner).transform);
  spinner.Add<PopKringlerPieces>()->Pieces = pieces;
  // The swelling passes from piece 6 to 7 and on to 0, so it wraps around: at 0.58 piece 6 is
  // sinking at 1.1 while 7 stands at 1.5 and 0 at 1.4. The scales at 2.35 equal those at 0.35, as
  // the run repeats after 2 seconds.
  const struct {
    double time;
    std::vector<float> scales;
  } cases[] = {
      {0.25, {1, 1, 1, 1, 1, 1, 1, 1}},          {0.35, {1, 1, 1, 1, 1, 1, 1.25f, 1}},
      {0.58, {1.4f, 1, 1, 1, 1, 1, 1.1f, 1.5f}}, {1.65, {1, 1.25f, 1, 1, 1, 1, 1, 1}},
      {1.75, {1, 1, 1, 1, 1, 1, 1, 1}},          {2.35, {1, 1, 1, 1, 1, 1, 1.25f, 1}},
  };
  for (const auto& [moment, scales] : cases) {
    // One frame leads to the wanted moment, such as 1.65 - 0.58 = 1.07 seconds, so the scales have
    // to follow from the time and not from the number of frames.
    Frame(moment - time->Seconds());
    for (int i = 0; i < 8; ++i) EXPECT_NEAR(pieces[i]->LocalScale().y, scales[i], 1e-4) << moment << " " << i;
  }
}

TEST_F(BehavioursTest, SpritesFollowOneAnotherUntilTheImageIsGone) {
  Object& object = Make<Image>("Animation", {0, 0, 10, 10});
  const std::vector sprites{std::make_shared<Sprite>(), std::make_shared<Sprite>()};
  object.Add<Assets::Scripts::Behaviours::SpriteAnimation>()->OrderedSprites = sprites;
  // A second brings the next sprite, and after the last comes the first again. The sprites are
  // told apart by their pointers.
  for (const int shown : {1, 0, 1}) {
    Advance(1);
    EXPECT_EQ(object.Get<Image>()->GetSprite(), sprites[shown]);
  }
  object.Destroy();
  // Time goes on after the image is destroyed, and the animation must not reach for it.
  Advance(2);
}

TEST_F(BehavioursTest, ScalesFollowTheDevice) {
  auto& scaler = *canvas.Add<UIScaler>();
  Frames();
  EXPECT_FALSE(scaler.IsScaledUp());  // the test's screen counts as a tablet's
  // Scaling up twice counts once: the design size is divided by 1.2, not by 1.44.
  scaler.ScaleUp();
  scaler.ScaleUp();
  EXPECT_EQ(canvas.Get<Canvas>()->DesignSize(), Canvas::UsualDesignSize / 1.2f);
  EXPECT_TRUE(scaler.IsScaledUp());
  scaler.Reset();
  EXPECT_FALSE(scaler.IsScaledUp());

  Object& area = Make("Area", {0, 0, 400, 300});
  Transform& wrapper = Make("Wrapper", {0, 0, 1, 1}, area).transform;
  area.Add<ScreenRatioScaler>()->ScreenScaleWrappers = {&wrapper};
  Frames();
  // At 400 by 300 the wrapper shrinks to 0.75. The wide area afterwards has to bring it back to 1
  // and not beyond.
  EXPECT_FLOAT_EQ(wrapper.LocalScale().x, 0.75f);
  area.transform.SetSizeDelta({900, 300});
  Frames();
  EXPECT_FLOAT_EQ(wrapper.LocalScale().x, 1);
}

TEST_F(BehavioursTest, NotesAreOnlyThereWithAText) {
  // A key without a translation hides the note just as an empty key does, so the bare key doesn't
  // appear as text.
  for (const auto& [key, isShown] : {std::pair("no.such.key", false), {"", false}, {"main.checking", true}}) {
    Object& object = Make<Label>("Note", {0, 0, 100, 20});
    auto& note = *object.Add<OptionalNoteFromBabel>();
    note.BabelKey = key;
    note.NoteText = object.Get<Label>();
    Frames();
    EXPECT_EQ(object.ActiveSelf(), isShown) << key;
    EXPECT_EQ(object.Get<Label>()->Text().empty(), !isShown) << key;
  }
}

TEST_F(BehavioursTest, ThingsBelongToTheirWorlds) {
  Object& object = Make<Image>("Thing", {0, 0, 10, 10});
  auto& activation = *object.Add<WorldSpecificActivation>();
  activation.ActiveInReality = true;
  activation.ActiveInClassic = true;
  Frames();
  EXPECT_TRUE(object.ActiveSelf());  // no world yet
  Worlds().ToEvolution();
  EXPECT_FALSE(object.ActiveSelf());
  Worlds().ToReality();
  // The object is inactive when this change arrives, so the behaviour has to hear of worlds even
  // while its object is switched off.
  EXPECT_TRUE(object.ActiveSelf());
  Worlds().ToHeadToHead();
  EXPECT_FALSE(object.ActiveSelf());
  Worlds().ToClassic();
  EXPECT_TRUE(object.ActiveSelf());
}

TEST_F(BehavioursTest, TheBackgroundFollowsWorldsAndSwitches) {
  Worlds().ToClassic();
  auto& image = *Make<RawImage, WorldSpecificBackground>("Background", {0, 0, 10, 10}).Get<RawImage>();
  auto& signals = Service<Qel::Sections::ISwitcher>()->Signals;
  const auto expect = [&](float intensity) {
    EXPECT_FLOAT_EQ(image.GetMaterial()->GetFloat("_Intensity"), intensity);
  };
  Frames();
  expect(1);

  signals.FromStart.Dispatch("World.Home");
  Advance(0.6);
  signals.FromStart.Dispatch("World.Home");  // the first pulse goes on
  // The pulse is 0.6 + 0.5 = 1.1 seconds old here and reads 1.5. The second dispatch came in the
  // middle and didn't start it over.
  Advance(0.5);
  expect(1.5f);
  signals.ToStart.Dispatch("Settings");
  // A pulse started over by `Settings` would be 1.1 seconds old again and read 1.5; the 1 shows
  // that the first one simply ran out.
  Advance(1.1);
  expect(1);

  // A change of world ends the pulse, and neither end of a switch disturbs it.
  signals.FromStart.Dispatch("World.Home");
  Advance(0.5);
  Worlds().ToEvolution();
  Advance(0.5);
  signals.FromStart.Dispatch("World.Home");
  signals.ToStart.Dispatch("Settings");
  Advance(0.6);
  // 0.75 is the resting value in Evolution, against 1 in Classic, and the colour changes along
  // with it.
  expect(0.75f);
  EXPECT_EQ(image.GetMaterial()->GetColor("_Color"), *Color::Parse("#ABCDEF"));
}
