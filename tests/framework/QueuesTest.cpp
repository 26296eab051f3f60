/*
 * Checks the steps from which waits and animations are composed: a script plays its steps one
 * after the other, a parallel waits for all of its steps, and Play reports the end through a
 * callback. Steps write their names into the fixture's list, and Calls empties it, so each
 * expectation covers what happened since the last. Time passes through Advance and Frames. Much of
 * it concerns endings: steps that throw, owners that are gone, tweens that are stopped.
 */
#include <gmock/gmock.h>

#include "engine/animation/Tweens.h"
#include "framework/queues/Q.h"
#include "framework/spare/FrameQueue.h"
#include "tests/support/EngineTest.h"

using namespace Qel::Queues;
using testing::ElementsAre;

struct QueuesTest : EngineTest {
  std::vector<std::string> calls;
  // Makes a step that writes down its name when its turn comes and finishes at once.
  Step Note(const std::string& call) {
    return Q::Delegation(runtime.lifetime, [this, call] { calls.push_back(call); });
  }
  QueueCallback Done() {
    return [this] { calls.push_back("done"); };
  }
  std::vector<std::string> Calls() { return std::exchange(calls, {}); }
};

TEST_F(QueuesTest, ScriptsAndParallelsOfInstantStepsFinishWithinTheCall) {
  auto script =
      Q::Script(Note("a"), Q::Parallel(Note("b"), Note("c")), Q::Script(), Q::Parallel(), Q::Base(true));
  script->Add(Q::Lazy(runtime.lifetime, [&] { return Note("lazy"); }));
  script->Prepend(Note("first"));
  // Building and extending the script plays nothing yet, not even the lazy step's function.
  EXPECT_THAT(Calls(), ElementsAre());
  // The second round shows that a finished script can be played again with the same result.
  for (int i = 0; i < 2; ++i) {
    script->Play(Done());
    EXPECT_THAT(Calls(), ElementsAre("first", "a", "b", "c", "lazy", "done"));
  }
}

TEST_F(QueuesTest, StepsWaitForEachOther) {
  QueueCallback finish;
  // This step stays open until Finished is called, so the test decides when the parallel may end.
  auto open = Q::Base(false);
  auto script =
      Q::Script(Q::Task(runtime.lifetime, [&](QueueCallback done) { finish = std::move(done); }), Note("a"),
                Q::Parallel(open, Q::Timeout(0.1f), Q::Yielding(EndOfFrame())), Note("b"));
  script->Play(Done());
  EXPECT_THAT(Calls(), ElementsAre());
  finish();
  // A step finishes once; the second call is ignored, or "a" would be noted twice.
  finish();
  // The script is waiting in its parallel now, so a step added to it still gets its turn, after
  // "b" and before "done".
  script->Add(Note("added"));
  EXPECT_THAT(Calls(), ElementsAre("a"));
  // Long enough for the timeout of 0.1, but the parallel is still held by the open step.
  Advance(0.2);
  EXPECT_THAT(Calls(), ElementsAre());
  open->Finished();
  EXPECT_THAT(Calls(), ElementsAre("b", "added", "done"));
}

TEST_F(QueuesTest, AStepThatThrowsOrWhoseOwnerIsGoneHoldsNothingUp) {
  Lifetime lifetime;
  auto script =
      Q::Script(Q::Delegation(lifetime, [] { throw std::runtime_error("no such label"); }), Q::Timeout(0.1f),
                Q::Delegation(lifetime, [this] { calls.push_back("gone"); }), nullptr, Note("b"));
  script->Play(Done());
  script->Play(lifetime, Done());  // replaces the first play and its callback
  EXPECT_TRUE(TakeLog("no such label"));
  // The script is in its timeout when the lifetime ends. The step that belongs to it is passed
  // over, the null step is skipped, and "b" runs because its owner is the runtime. "done" is tied
  // to the ended lifetime and stays away.
  lifetime.End();
  Advance(0.2);
  EXPECT_THAT(Calls(), ElementsAre("b"));
}

TEST_F(QueuesTest, ATweenStepMovesNothingBeforeItsTurnAndAlwaysFinishes) {
  Object& object = scene.Create("moving");
  auto step = Q::Tween(Tweens::Move(object.transform, {1, 0}, 0.2f));
  // A second passes before the step is played, so a tween that started on creation would have
  // moved the object by now.
  Advance(1);
  EXPECT_EQ(object.transform.LocalPosition().x, 0);
  step->Play(Done());
  Advance(0.25);
  EXPECT_EQ(object.transform.LocalPosition().x, 1);
  EXPECT_THAT(Calls(), ElementsAre("done"));

  // Tries four ways to end a tween early: aborting it twice, completing it, stopping the tweens of
  // the transform, and destroying the object. Each has to report the end exactly once. Destroying
  // comes last, since no later round could use the object.
  for (int end = 0; end < 4; ++end) {
    auto next = Q::Tween(Tweens::Move(object.transform, {9, 0}, 1));
    next->Play(Done());
    Frames();
    if (end == 0) next->Abort(), next->Abort();
    if (end == 1) next->Complete();
    if (end == 2) Tweens::Stop(object.transform);
    if (end == 3) object.Destroy();
    Frames(2);
    EXPECT_THAT(Calls(), ElementsAre("done")) << end;
  }
}

TEST_F(QueuesTest, RoutinesAreStepsAndAwaitSteps) {
  // The coroutines are static functions that get the test as a parameter, because parameters are
  // copied into the coroutine's frame, whereas a lambda's captures live in the lambda object.
  struct Flow {
    static Routine Inner(QueuesTest* test) {
      co_await Seconds(0.1f);
      test->calls.push_back("inner");
    }
    static Routine Outer(QueuesTest* test) {
      // Outer goes on only when the whole script has ended, so "outer" comes after both "inner"
      // and "after".
      co_await Played(
          Q::Script(Q::Routine(test->runtime.lifetime, [=] { return Inner(test); }), test->Note("after")));
      test->calls.push_back("outer");
    }
  };
  scene.Create("owner").Add<ClipPlayer>()->Run(Flow::Outer(this));
  Advance(0.3);
  EXPECT_THAT(Calls(), ElementsAre("inner", "after", "outer"));
}

TEST_F(QueuesTest, AFrameQueueSpreadsItsItems) {
  std::vector<std::string> items;
  auto queue = std::make_shared<FrameQueue<std::string>>(
      runtime.lifetime, List<std::string>{"0", "1", "2", "3", "4"}, 2,
      [&](const std::string& item, int) { items.push_back(item); });
  queue->Play(Done());
  // Two items are handled within Play itself, then one each on the first, third and fifth frame,
  // which gives 2, 3, 3, 4, 4, 5, 5.
  std::vector<std::size_t> counts{items.size()};
  for (int i = 0; i < 6; ++i) {
    Frames();
    counts.push_back(items.size());
  }
  EXPECT_THAT(counts, ElementsAre(2, 3, 3, 4, 4, 5, 5));
  EXPECT_THAT(Calls(), ElementsAre("done"));
}

TEST_F(QueuesTest, AStepCallsNoOwnerThatIsGoneAndCountsAsFinished) {
  int touches = 0;
  const auto count = [](int* counter) -> Routine {
    while (true) {
      ++*counter;
      co_await NextFrame();
    }
  };
  // None of these steps is finished after a single frame, so each is caught at work when its owner
  // goes.
  const std::function<Step(Lifetime&)> kinds[] = {
      [&](Lifetime& owner) { return Q::Lazy(owner, [&] { return ++touches, Q::Base(false); }); },
      [&](Lifetime& owner) { return Q::Task(owner, [&](QueueCallback) { ++touches; }); },
      [&](Lifetime& owner) { return Q::Routine(owner, [&] { return count(&touches); }); },
      [&](Lifetime& owner) {
        return std::make_shared<FrameQueue<int>>(owner, List<int>{1, 2, 3, 4}, [&](int, int) { ++touches; });
      },
  };
  for (const auto& make : kinds) {
    auto owner = std::make_unique<Lifetime>();
    // The step is made twice: the first is running when the owner ends, and the second has not had
    // its turn yet. Neither may touch the owner's things, but both have to count as finished for
    // "done" to come.
    Q::Script(make(*owner), make(*owner))->Play(Done());
    Frames();
    // Sets the count back to zero, so that the check below sees only touches made after the owner
    // was gone.
    EXPECT_GT(std::exchange(touches, 0), 0);
    EXPECT_THAT(Calls(), ElementsAre());
    owner.reset();
    Frames(8);
    EXPECT_EQ(touches, 0);
    EXPECT_THAT(Calls(), ElementsAre("done"));
  }
}

TEST_F(QueuesTest, AChangeOfSceneFreesTheScriptsWhoseTweensItDrops) {
  // The callback holds a copy of this pointer, so a count of 1 shows that the scripts and their
  // callbacks have been freed.
  const auto held = std::make_shared<int>();
  const auto tween = [this] { return Q::Tween(Tweens::Move(scene.Create("moving").transform, {1, 0}, 1)); };
  Q::Script(Q::Parallel(Q::Script(tween(), Note("next")), tween()), Note("last"))->Play([this, held] {
    calls.push_back("done");
  });
  Frames();
  Tweens::StopAll();
  EXPECT_EQ(held.use_count(), 1);
  Advance(2);
  EXPECT_THAT(Calls(), ElementsAre());
}

// The step is released before the runtime, as it is declared after it. What could still keep it
// alive is its running tween, and the weak pointer shows that this goes with the runtime.
TEST(TweenStep, EndsWithTheProgram) {
  std::weak_ptr<IQueueable> watched;
  {
    Runtime runtime;
    const Step step =
        Q::Script(Q::Tween(Tweens::Move(Scene::Current().Create("moving").transform, {1, 0}, 9)));
    step->Play();
    watched = step;
  }
  EXPECT_TRUE(watched.expired());
}
