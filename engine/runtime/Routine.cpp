/*
 * Drives coroutines across frames. Starting a routine wraps it in a run, which resumes the
 * innermost coroutine until one begins a wait; the wait is queued under a fresh number, and the
 * frame's steps resume the run when it is due. Queue entries are never searched for and removed
 * when a run stops or moves on: they go out of date because the run's number has changed, and are
 * skipped when they come up. Runs that belong to a component also stand still while its object is
 * inactive.
 */
#include "engine/runtime/Routine.h"

#include <algorithm>

#include "base/Counted.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Object.h"

namespace {

// For rounding errors in the sum of frame durations.
constexpr double Tolerance = 1e-6;

}  // namespace

// A started routine with the ones that it awaits, outermost first.
struct RoutineRun : std::enable_shared_from_this<RoutineRun>, Counted<RoutineRun> {
  RoutineRun(Routines& runner, Routine routine, Lifetime& lifetime, Component* owner)
      : runner(runner), outermost(std::move(routine)), lifetime(&lifetime), owner(owner) {
    Push(outermost.frame);
  }

  void Push(Routine::Frame frame) {
    // Nested routines get the same run, so that a wait begun at any depth finds it.
    frame.promise().run = this;
    frames.push_back(frame);
  }

  // Runs to the next wait. The loop is here, not in the awaiting routines, so that thousands of awaited
  // routines that finish at once need no stack.
  void Resume() {
    // From here on, queue entries of the previous wait are out of date.
    wait = 0;
    test = nullptr;
    running = true;
    while (!frames.empty() && !stopped) {
      const auto frame = frames.back();
      // Three outcomes: a finished frame is popped and its awaiter resumed; a greater depth means
      // that a child was pushed, which runs next; an unfinished frame at the same depth has begun
      // a wait, so the loop ends.
      const auto depth = frames.size();
      frame.resume();
      if (frame.done()) {
        frames.pop_back();
      } else if (frames.size() == depth) {
        break;
      }
    }
    running = false;
    if (!frames.empty() && !stopped) return;
    // Errors of awaited routines are rethrown in their awaiters, so only the outermost one is left
    // to log. It is copied before `End` destroys the promise that holds it.
    const std::exception_ptr error = frames.empty() ? outermost.frame.promise().error : nullptr;
    End();
    if (error) Guarded([&] { std::rethrow_exception(error); });
  }

  void Stop() {
    // A coroutine can't be destroyed while it executes. If it stops itself, `Resume` calls `End`
    // after it has suspended.
    stopped = true;
    if (!running) End();
  }

  // Destroys the coroutine frames and everything that they hold.
  void End() {
    // Forgetting the callback or destroying what the routine holds may drop other references to
    // this run.
    const auto keep = shared_from_this();
    stopped = true;
    wait = 0;
    frames.clear();
    if (lifetime) std::exchange(lifetime, nullptr)->Forget(ending);
    // Moved out first, so that a destructor that stops this run again finds nothing left to
    // destroy. The awaited routines live in their awaiters' frames and go with them.
    Routine ended = std::move(outermost);
  }

  // Whether the condition that it waits for holds. One that throws ends the routine.
  bool Passes() {
    try {
      return !test || test(state);
    } catch (...) {
      LogCurrentException();
      Stop();
      return false;
    }
  }

  bool IsPaused() const { return owner && !owner->GetObject().ActiveInHierarchy(); }

  Routines& runner;
  Routine outermost;
  std::vector<Routine::Frame> frames;
  Lifetime* lifetime;
  std::uint64_t ending = 0;  // number of the callback at the lifetime's end
  // Null for runs started with a lifetime alone, which never pause.
  Component* owner;

  std::uint64_t wait = 0;  // number of the present wait, 0 = none
  bool (*test)(const void*) = nullptr;
  const void* state = nullptr;
  bool timed = false;
  double due = 0;        // of a timer
  double pausedAt = -1;  // when the object was switched off, or -1
  // Frame in which the wait began; `ResumeDue` lets it end in a later one at the earliest.
  std::uint64_t beganIn = 0;
  bool running = false;
  bool stopped = false;
};

void Waits::Begin(Routine::Frame frame, Kind kind, float seconds) {
  RoutineRun& run = *frame.promise().run;
  run.runner.Wait(run, kind, seconds);
}

// A condition is a wait for the next frame that `ResumeDue` renews under the same number until the
// test passes. The state lies in the suspended coroutine or in what it awaits, so it must stay in
// place until then.
void Waits::BeginTest(Routine::Frame frame, bool (*test)(const void*), const void* state) {
  RoutineRun& run = *frame.promise().run;
  run.test = test;
  run.state = state;
  run.runner.Wait(run, Kind::NextFrame, 0);
}

void Waits::ForRoutine::await_suspend(Routine::Frame frame) const { frame.promise().run->Push(child); }

void Waits::ForRoutine::await_resume() const {
  if (child && child.promise().error) std::rethrow_exception(child.promise().error);
}

void RoutineHandle::Stop() const {
  if (const auto running = run.lock()) running->Stop();
}

bool RoutineHandle::IsRunning() const {
  const auto running = run.lock();
  return running && !running->stopped;
}

Routines::Routines(Runtime& runtime) : runtime(runtime) {
  runtime.On(FrameStep::Routines, runtime.lifetime, [this] { ResumeDue(); });
  runtime.On(FrameStep::EndOfFrame, runtime.lifetime, [this] { ResumeAtEnd(); });
}

// The lists are emptied before their runs stop, because destructors in the coroutines may reach
// this runner. Paused runs may be in `owned` alone.
Routines::~Routines() {
  for (auto* waits : {&frames, &timers, &ends}) {
    for (const Waiting& waiting : std::exchange(*waits, {})) waiting.run->Stop();
  }
  for (const Run& run : std::exchange(owned, {})) run->Stop();
}

RoutineHandle Routines::Start(Routine routine, Lifetime& lifetime) {
  return Start(std::move(routine), lifetime, nullptr);
}

RoutineHandle Routines::Start(Routine routine, Lifetime& lifetime, Component* owner) {
  // The routine is destroyed without having taken its first step.
  if (lifetime.Ended()) return {};
  const auto run = std::make_shared<RoutineRun>(*this, std::move(routine), lifetime, owner);
  const RoutineHandle handle{run};
  // A weak pointer, or the lifetime would keep a finished run alive.
  run->ending = lifetime.OnEnd([ending = std::weak_ptr(run)] {
    const auto ended = ending.lock();
    if (!ended) return;
    ended->lifetime = nullptr;  // a routine that ends its own lifetime goes on for a moment
    ended->Stop();
  });
  if (owner) {
    std::erase_if(owned, [](const Run& entry) { return entry->stopped; });
    owned.push_back(run);
  }
  run->Resume();
  return handle;
}

void Routines::Wait(RoutineRun& run, Waits::Kind kind, float seconds) {
  const double now = runtime.clock.Time();
  run.wait = ++lastWait;
  run.beganIn = runtime.frame;
  // Waits of zero or negative length go to `frames` and end in the next frame.
  run.timed = kind == Waits::Kind::Seconds && seconds > Tolerance;
  run.due = now + seconds;
  run.pausedAt = run.IsPaused() ? now : -1;
  const Waiting waiting{run.shared_from_this(), run.wait, run.due};
  if (kind == Waits::Kind::EndOfFrame) {
    ends.push_back(waiting);
  } else if (run.timed) {
    timers.push_back(waiting);
    std::push_heap(timers.begin(), timers.end());
  } else {
    frames.push_back(waiting);
  }
}

// Removes the timers that are due.
void Routines::TimersDue(std::vector<Waiting>& due) {
  const double now = runtime.clock.Time() + Tolerance;
  while (!timers.empty() && timers.front().due <= now) {
    std::pop_heap(timers.begin(), timers.end());
    const Waiting waiting = std::move(timers.back());
    timers.pop_back();
    // Entries of paused runs are dropped here, too; `FollowActivity` queues them again.
    if (waiting.run->wait == waiting.number && waiting.run->due == waiting.due && waiting.run->pausedAt < 0)
      due.push_back(waiting);
  }
}

void Routines::ResumeDue() {
  // Waits that begin during this step go to the emptied list and get their turn in the next frame.
  std::vector<Waiting> due = std::exchange(frames, {});
  TimersDue(due);
  const auto inTurn = [](const Waiting& one, const Waiting& two) { return one.number < two.number; };
  std::sort(due.begin(), due.end(), inTurn);
  std::vector<Waiting> stay;
  for (Waiting& waiting : due) {
    RoutineRun& run = *waiting.run;
    // A routine resumed earlier in this loop may have stopped this one.
    if (run.wait != waiting.number) continue;
    if (run.beganIn == runtime.frame || run.IsPaused() || !run.Passes()) {
      // A test that throws has ended the run, which then must not stay.
      if (run.wait == waiting.number) stay.push_back(std::move(waiting));
    } else {
      run.Resume();
    }
  }
  frames.insert(frames.begin(), std::make_move_iterator(stay.begin()), std::make_move_iterator(stay.end()));
}

void Routines::ResumeAtEnd() {
  // A routine that waits for the end of the frame again here resumes at the end of the next one.
  std::vector<Waiting> stay;
  for (Waiting& waiting : std::exchange(ends, {})) {
    if (waiting.run->wait != waiting.number) continue;
    if (waiting.run->IsPaused()) {
      stay.push_back(std::move(waiting));
    } else {
      waiting.run->Resume();
    }
  }
  ends.insert(ends.begin(), std::make_move_iterator(stay.begin()), std::make_move_iterator(stay.end()));
}

void Routines::FollowActivity() {
  const double now = runtime.clock.Time();
  for (const Run& run : owned) {
    // Skips runs whose recorded state already agrees with that of their object.
    if (run->stopped || run->IsPaused() == (run->pausedAt >= 0)) continue;
    if (run->IsPaused()) {
      run->pausedAt = now;
      continue;
    }
    // The time that was left still has to pass. Entries with the former time are out of date.
    const double paused = now - std::exchange(run->pausedAt, -1);
    if (run->wait == 0 || !run->timed) continue;
    // A wait due at 13, switched off at 11 and on again at 12, is now due at 14. The old entry
    // still comes up at 13, but its time no longer matches.
    run->due += paused;
    timers.push_back({run, run->wait, run->due});
    std::push_heap(timers.begin(), timers.end());
  }
}
