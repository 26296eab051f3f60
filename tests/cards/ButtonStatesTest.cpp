/*
 * Takes buttons, toggles and a collider through their states in a scene and checks the poses,
 * colours and pictures that result. Each test builds its objects, adds the behaviour and sets its
 * fields before the first frame runs. Pointer input and time then move it on, and the target is
 * compared with how it looked at the start.
 */
#include "cards/shared/behaviours/ButtonStates.h"

#include "cards/spare/ClickEffects.h"
#include "engine/ui/Button.h"
#include "tests/support/UiTest.h"

using namespace Shared::Behaviours::ButtonStates;

namespace {

class ButtonStatesTest : public UiTest {
 protected:
  // On lies within the 100 by 100 objects of the tests, Off outside them.
  static constexpr Vector2 On{50, 50}, Off{500, 500};
  ButtonStatesTest() { RegisterEngineTypes(); }
  Transform& TargetIn(Object& parent) {
    // Neither the position nor the scale is a default, so a behaviour that falls back to zero or
    // one is found out.
    Transform& target = scene.Create("Target", &parent).transform;
    target.SetLocalPosition({7, 8, 0});
    target.SetLocalScale({2, 2, 2});
    return target;
  }
};

}  // namespace

TEST_F(ButtonStatesTest, AButtonThatStartsDisabledKeepsItsPoseAndReturnsToIt) {
  Object& object = Make<Image, Button>("Slot", {0, 0, 100, 100});
  Transform& target = TargetIn(object);
  auto& states = *object.Add<AnimatedButtonStates>();
  states.AnimationTarget = &target;
  states.CacheAnimationTargetLate = true;
  states.RecolorWhileDisabled = object.Get<Image>();
  states.ColorWhileDisabled = Color::Black;
  // Switched off before the first frame, so the pose has to be learned without the button ever
  // having been idle.
  object.Get<Button>()->SetInteractable(false);
  Frames(3);
  EXPECT_EQ(target.LocalPosition(), (Vector3{7, 8, 0}));
  EXPECT_EQ(target.LocalScale().x, 2);
  EXPECT_EQ(object.Get<Image>()->GetColor(), Color::Black);

  object.Get<Button>()->SetInteractable(true);
  Frames();
  EXPECT_EQ(object.Get<Image>()->GetColor(), Color::White);
  Press(On);
  Advance(0.5);
  // A press lowers the target by 2.5 from its own height: 8 - 2.5 = 5.5.
  EXPECT_FLOAT_EQ(target.LocalPosition().y, 5.5f);
  Move(Off);
  Frames();
  Release(Off);
  EXPECT_EQ(states.state(), State::Idle);
  Move(On);
  Advance(0.5);
  // Hovering raises it by 5, counted from the original 8 and not from where the press had left it.
  EXPECT_FLOAT_EQ(target.LocalPosition().y, 13);

  // Switched off while raised, the target must go back to the pose it had in the scene.
  object.Get<Button>()->SetInteractable(false);
  Frames();
  EXPECT_EQ(target.LocalPosition(), (Vector3{7, 8, 0}));
  EXPECT_EQ(target.LocalScale().x, 2);
}

TEST_F(ButtonStatesTest, ASwitchedOffColliderShowsItsOwnPictureAndKeepsItsPose) {
  Object& object = Make<RawImage, BoxCollider>("Slot", {0, 0, 100, 100});
  const auto idle = std::make_shared<Texture>("idle", 1, 1), off = std::make_shared<Texture>("off", 1, 1);
  RawImage& image = *object.Get<RawImage>();
  image.SetTexture(idle);
  object.Get<BoxCollider>()->SetEnabled(false);
  Transform& target = TargetIn(object);
  auto& states = *object.Add<AnimatedButtonStates3D>();
  states.ImageTarget = &image;
  states.AnimationTarget = &target;
  // The idle picture isn't given anywhere: it has to be remembered from the image before this one
  // replaces it.
  states.Disabled = off;
  Frames(2);
  EXPECT_EQ(image.GetTexture(), off);
  EXPECT_EQ(target.LocalPosition(), (Vector3{7, 8, 0}));
  EXPECT_EQ(target.LocalScale().x, 2);
  object.Get<BoxCollider>()->SetEnabled(true);
  Frames();
  EXPECT_EQ(image.GetTexture(), idle);
}

TEST_F(ButtonStatesTest, EachClickBeginsTheFlashAnew) {
  Object& object = Make<Image, Button>("Button", {0, 0, 100, 100});
  Image& flash = *Make<Image>("Flash", {0, 0, 10, 10}, object).Get<Image>();
  auto& swoosh = *object.Add<SwooshOnClick>();
  swoosh.ImageType = ImageTypes::Sprite;
  swoosh.SpriteImageTarget = &flash;
  object.Add<Shared::Behaviours::ButtonSoundEffect>();  // silent, as there is no context
  Frames();
  for (int click = 0; click < 2; ++click) {
    // In the first round this shows that the flash is hidden before a click; in the second, that
    // it has faded below half before it starts again at full strength.
    EXPECT_LT(flash.GetColor().a, 0.5f);
    Click(On);
    EXPECT_EQ(flash.GetColor().a, 1);
    EXPECT_FLOAT_EQ(flash.GetTransform().LocalScale().x, 0.3f);
    Advance(0.3);
  }
  Advance(0.3);
  // The flash has had 0.6 seconds to fade, so a click that still worked would show.
  object.Get<Button>()->SetInteractable(false);
  Click(On);
  EXPECT_EQ(flash.GetColor().a, 0);
}

TEST_F(ButtonStatesTest, AMarkThatIsSwitchedOnWhileItShrinksStays) {
  Object& object = Make<Toggle>("Toggle", {0, 0, 100, 100});
  VectorImage& mark = *Make<VectorImage>("Mark", {0, 0, 10, 10}, object).Get<VectorImage>();
  object.Add<ToggleStates>()->Target = &mark;
  Frames();
  EXPECT_EQ(mark.GetColor().a, 0);
  // Two frames are too short for the shrinking to end, so the last switch meets it halfway. If the
  // shrinking still ran to its end, the mark would be gone after the half second below.
  for (const bool isOn : {true, false, true}) {
    object.Get<Toggle>()->Set(isOn);
    Frames(2);
  }
  Advance(0.5);
  EXPECT_EQ(mark.GetColor().a, 1);
  EXPECT_FLOAT_EQ(mark.GetTransform().LocalScale().x, 1);
  object.Get<Toggle>()->Set(false);
  Advance(0.5);
  EXPECT_EQ(mark.GetColor().a, 0);
}
