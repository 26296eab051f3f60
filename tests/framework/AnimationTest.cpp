/*
 * Plays the framework's animations on one dialog and checks that they end exactly, can be
 * interrupted and report their end. The fixture holds the dialog, its CanvasGroup and its parent,
 * and Wait lets time pass in frames of 0.1 s. Transitions and decors are played as steps with a
 * callback, elements go in and out and report by a signal, and updaters are also ticked directly.
 */
#include <gmock/gmock.h>

#include "engine/animation/Tweens.h"
#include "engine/templates/TemplateReader.h"
#include "engine/ui/RawImage.h"
#include "framework/RegisterTypes.h"
#include "framework/animation/AnimatorCrossFade.h"
#include "framework/particles/decors/Decor.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/spare/AnimationExtensions.h"
#include "framework/spare/RawImageMaterial.h"
#include "framework/spare/TransformInterpolation.h"
#include "framework/spare/Updaters.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"
#include "tests/support/EngineTest.h"

using namespace Qel;
using Qel::Sections::ViewBased::CanvasGroupTransitions;
using testing::ElementsAre;

// Steps of a tenth of a second.
struct AnimationTest : EngineTest {
  Object& parent = scene.Create("parent");
  Object& object = scene.Create("dialog", &parent);
  CanvasGroup& group = *object.Add<CanvasGroup>();
  Transform& transform = object.transform;

  // The size matters to the Move transition: one length downwards is the height of the parent,
  // hence the hidden position of -300.
  AnimationTest() { parent.transform.SetSize({400, 300}); }
  void Wait(double seconds) {
    // Rounded, so that a product just off a whole number doesn't cost or add a frame.
    for (int i = 0; i < std::lround(seconds * 10); ++i) Frame(0.1);
  }
};

TEST_F(AnimationTest, TransitionsMoveNothingBeforeTheyArePlayedAndEndExactly) {
  struct Case {
    const char* name;
    Queues::Step in, out;
    // What Out should leave behind. The defaults are the visible state, so a case names only what
    // its transition changes.
    Vector3 hiddenPosition{}, hiddenScale{1, 1, 1};
    float hiddenAlpha = 1;
  };
  using T = CanvasGroupTransitions;
  const Vector3 below{0, -1, 0};
  // All steps are made before the loop, on the same group. If making an Out already hid the group,
  // the first check of the alpha would see it.
  for (auto& [name, in, out, position, scale, alpha] :
       {Case{"fade", T::Fade::In(group, 0.3f), T::Fade::Out(group, 0.3f), {}, {1, 1, 1}, 0},
        Case{"pop", T::Pop::In(group, 0.3f), T::Pop::Out(group, 0.3f), {}, {0.35f, 0.35f, 0.35f}},
        Case{"move", T::Move::In(group, below, 0.3f), T::Move::Out(group, below, 0.3f), {0, -300, 0}},
        Case{"flip", T::Flip::In(group, 0.3f), T::Flip::Out(group, 0.3f), {}, {0.25f, 0.25f, 0.25f}}}) {
    SCOPED_TRACE(name);
    bool done = false;
    Wait(0.5);
    EXPECT_EQ(group.Alpha(), 1);
    out->Play([&] { done = true; });
    Wait(0.5);
    EXPECT_TRUE(done);
    EXPECT_EQ(transform.LocalPosition(), position);
    EXPECT_EQ(transform.LocalScale(), scale);
    EXPECT_EQ(group.Alpha(), alpha);
    // Sets done back, so the check below proves that this callback ran too.
    in->Play([&] { done = false; });
    Wait(0.6);
    EXPECT_FALSE(done);
    EXPECT_EQ(transform.LocalPosition(), Vector3());
    EXPECT_EQ(transform.LocalScale(), Vector3(1, 1, 1));
    EXPECT_EQ(group.Alpha(), 1);
  }
}

TEST_F(AnimationTest, AnElementThatIsCalledBackWhileItLeavesStays) {
  using namespace Qel::UI::Animation;
  for (const auto& animation : std::vector<std::shared_ptr<CanvasGroupTransition>>{
           std::make_shared<Fade>(group), std::make_shared<Pop>(group)}) {
    Lifetime test;
    std::vector<bool> arrived;
    animation->CompleteSignal.AddListener(test, [&](bool in) { arrived.push_back(in); });
    // Making the animation is enough to leave the object switched off until the first In.
    EXPECT_FALSE(object.ActiveSelf());
    animation->In(false);
    Wait(0.4);
    // This Out is cut off after 0.1 of its 0.3 s. It must neither switch the object off later nor
    // signal, so the arrivals are true, true, false and only the last Out is among them.
    animation->Out(0.3f);
    Wait(0.1);
    animation->In(0.2f);
    Wait(1);
    EXPECT_TRUE(object.ActiveSelf());
    EXPECT_EQ(group.Alpha(), 1);
    EXPECT_EQ(transform.LocalScale(), Vector3(1, 1, 1));
    // With false it takes its time: the object is still active right after the call and off 0.4 s
    // later.
    animation->Out(false);
    EXPECT_TRUE(object.ActiveSelf());
    Wait(0.4);
    EXPECT_FALSE(object.ActiveSelf());
    EXPECT_THAT(arrived, ElementsAre(true, true, false));
  }
  // The animation outlives its object. There is nothing to compare; the calls just have to do no
  // harm.
  Fade late(group);
  object.Destroy();
  Frames();
  late.In(true);
  late.Out(0.3f);
}

TEST_F(AnimationTest, AToastLeavesSomeTimeAfterItsLastCall) {
  using namespace Qel::UI::Animation;
  // The 2 s count from the last In. The second call comes at 1.5 s, so the toast is still there at
  // 3.4 s, past the end of the first count, and has left by 3.9 s.
  auto toast = AnimationExtensions::AutoOut(AnimationExtensions::Guarded(std::make_shared<Fade>(group)), 2);
  toast->In(false);
  Wait(1.5);
  toast->In(false);
  EXPECT_EQ(group.Alpha(), 1);  // it was in already
  Wait(1.9);
  EXPECT_TRUE(object.ActiveSelf());
  Wait(0.5);
  EXPECT_FALSE(object.ActiveSelf());
  toast->In(true);
  // The pending Out goes with the toast, so the object stays active.
  toast = nullptr;
  Wait(3);
  EXPECT_TRUE(object.ActiveSelf());
}

TEST_F(AnimationTest, ACrossFadeFinishesWhenTheStateHasBeenPlayed) {
  auto& animator = *object.Add<Animator>();
  animator.States =
      AnimatorStates::Read(XmlFile("a.anim", "<Animator><State name='In' length='0.3'/></Animator>"));
  int done = 0;
  auto play = [&](const char* state) {
    // No pointer is kept here, so the cross fade has to stay alive by itself until its callback
    // has run.
    std::make_shared<Qel::Animation::AnimatorCrossFade>(&animator, state, 0.1f, 0, true)->Play([&] {
      ++done;
    });
  };
  play("In");
  Wait(0.3);
  EXPECT_EQ(done, 0);
  Wait(0.1);
  EXPECT_EQ(done, 1);
  // An unknown state finishes within Play, since a queue that waited for it would never go on.
  play("Gone");
  EXPECT_EQ(done, 2);
  play("In");
  // Switched off while a cross fade is running. One of the two calls finishes at once and the
  // other a frame later, so neither waits for a state that no longer advances.
  object.SetActive(false);
  play("In");
  EXPECT_EQ(done, 3);
  Wait(0.1);
  EXPECT_EQ(done, 4);
}

TEST_F(AnimationTest, ClipValuesReachTheMaterialOfAnImage) {
  // Has to come before the template is read, which looks up the component types by name.
  RegisterFrameworkTypes();
  // The number in float_1 and color_0 is the place in properties, counted over both kinds: 0 is
  // _Color and 1 is _Saturation.
  Object& copy = Template::Copy(TemplateReader::Read(XmlFile("image", R"(
    <RawImage>
      <Component type="RawImageMaterial" UseOwnMaterial="yes"/>
      <Component type="RawMaterialAnimationInterface" float_1="0.5" color_0="#FF0000"/>
      <Value field="properties" PropertyType="Color" PropertyName="_Color"/>
      <Value field="properties" PropertyType="Float" PropertyName="_Saturation"/>
    </RawImage>)"),
                                                     "image"));
  Frames();
  const auto& material = copy.Get<RawImage>()->GetMaterial();
  ASSERT_TRUE(material);
  EXPECT_EQ(material->GetColor("_Color"), (Color{1, 0, 0, 1}));
  EXPECT_EQ(material->GetFloat("_Saturation"), 0.5f);
  // Values that stay the same must not be written again, or the material would count as changed in
  // each frame.
  const auto version = material->Version();
  Frames();
  EXPECT_EQ(material->Version(), version);
}

TEST_F(AnimationTest, ApproachesEndExactlyAtTheirTarget) {
  using namespace Qel::UI::Approaching;
  int done = 0;
  auto updater = UpdaterExtensions::OnFinish(std::make_shared<Position>(transform, Vector3{1, 2, 3}, 2.0f),
                                             [&] { ++done; });
  std::vector<bool> ticks;
  // Tick returns true while there is way left. The third call arrives and returns false, and the
  // fourth must not call OnFinish again.
  for (int i = 0; i < 4; ++i) ticks.push_back(updater->Tick(0.25f));
  EXPECT_THAT(ticks, ElementsAre(true, true, false, false));
  EXPECT_EQ(done, 1);
  EXPECT_EQ(transform.Position(), Vector3(1, 2, 3));

  auto& interpolation = *object.Add<Qel::Animation::TransformInterpolation>();
  // Both ends count into the same number: one from the updater above, one on arriving at 10 and
  // one back at 0 make 3.
  interpolation.AtOneCallback = interpolation.AtCeroCallback = [&] { ++done; };
  interpolation.SetLocalPositionLerp({0, 0, 0}, {10, 0, 0}, 1);
  Wait(0.5);
  EXPECT_NEAR(transform.LocalPosition().x, 5, 0.01f);
  Wait(1);
  EXPECT_EQ(transform.LocalPosition().x, 10);
  interpolation.InvertLocalPositionLerp(1, false);
  Wait(2);
  EXPECT_EQ(transform.LocalPosition().x, 0);
  EXPECT_EQ(done, 3);
}

TEST_F(AnimationTest, ADecorPlaysItsParticlesAndFollows) {
  auto& decor = *object.Add<Particles::Decors::Decor>();
  std::vector<Ref<ParticleSystem>> systems;
  for (int i = 0; i < 3; ++i) systems.emplace_back(scene.Create("system", &object).Add<ParticleSystem>());
  decor.Particles = systems;
  decor.Timeout = 0.2f;
  bool done = false;
  // There are three systems, so 7 and -1 are passed over. The Timeout of 0.2 s comes first:
  // nothing plays after 0.1 s, and systems 0 and 2 do after 0.3 s.
  decor.BuildWithIndexes({2, 0, 7, -1})->Play([&] { done = true; });
  Wait(0.1);
  EXPECT_FALSE(systems[0]->IsPlaying());
  Wait(0.2);
  EXPECT_TRUE(systems[0]->IsPlaying() && systems[2]->IsPlaying() && !systems[1]->IsPlaying());
  Wait(1);
  EXPECT_TRUE(done);

  Object& target = scene.Create("target");
  decor.Reposition(target.transform, true);
  // Moved after the call, so the decor gets there only if it follows its target and didn't just
  // copy the place.
  target.transform.SetPosition({7, 0, 0});
  systems[0]->GetTransform().SetLocalScale({2, 3, 1});
  // The flip sets x to -1 whatever it was, here 2, and leaves y and z alone.
  decor.HorizontalFlip(true);
  Frames();
  EXPECT_EQ(decor.GetTransform().Position(), Vector3(7, 0, 0));
  EXPECT_EQ(systems[0]->GetTransform().LocalScale(), Vector3(-1, 3, 1));
}
