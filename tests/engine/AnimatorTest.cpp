/*
 * Plays animations written as text in the tests and checks the values they give an object as
 * frames go by. The fixture builds a dialog with a box under it, gives the dialog an animator with
 * two layers and records the names that the animator calls. A test then sets triggers, flags or
 * cross-fades, moves the clock on with Step and compares alpha, scale and fields with the keys of
 * the tracks. Clip players and particle systems run by the same steps.
 */
#include "engine/animation/Animator.h"

#include <gmock/gmock.h>

#include "engine/animation/ParticleSystem.h"
#include "engine/resources/XmlFile.h"
#include "engine/templates/FieldKind.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

namespace {

struct Card : Component {
  Field<float> Progress{this, "Progress", 0.0f};
};

std::shared_ptr<AnimatorStates> States(const std::string& text) {
  return AnimatorStates::Read(XmlFile("test.anim", text));
}

}  // namespace

// Steps of a tenth of a second.
class AnimatorTest : public EngineTest {
 protected:
  // Members are initialised in the order written here, so the dialog has to come before its box,
  // and both before the components added to them.
  Object& object = scene.Create("dialog");
  Object& below = scene.Create("box", &object);
  CanvasGroup& group = *below.Add<CanvasGroup>();
  Card& card = *below.Add<Card>();
  Animator& animator = *object.Add<Animator>();
  std::vector<std::string> calls;

  AnimatorTest() {
    animator.States = States(R"(
      <Animator>
        <Layer>
          <State name="Hidden"><Track of="box" set="alpha" keys="0: 0"/></State>
          <State name="In" length="0.4">
            <Track of="box" set="alpha" keys="0: 0; 0.4: 1"/>
            <Track of="box" set="scale" keys="0: 0.5; 0.2: 1"/>
            <Call at="0.2" name="half"/><Call at="0.4" name="done"/>
          </State>
          <State name="Ready"/>
          <State name="Closed"/>
          <Go to="In" on="show"/>
          <Go to="Ready" from="In"/>
          <Go to="Closed" from="Ready" while="closed"/>
          <Go to="Ready" from="Closed" unless="closed"/>
        </Layer>
        <Layer>
          <State name="Still"/>
          <State name="Wobble" length="0.2" loops="yes">
            <Track of="box" set="Progress" keys="0: 0; 0.2: 1"/>
            <Track of="box" set="active" keys="0: no; 0.1: yes"/>
            <Call at="0" name="again"/>
          </State>
        </Layer>
      </Animator>)");
    animator.Called.AddListener(animator.lifetime,
                                [this](const std::string& name) { calls.push_back(name); });
  }

  void Step(int count = 1) {
    for (int i = 0; i < count; ++i) Frame(0.1);
  }
};

TEST_F(AnimatorTest, PlaysStatesAndFollowsTriggersAndFlags) {
  EXPECT_TRUE(animator.IsCurrent("Hidden"));
  Step();
  EXPECT_EQ(group.Alpha(), 0);
  animator.SetTrigger("show");
  // The step that takes the trigger already plays: two steps make 0.2 s of a state of 0.4 s, so
  // alpha stands midway between its keys 0 and 1.
  Step(2);
  EXPECT_TRUE(animator.IsCurrent("In"));
  EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.5f);
  EXPECT_FLOAT_EQ(group.Alpha(), 0.5f);
  EXPECT_EQ(below.transform.LocalScale(), Vector3(1, 1, 1));
  EXPECT_THAT(calls, ElementsAre("half"));
  Step(3);
  EXPECT_THAT(calls, ElementsAre("half", "done"));
  EXPECT_TRUE(animator.IsCurrent("Ready"));
  animator.SetBool("closed", true);
  Step();
  EXPECT_TRUE(animator.IsCurrent("Closed"));
  animator.SetBool("closed", false);
  Step();
  EXPECT_TRUE(animator.IsCurrent("Ready"));
}

TEST_F(AnimatorTest, CrossFadesFromThePresentValuesOnALayerOfItsOwn) {
  group.SetAlpha(0.8f);
  animator.CrossFade("In", 0.2f);
  animator.CrossFade("Wobble", 0, 1);
  Step();
  // After 0.1 s the fade of 0.2 s is half done. The track gives 0.25, a quarter of the way through
  // "In", and mixes in equal parts with the 0.8 found at the start.
  EXPECT_FLOAT_EQ(group.Alpha(), (0.8f + 0.25f) / 2);
  EXPECT_FLOAT_EQ(card.Progress, 0.5f);
  EXPECT_TRUE(below.ActiveSelf());
  object.SetActive(false);
  // Time stands still while the object is inactive. Fading to the state that is already current
  // keeps its time too, unless the fourth argument asks for a restart.
  Step(5);
  EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.25f);
  object.SetActive(true);
  animator.CrossFade("In", 0.2f);
  EXPECT_FLOAT_EQ(animator.NormalizedTime(), 0.25f);
  animator.CrossFade("In", 0, 0, true);
  EXPECT_EQ(animator.NormalizedTime(), 0);
  Step();
  EXPECT_THAT(calls, ElementsAre("again", "again"));
}

TEST_F(AnimatorTest, NobodyWaitsForAStateThatIsMissing) {
  animator.CrossFade("Gone", 1);
  animator.CrossFade("Out", 1, 5);
  // A missing state, even on a layer that the file doesn't have, counts as current and finished,
  // so code that waits for a normalized time of 1 goes on.
  EXPECT_TRUE(animator.IsCurrent("Gone"));
  EXPECT_GE(animator.NormalizedTime(), 1);
  EXPECT_TRUE(animator.IsCurrent("Out", 5));
  EXPECT_GE(animator.NormalizedTime(5), 1);
  EXPECT_TRUE(TakeLog("Gone"));
  Step();
}

TEST_F(AnimatorTest, AFileWithAFaultNamesItsPlace) {
  struct Case {
    const char *text, *fault;
  };
  for (auto [text, fault] :
       {Case{"<Animator>\n<State/></Animator>", "test.anim:2: \"name\" is missing"},
        {"<Animator><State name='a' lenght='1'/></Animator>", "lenght"},
        {"<Animator><State name='a'><Track set='alpha' keys='1'/></State></Animator>", "keys"},
        {"<Animator><State name='a'/><Go to='b' from='a'/></Animator>", "no state \"b\""}}) {
    EXPECT_THAT([&] { States(text); }, ThrowsMessage<TemplateError>(HasSubstr(fault)));
  }
}

TEST_F(AnimatorTest, AClipPlayerPlaysOnce) {
  auto& player = *object.Add<ClipPlayer>();
  player.States = States(
      "<Animator><State name='a'><Track of='box' set='alpha' keys='0: 1; 0.2: 0'/></State></Animator>");
  Step();
  EXPECT_FALSE(player.IsPlaying());
  player.Play();
  Step();
  EXPECT_TRUE(player.IsPlaying());
  Step();
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(group.Alpha(), 0);
}

TEST_F(AnimatorTest, ParticlesComeAndGo) {
  auto& particles = *scene.Create("sparkle").Add<ParticleSystem>();
  particles.Life = Vector2{0.5f, 0.5f};
  particles.Duration = 0.3f;
  particles.Play();
  Step(4);
  EXPECT_TRUE(particles.IsPlaying());
  // Emission ends at 0.3 s and a particle lives for 0.5 s, so the last is gone by 0.8 s: the
  // system still plays at 0.4 s, but no longer at 0.9 s.
  Step(5);
  EXPECT_FALSE(particles.IsPlaying());
}
