#include <gmock/gmock.h>

#include "engine/animation/Tweens.h"
#include "framework/queues/FrameQueue.h"
#include "framework/queues/Q.h"
#include "tests/support/EngineTest.h"

using namespace Qel::Queues;
using testing::ElementsAre;

struct QueuesTest : EngineTest {
  std::vector<std::string> calls;
  Step Note(const std::string& call) {
    return Q::Delegation([this, call] { calls.push_back(call); });
  }
  QueueCallback Done() {
    return [this] { calls.push_back("done"); };
  }
  std::vector<std::string> Calls() { return std::exchange(calls, {}); }
};

TEST_F(QueuesTest, ScriptsAndParallelsOfInstantStepsFinishWithinTheCall) {
  auto script =
      Q::Script(Note("a"), Q::Parallel(Note("b"), Note("c")), Q::Script(), Q::Parallel(), Q::Base(true));
  script->Add(Q::Lazy([&] { return Note("lazy"); }));
  script->Prepend(Note("first"));
  EXPECT_THAT(Calls(), ElementsAre());
  for (int i = 0; i < 2; ++i) {
    script->Play(Done());
    EXPECT_THAT(Calls(), ElementsAre("first", "a", "b", "c", "lazy", "done"));
  }
}

TEST_F(QueuesTest, StepsWaitForEachOther) {
  QueueCallback finish;
  auto open = Q::Base(false);
  auto script = Q::Script(Q::Task([&](QueueCallback done) { finish = std::move(done); }), Note("a"),
                          Q::Parallel(open, Q::Timeout(0.1f), Q::Yielding(EndOfFrame())), Note("b"));
  script->Play(Done());
  EXPECT_THAT(Calls(), ElementsAre());
  finish();
  finish();
  script->Add(Note("added"));
  EXPECT_THAT(Calls(), ElementsAre("a"));
  Advance(0.2);
  EXPECT_THAT(Calls(), ElementsAre());
  open->Finished();
  EXPECT_THAT(Calls(), ElementsAre("b", "added", "done"));
}

TEST_F(QueuesTest, AStepThatThrowsOrWhoseOwnerIsGoneHoldsNothingUp) {
  Lifetime lifetime;
  auto script = Q::Script(Q::Delegation([] { throw std::runtime_error("no such label"); }), Q::Timeout(0.1f),
                          Q::Delegation(lifetime, [this] { calls.push_back("gone"); }), nullptr, Note("b"));
  script->Play(Done());
  script->Play(lifetime, Done());  // replaces the first play and its callback
  EXPECT_TRUE(TakeLog("no such label"));
  lifetime.End();
  Advance(0.2);
  EXPECT_THAT(Calls(), ElementsAre("b"));
}

TEST_F(QueuesTest, ATweenStepMovesNothingBeforeItsTurnAndAlwaysFinishes) {
  Object& object = scene.Create("moving");
  auto step = Q::Tween(Tweens::Move(object.transform, {1, 0}, 0.2f));
  Advance(1);
  EXPECT_EQ(object.transform.LocalPosition().x, 0);
  step->Play(Done());
  Advance(0.25);
  EXPECT_EQ(object.transform.LocalPosition().x, 1);
  EXPECT_THAT(Calls(), ElementsAre("done"));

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
  struct Flow {
    static Routine Inner(QueuesTest* test) {
      co_await Seconds(0.1f);
      test->calls.push_back("inner");
    }
    static Routine Outer(QueuesTest* test) {
      auto step = Played(Q::Script(Q::Routine([=] { return Inner(test); }), test->Note("after")));
      co_await step;
      test->calls.push_back("outer");
    }
  };
  scene.Create("owner").Add<ClipPlayer>()->Run(Flow::Outer(this));
  Advance(0.3);
  EXPECT_THAT(Calls(), ElementsAre("inner", "after", "outer"));
}

TEST_F(QueuesTest, AFrameQueueSpreadsItsItems) {
  std::vector<std::string> items;
  auto queue =
      std::make_shared<FrameQueue<std::string>>(List<std::string>{"0", "1", "2", "3", "4"}, 2,
                                                [&](const std::string& item, int) { items.push_back(item); });
  queue->Play(Done());
  std::vector<std::size_t> counts{items.size()};
  for (int i = 0; i < 6; ++i) {
    Frames();
    counts.push_back(items.size());
  }
  EXPECT_THAT(counts, ElementsAre(2, 3, 3, 4, 4, 5, 5));
  EXPECT_THAT(Calls(), ElementsAre("done"));
}
