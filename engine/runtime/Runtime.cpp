/*
 * Owns the engine's systems and drives them through the frame. `Run` repeats `Frame` and sleeps in
 * between; a frame advances the clock and dispatches its steps to the listeners that the systems
 * have added. Other threads hand over work through a locked list, which is emptied on the main
 * thread just before the routines, so a routine that waits for such a result can go on in the same
 * frame.
 */
#include "engine/runtime/Runtime.h"

#include <algorithm>
#include <thread>
#include <utility>

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Workers.h"
#include "engine/scene/Scene.h"

namespace {

Runtime* current = nullptr;

constexpr int MostFixedSteps = 5;
constexpr int HurriedFrameRate = 400;

}  // namespace

void LogCurrentException() noexcept { Log::Exception(std::current_exception()); }

Runtime::Runtime(RuntimeOptions given) : options(std::move(given)), clock(options.time) {
  if (current) throw InvalidOperationError("There is a runtime already.");
  // Set before the first systems are made, since their constructors may ask for the current
  // runtime.
  current = this;
  System<Scene>();
  System<Routines>();
}

Runtime::~Runtime() {
  lifetime.End();
  workers.reset();
  std::exchange(posted, {});
  while (!order.empty()) {
    // Taken out of both containers before it is destroyed at the end of the pass. If its
    // destructor asks for a new system, that one joins `order` and is ended by this loop as well.
    const std::shared_ptr<void> last = std::move(systems[order.back()]);
    order.pop_back();
  }
  current = nullptr;
}

Runtime& Runtime::Current() {
  if (!current) throw InvalidOperationError("There is no runtime.");
  return *current;
}

bool Runtime::Exists() { return current; }

void Runtime::On(FrameStep step, Lifetime& owner, std::function<void()> call) {
  steps[static_cast<int>(step)].AddListener(owner, [call = std::move(call)] { Guarded(call); });
}

void Runtime::Do(FrameStep step) { steps[static_cast<int>(step)].Dispatch(); }

void Runtime::Frame() {
  ++frame;
  clock.NextFrame();
  Do(FrameStep::Input);
  DoFixedSteps();
  Do(FrameStep::Start);
  Do(FrameStep::Update);
  RunPosted();
  for (int step = static_cast<int>(FrameStep::Routines); step <= static_cast<int>(FrameStep::Present); ++step)
    Do(static_cast<FrameStep>(step));
}

void Runtime::DoFixedSteps() {
  const double now = clock.Time();
  // A frame that brings the time from 0 to 0.05 s takes two steps, and the remaining 0.01 s counts
  // towards the next frame.
  for (int i = 0; i < MostFixedSteps && fixedTime + FixedDelta <= now; ++i) {
    fixedTime += FixedDelta;
    Do(FrameStep::Fixed);
  }
  // After a stall of 0.5 s, five steps reach 0.1 s and the rest is skipped, or slow frames would
  // cause ever more steps.
  if (fixedTime + FixedDelta <= now) fixedTime = now;
}

int Runtime::Run() {
  using Steady = std::chrono::steady_clock;
  auto next = Steady::now();
  while (!quit) {
    Frame();
    const int rate = clock.RealTime() < hurriesUntil ? HurriedFrameRate : targetFrameRate;
    // Frames that come late aren't made up for in a burst: the schedule lags by at most a
    // millisecond.
    next = std::max(next + std::chrono::microseconds(1'000'000 / rate),
                    Steady::now() - std::chrono::milliseconds(1));
    std::unique_lock lock(sleepMutex);
    // A `Wake` during the frame has left the flag set, so this returns at once.
    if (woken.wait_until(lock, next, [this] { return std::exchange(isWoken, false); })) next = Steady::now();
  }
  return exitCode;
}

void Runtime::Wake() {
  {
    const std::lock_guard lock(sleepMutex);
    isWoken = true;
  }
  woken.notify_one();
}

void Runtime::Quit(int code) {
  quit = true;
  exitCode = code;
}

void Runtime::SetPaused(bool value) {
  if (paused == value) return;
  paused = value;
  pauseChanged.Dispatch(value);
}

void Runtime::OnPause(Lifetime& owner, std::function<void(bool)> call) {
  pauseChanged.AddListener(owner, [call = std::move(call)](bool value) { Guarded([&] { call(value); }); });
}

void Runtime::Post(std::uint64_t notBefore, std::function<void()> call) {
  const std::lock_guard lock(postedMutex);
  posted.push_back({notBefore, std::move(call)});
}

void Runtime::RunPosted() {
  std::vector<Posted> ready;
  {
    // The lock is released before the calls, which may post again. The stable partition keeps them
    // in the order of posting.
    const std::lock_guard lock(postedMutex);
    const auto later = std::stable_partition(
        posted.begin(), posted.end(), [this](const Posted& entry) { return entry.notBefore <= frame; });
    ready.assign(std::make_move_iterator(posted.begin()), std::make_move_iterator(later));
    posted.erase(posted.begin(), later);
  }
  for (const Posted& entry : ready) Guarded(entry.call);
}

void Runtime::InBackground(std::function<std::function<void()>()> work) {
  if (!workers) workers = std::make_unique<Workers>(std::clamp(std::thread::hardware_concurrency(), 2u, 4u));
  // `busy` counts from here, not from when a worker takes the job, so `IsBusy` has no gap. The
  // frame number is also taken here, on the calling thread.
  workers->Do([this, next = frame + 1, busy = Work(*this), work = std::move(work)] { Post(next, work()); });
}
