/*
 * Runs coroutines through the frames of the engine and checks when they resume, in which order,
 * and when they let go of what they hold. Routines and frame callbacks add words to one list of
 * notes, the tests move time on by frames or seconds, and reading the list empties it, so each
 * check sees just what happened since the one before. Reference counts and a small guard object
 * show when a routine's own memory is freed.
 */
#include <gmock/gmock.h>

#include <future>

#include "base/Promise.h"
#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/EngineBeat.h"
#include "engine/runtime/Routines.h"
#include "tests/support/EngineTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

// The members are public because routines reach them through a RoutineTest pointer, which wouldn't
// be allowed for protected ones inside the derived test classes.
class RoutineTest : public EngineTest {
 public:
  // Ties the routine to the lifetime of the whole runtime, so no shorter-lived owner ends it
  // during a test.
  RoutineHandle Start(Routine routine) {
    return runtime.System<Routines>().Start(std::move(routine), runtime.lifetime);
  }
  std::vector<std::string> Notes() { return std::exchange(notes, {}); }

  // Counts how many are destroyed, and with them the routines that hold them.
  struct Held {
    RoutineTest* test;
    // A copy would write a second note, so routines create it in place and never hand it on.
    ~Held() { test->notes.push_back("released"); }
  };

  std::vector<std::string> notes;
};

namespace {

// The text is taken by value because the routine outlives the call. The list is only pointed to
// and must outlive the routine. With 0 seconds it still waits for a later step.
Routine Note(std::vector<std::string>* notes, std::string text, float seconds) {
  co_await Seconds(seconds);
  notes->push_back(text);
}

}  // namespace

TEST_F(RoutineTest, FirstStepRunsInsideTheCallAndWaitsFollowTheFrame) {
  runtime.On(FrameStep::Update, runtime.lifetime, [this] { notes.push_back("update"); });
  runtime.On(FrameStep::Layout, runtime.lifetime, [this] { notes.push_back("layout"); });
  // The test comes as a parameter, which is kept with the routine. A capture would live in the
  // lambda and be gone with it.
  const auto routine = [](RoutineTest* test) -> Routine {
    test->notes.push_back("begun");
    co_await NextFrame();
    test->notes.push_back("next frame");
    co_await EndOfFrame();
    test->notes.push_back("end of frame");
    co_await EndOfFrame();
    test->notes.push_back("end of the following");
  };
  const RoutineHandle handle = Start(routine(this));
  EXPECT_THAT(Notes(), ElementsAre("begun"));
  Frames();
  // The routine resumes after the update callbacks and before those for layout.
  EXPECT_THAT(Notes(), ElementsAre("update", "next frame", "layout", "end of frame"));
  EXPECT_TRUE(handle.IsRunning());
  Frames();
  // A wait for the end of the frame that begins at the end of a frame lasts until the end of the
  // next.
  EXPECT_THAT(Notes(), ElementsAre("update", "layout", "end of the following"));
  EXPECT_FALSE(handle.IsRunning());
}

TEST_F(RoutineTest, ACallOfTheFrameIsDroppedWithItsLifetimeEvenDuringItsStep) {
  auto owner = std::make_unique<Lifetime>();
  const auto held = std::make_shared<int>();
  runtime.On(FrameStep::Update, runtime.lifetime, [&] {
    notes.push_back("first");
    // Ends the owner while its own callback is next in the same step. In the second frame there is
    // nothing left to reset.
    owner.reset();
  });
  runtime.On(FrameStep::Update, *owner, [this, held] { notes.push_back("ended"); });
  runtime.On(FrameStep::Update, runtime.lifetime, [this] { notes.push_back("last"); });
  runtime.OnPause(*owner, [this, held](bool) { notes.push_back("ended"); });
  Frames(2);
  runtime.SetPaused(true);
  EXPECT_THAT(Notes(), ElementsAre("first", "last", "first", "last"));
  // Only the test's own pointer is left, so the callbacks were destroyed along with their captures
  // and not merely skipped.
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(RoutineTest, NextFrameIsNeverThePresentOne) {
  bool began = false;
  const auto routine = [](RoutineTest* test) -> Routine {
    co_await NextFrame();
    test->notes.push_back(std::to_string(test->runtime.frame));
  };
  runtime.On(FrameStep::Update, runtime.lifetime, [&] {
    // Only the first update starts a routine. That is in frame 1, before waiting routines resume
    // in that frame, so a hasty wait would note "1" instead of "2".
    if (!std::exchange(began, true)) Start(routine(this));
  });
  Frames(3);
  EXPECT_THAT(Notes(), ElementsAre("2"));
}

TEST_F(RoutineTest, WaitsThatFallDueTogetherResumeInTheOrderInWhichTheyBegan) {
  Start(Note(&notes, "one", 0.50f));
  Start(Note(&notes, "two", 0.49f));
  Start(Note(&notes, "later", 1));
  Start(Note(&notes, "three", 0.50f));
  Frame(0.3);
  Start(Note(&notes, "four", 0));
  Frame(0.2);
  // At 0.5 seconds the first three are due. "two" was due earlier, at 0.49, but they resume in
  // order of their start. "four" began after the first frame and comes last.
  EXPECT_THAT(Notes(), ElementsAre("one", "two", "three", "four"));
  Frame(0.33);
  Frame(0.16);
  // 0.5 + 0.33 + 0.16 makes 0.99 seconds, just short of the full second.
  EXPECT_THAT(Notes(), IsEmpty());
  Frame(0.01);
  EXPECT_THAT(Notes(), ElementsAre("later"));
}

TEST_F(RoutineTest, StoppingReleasesWhatTheRoutineHolds) {
  const auto routine = [](RoutineTest* test) -> Routine {
    Held held{test};
    co_await Seconds(1);
    test->notes.push_back("never");
  };
  const RoutineHandle handle = Start(routine(this));
  handle.Stop();
  // No frame has run since, so the release happens inside the call to Stop.
  EXPECT_THAT(Notes(), ElementsAre("released"));
  // Stopping a routine that has ended does nothing, and the guard isn't released twice.
  handle.Stop();
  Advance(2);
  EXPECT_THAT(Notes(), IsEmpty());

  // A routine may stop itself, and another one that is due later in the same step.
  RoutineHandle own, other;
  const auto stopping = [](RoutineTest* test, RoutineHandle* own, RoutineHandle* other) -> Routine {
    Held held{test};
    co_await NextFrame();
    other->Stop();
    // A routine that stops itself runs on to its next wait and is released there, so "still here"
    // is noted but the last line isn't reached.
    own->Stop();
    test->notes.push_back("still here");
    co_await NextFrame();
    test->notes.push_back("never");
  };
  // This runs only to its first wait, while both handles are still empty. They are read through
  // the pointers one frame later, when both are set.
  own = Start(stopping(this, &own, &other));
  other = Start(Note(&notes, "never", 0));
  Frames(3);
  EXPECT_THAT(Notes(), ElementsAre("still here", "released"));
}

TEST_F(RoutineTest, WaitsForOtherRoutinesConditionsAndPromises) {
  const auto failing = []() -> Routine {
    co_await NextFrame();
    throw std::runtime_error("inner");
  };
  const auto empty = []() -> Routine { co_return; };
  bool open = false;
  std::optional<Promise<std::string>::Resolver> resolver;
  Promise<std::string> promise([&](auto given) { resolver = given; });
  const auto routine = [&](RoutineTest* test) -> Routine {
    // Waiting for a routine that is already finished must neither take a frame nor deepen the
    // stack, or so many in a row would overflow it.
    for (int i = 0; i < 100'000; ++i) co_await empty();
    try {
      // What the inner routine throws, even a frame later, comes out of this wait and can be
      // caught here.
      co_await failing();
    } catch (const std::exception& error) {
      test->notes.push_back(error.what());
    }
    co_await Until([&open] { return open; });
    test->notes.push_back("open");
    const std::string text = co_await promise;
    test->notes.push_back(text);
    throw std::runtime_error("outer");
  };
  Start(routine(this));
  Frames(3);
  EXPECT_THAT(Notes(), ElementsAre("inner"));
  open = true;
  Frames();
  EXPECT_THAT(Notes(), ElementsAre("open"));
  resolver->Resolve("done");
  Frames();
  EXPECT_THAT(Notes(), ElementsAre("done"));
  // There is nobody left to catch this one, so it goes to the log and doesn't break the frame.
  EXPECT_TRUE(TakeLog("outer"));
}

// Some compilers free temporaries of an awaiting statement too early, twice or never.
TEST_F(RoutineTest, WhatAnAwaitingStatementMakesLivesUntilItsEnd) {
  // The use count tells who still holds the number: the test itself is one, and each living copy
  // adds one more.
  auto held = std::make_shared<int>();
  const auto inner = [](RoutineTest* test, std::shared_ptr<int> held) -> Routine {
    co_await NextFrame();
    test->notes.push_back("inner " + std::to_string(held.use_count()));
  };
  const auto routine = [&](RoutineTest* test) -> Routine {
    // The copy passed as a parameter lives in the inner routine until this statement ends: 2 while
    // it runs and 1 on the next line.
    co_await inner(test, held);
    test->notes.push_back("outer " + std::to_string(held.use_count()));
    // The condition holds its own copy, which isn't null, so it never comes true and only Stop can
    // end the wait.
    co_await Until([held] { return !held; });
  };
  const RoutineHandle handle = Start(routine(this));
  EXPECT_EQ(held.use_count(), 2);
  Frames();
  EXPECT_THAT(Notes(), ElementsAre("inner 2", "outer 1"));
  EXPECT_EQ(held.use_count(), 2);
  handle.Stop();
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(RoutineTest, RoutineOfAComponentPausesAndEndsWithItsObject) {
  Object& object = scene.Create("a");
  auto* const component = object.Add<Component>();
  component->Run(Note(&notes, "timer", 1));
  component->Run(Note(&notes, "frame", 0));
  Frame(0.3);
  // The timer has used 0.3 of its second here, so 0.7 are left.
  EXPECT_THAT(Notes(), ElementsAre("frame"));
  component->Run(Note(&notes, "frame", 0));
  object.SetActive(false);
  // These five seconds must not count for the timer, nor may the waiting routine go on.
  Advance(5);
  EXPECT_THAT(Notes(), IsEmpty());
  object.SetActive(true);
  // Brings the timer to 0.99 seconds; the 0.02 that follow take it past its end.
  Advance(0.69);
  EXPECT_THAT(Notes(), ElementsAre("frame"));
  Advance(0.02);
  EXPECT_THAT(Notes(), ElementsAre("timer"));

  component->Run(Note(&notes, "never", 1));
  object.SetActive(false);
  // A routine for an inactive object isn't started at all, and the log says so.
  component->Run(Note(&notes, "never", 0));
  EXPECT_TRUE(TakeLog("not active"));
  object.Destroy();
  Advance(2);
  EXPECT_THAT(Notes(), IsEmpty());
}

TEST_F(RoutineTest, ProcessWideRunnerIsOneKeptObject) {
  auto& starter = Qel::Async::CoroutineStarter::Instance();
  EXPECT_EQ(&Qel::Async::CoroutineStarter::Instance(), &starter);
  EXPECT_EQ(starter.GetObject().name, "_CoroutineStarter");
  EXPECT_TRUE(starter.GetObject().IsKept());
  const auto stopped = starter.Add(Note(&notes, "never", 1));
  starter.Add(Note(&notes, "done", 1));
  starter.Remove(stopped);
  // Removing the same routine twice is allowed, while passing null is an error.
  starter.Remove(stopped);
  EXPECT_THROW(starter.Remove(nullptr), std::invalid_argument);
  Advance(1);
  EXPECT_THAT(Notes(), ElementsAre("done"));
}

TEST_F(RoutineTest, BeatKeepsItsIntervalUntilItIsAborted) {
  auto* const beat = scene.Create("beat").Add<Qel::Timing::EngineBeat>();
  int beats = 0;
  beat->BeatSignal().AddListener(runtime.lifetime, [&] { ++beats; });
  beat->Begin(1);
  Advance(0.9);
  EXPECT_EQ(beats, 0);
  Advance(9.1);
  // 0.9 + 9.1 makes ten seconds, so no beat may be lost or doubled, however the frames divide the
  // time.
  EXPECT_EQ(beats, 10);
  beat->Begin(1);
  Advance(1);
  // A second Begin doesn't replace the first: both beat once in this second, so 10 becomes 12.
  // Abort ends both.
  EXPECT_EQ(beats, 12);
  beat->Abort();
  Advance(2);
  EXPECT_EQ(beats, 12);
}

TEST_F(RoutineTest, BackgroundWorkReportsInALaterFrame) {
  std::promise<void> allowed;
  runtime.InBackground([this, &allowed] {
    // Holds the work back until the test allows it, so the runtime is certainly still busy at the
    // check below.
    allowed.get_future().wait();
    // The work returns a function that runs later, within a frame, where it may touch the notes
    // and the runtime.
    return [this] { notes.push_back("done " + std::to_string(runtime.frame)); };
  });
  EXPECT_TRUE(runtime.IsBusy());
  allowed.set_value();
  Frames();
  EXPECT_THAT(Notes(), ElementsAre("done 1"));
}
