/*
 * Runs tweens and sequences in frames of 0.1 s and compares the value that a Lamp or a transform
 * holds afterwards. Light builds a linear tween over Lamp's getter and setter, Counted hangs the
 * two counters on a tween, and Step lets the frames pass, so a test builds, steps and compares.
 * Objects and counters live in the fixture, which gtest makes anew for each test, so nothing
 * carries over between tests.
 */
#include "engine/animation/Tweens.h"

#include <gmock/gmock.h>

#include "engine/templates/Values.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;
using testing::FloatNear;
using testing::Pair;

namespace {

struct Lamp : Component {
  float light = 0;
  float Light() const { return light; }
  void SetLight(float value) {
    light = value;
    ++writes;
  }
  // Counts calls of the setter only. A direct assignment to light, or a tween over the field
  // itself, leaves it alone, so a test can tell no write from a write of the same value.
  int writes = 0;
};

}  // namespace

// Steps of a tenth of a second.
class TweenTest : public EngineTest {
 protected:
  Object& object = scene.Create("lamp");
  // Has to be declared after object, which it is added to while the fixture is built.
  Lamp& lamp = *object.Add<Lamp>();
  int completed = 0;
  int stopped = 0;

  Tween Light(float to, float seconds) {
    return Tweens::To(lamp, &Lamp::Light, &Lamp::SetLight, to, seconds).SetEase(Ease::Linear);
  }
  Tween Counted(Tween tween) {
    return tween.OnComplete([this] { ++completed; }).OnStopped([this] { ++stopped; });
  }
  void Step(int count = 1) {
    for (int i = 0; i < count; ++i) Frame(0.1);
  }
};

TEST_F(TweenTest, MovesFromTheValueOfItsFirstStepToExactlyItsEnd) {
  Tween tween = Counted(Light(1, 0.3f));
  EXPECT_TRUE(tween.IsPlaying());
  EXPECT_EQ(lamp.writes, 0);
  // The start is read at the first step, not when the tween is made: 0.4 plus a third of the
  // remaining 0.6 is 0.6. A start taken at creation would give 0.33.
  lamp.light = 0.4f;
  Step();
  EXPECT_FLOAT_EQ(lamp.light, 0.6f);
  Step(2);
  // Compared exactly, since the last step has to set the end itself and not a sum with rounding
  // errors.
  EXPECT_EQ(lamp.light, 1);
  EXPECT_TRUE(tween.IsComplete());
  Step(2);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(lamp.writes, 3);

  // The delay uses up the first step, so the lamp stands at the given start of 2; the next step is
  // half of 0.2 s and gives 2.5. Restart brings the delay back as well.
  Tween again = Tweens::To(lamp, &Lamp::light, 3, 0.2f).From(2).SetEase(Ease::Linear).SetDelay(0.1f);
  Step();
  EXPECT_EQ(lamp.light, 2);
  Step();
  EXPECT_FLOAT_EQ(lamp.light, 2.5f);
  again.Restart();
  Step();
  EXPECT_EQ(lamp.light, 2);
}

TEST_F(TweenTest, APausedTweenHasNoEffectUntilItIsPlayed) {
  // With no duration the first step already ends it, so any frame that got through the pause would
  // show as a write.
  Tween tween = Light(1, 0);
  tween.Pause();
  Step(3);
  EXPECT_EQ(lamp.writes, 0);
  tween.Play();
  EXPECT_EQ(lamp.writes, 0);
  Step();
  EXPECT_EQ(lamp.light, 1);
}

TEST_F(TweenTest, StoppingKeepsTheValueAndNeverCompletes) {
  Tween tween = Counted(Light(1, 1));
  Step(2);
  // The two calls together count as one stop, and Complete on a stopped tween neither moves the
  // value nor counts. Two of ten steps leave 0.2.
  Tweens::Stop(object);
  Tweens::Stop(lamp);
  tween.Complete();
  Step(20);
  EXPECT_FLOAT_EQ(lamp.light, 0.2f);
  EXPECT_THAT(std::pair(completed, stopped), Pair(0, 1));

  // Complete on a running tween jumps to the end at once, without a frame.
  Counted(Light(1, 1)).Complete();
  EXPECT_EQ(lamp.light, 1);
  EXPECT_EQ(completed, 1);
  Counted(Light(2, 1));
  Tweens::StopAll();
  Step(20);
  EXPECT_EQ(lamp.light, 1);
  // StopAll ended the last tween before its first step and without OnStopped: both counts are
  // still those from before.
  EXPECT_THAT(std::pair(completed, stopped), Pair(1, 1));
}

TEST_F(TweenTest, EndsQuietlyWithWhatItMovesOrItsLifetime) {
  Lifetime lifetime;
  Counted(Light(1, 1));
  Counted(Tweens::Move(scene.Create("other").transform, {1, 1}, 1)).EndWith(lifetime);
  // The sequence isn't counted in stopped, so the 2 below comes from the two tweens above. Had it
  // outlived the lamp, its callback would have raised completed.
  Sequence sequence;
  sequence.Append(Light(1, 0.5f)).Append([this] { ++completed; });
  Step();
  object.Destroy();
  lifetime.End();
  Step(20);
  EXPECT_THAT(std::pair(completed, stopped), Pair(0, 2));
}

TEST_F(TweenTest, CallbacksMayReplaceTweensAndTheLaterOneWins) {
  float last = 0;
  // The replacement must not write within the call that makes it: last reads 5, neither 6 nor 7.
  // Stop runs the other tween's OnStopped before last is set, which is why that one expects 0.
  Light(5, 0.1f).OnComplete([this, &last] {
    Tweens::Stop(lamp);
    Light(7, 0.1f);
    object.Destroy();
    last = lamp.light;
  });
  Light(6, 1).OnStopped([&last] { EXPECT_EQ(last, 0); });
  Step(2);
  EXPECT_EQ(last, 5);

  Object& second = scene.Create("second");
  Tween early = Tweens::Move(second.transform, {1, 0}, 0.5f);
  Tweens::Move(second.transform, {2, 0}, 0.5f);
  Step(5);
  early.Restart();
  // Made after the restart of early, so it is the youngest of the moves on this transform and its
  // value stands.
  Tweens::Move(second.transform, {3, 0}, 0.5f);
  Step(5);
  EXPECT_EQ(second.transform.LocalPosition(), Vector3(3, 0));

  // StopAll runs inside the callback of a tween that it clears. What the callback holds has to
  // survive until it returns, for kept is read afterwards.
  Tweens::Move(second.transform, {4, 0}, 0.1f).OnComplete([this, kept = std::make_shared<int>(1)] {
    Tweens::StopAll();
    completed += *kept;
  });
  Step(2);
  EXPECT_EQ(completed, 1);
}

TEST_F(TweenTest, ASequencePlaysItsPartsAtTheirTimes) {
  std::vector<float> seen;
  auto note = [&] { seen.push_back(lamp.light); };
  Sequence sequence;
  // The lamp goes to 1 until 0.2 s and to 3 until 0.4 s. Join starts the move together with the
  // last appended part, at 0.2 s, so it ends at 0.6 s. After 0.3 s the lamp is halfway from 1 to
  // 3, and x is a quarter of 8.
  sequence.Append(Light(1, 0.2f)).Append(note).Append(Light(3, 0.2f));
  sequence.Join(Tweens::Move(object.transform, {8, 0}, 0.4f).SetEase(Ease::Linear)).Insert(0.1f, note);
  // Stopping the tweens of one target doesn't take parts out of a sequence.
  sequence.Insert(0, [this] { Tweens::Stop(lamp); });
  Counted(sequence);
  Step(3);
  EXPECT_THAT(seen, ElementsAre(FloatNear(0.5f, 1e-5f), 1));
  EXPECT_FLOAT_EQ(lamp.light, 2);
  EXPECT_FLOAT_EQ(object.transform.LocalPosition().x, 2);
  Step(3);
  EXPECT_EQ(lamp.light, 3);
  EXPECT_EQ(object.transform.LocalPosition().x, 8);
  EXPECT_EQ(completed, 1);

  sequence.Restart();
  Step();
  // A replay starts from the first start, 0, though the lamp stands at 3. Reading the start again
  // would give 2 here.
  EXPECT_FLOAT_EQ(lamp.light, 0.5f);
  // One long frame goes through everything in its order.
  Frame(0.3);
  Frame(0.3);
  EXPECT_EQ(lamp.light, 3);
  EXPECT_EQ(seen.size(), 4);
}

TEST_F(TweenTest, TheEaseOfASequenceBendsTheWhole) {
  Sequence sequence;
  // Half of the time squared is a quarter of the whole second, so the sequence stands at 0.25 s,
  // where its first part is half done.
  sequence.Append(Light(1, 0.5f)).Append(Light(0, 0.5f)).SetEase(Ease::InQuad);
  sequence.SetTarget(object);
  Step(5);  // a quarter of the way
  EXPECT_FLOAT_EQ(lamp.light, 0.5f);
  Tweens::Stop(object);
  Step(5);
  EXPECT_FLOAT_EQ(lamp.light, 0.5f);
}

TEST_F(TweenTest, ARotationTakesTheShortestWayAndFallsAtHalfATurn) {
  struct Case {
    float from, to, middle;
  };
  // Exact half turns go downwards: 0 to 180 passes 270, and -90 to 90 passes -180, which is 180.
  // From 350 to 30 is 40 degrees upwards, through 10.
  for (auto [from, to, middle] :
       {Case{90, -90, 0}, {-90, 90, 180}, {10, 350, 0}, {350, 30, 10}, {0, 180, 270}}) {
    object.transform.SetLocalEulerAngles({0, from, 0});
    Tweens::Rotate(object.transform, Quaternion::FromEuler({0, to, 0}), 0.2f).SetEase(Ease::Linear);
    Step();
    auto expected = Quaternion::FromEuler({0, middle, 0});
    EXPECT_LT(AngleBetween(object.transform.LocalRotation(), expected), 0.1f) << from << " to " << to;
    Step();
  }
}

TEST(EaseTest, CurvesAreTheStandardOnes) {
  struct Case {
    const char* name;
    float time, share;
  };
  // The share is the part of the way done at that time and may pass 1, as with OutBack. InOutCubic
  // at a quarter is 4 times 0.25 cubed, 0.0625.
  for (auto [name, time, share] : {Case{"Linear", 0.3f, 0.3f},
                                   {"OutQuad", 0.5f, 0.75f},
                                   {"InCubic", 0.5f, 0.125f},
                                   {"InOutCubic", 0.25f, 0.0625f},
                                   {"OutCirc", 0.5f, 0.8660254f},
                                   {"OutBack", 0.5f, 1.0876975f},
                                   {"OutElastic", 0.1f, 1.25f},
                                   {"InOutSine", 0.25f, 0.1464466f},
                                   {"OutBounce", 0.5f, 0.765625f}}) {
    Ease ease;
    ReadValue(name, ease);
    EXPECT_NEAR(Eased(ease, time), share, 1e-4f) << name;
  }
  Ease ease;
  EXPECT_THROW(ReadValue("OutIn", ease), ValueError);
}
