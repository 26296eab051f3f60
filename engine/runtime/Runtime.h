#pragma once

#include <atomic>
#include <condition_variable>
#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "base/Clock.h"
#include "base/Lifetime.h"
#include "base/signals/Signal.h"

// The steps of a frame, in their order. It is fixed: a server message is fully handled before the next
// picture is drawn, and a routine that waits one frame finds that frame's layout.
enum class FrameStep {
  Input,  // window, pointer and key events, each with a hit test of its own
  Fixed,  // 0 to 5 times 0.02 s; the realtime client's queue is drained here and nowhere else
  Start,  // components that have not started yet
  Update,
  Routines,  // finished loads, requests and decodes report here; then routines that are due
  Tweens,
  Animators,
  Particles,
  LateUpdate,
  Layout,
  Draw,
  Capture,      // screen captures are taken from the finished picture
  EndOfFrame,   // "end of frame" waits resume
  Destruction,  // deferred destruction, then a scene change that is ready
  Present,
};

struct RuntimeOptions {
  bool headless = true;  // no window and no graphics device; everything but drawing works
  std::shared_ptr<TimeSource> time = std::make_shared<SystemTime>();
  std::filesystem::path resources = "resources";
  std::filesystem::path settings;  // the file of `--settings`; empty = built-in values
  std::filesystem::path data;      // where the program keeps its files; empty = the user's own folder
};

class Workers;

// The running program below the app: clocks, the frame, and one object of each engine system.
//
// Systems (tweens, the pointer, preferences, ...) come into being at their first use, are constructed
// with this runtime, hook themselves into the frame with `On` and end in reverse order.
class Runtime {
 public:
  static constexpr float FixedDelta = 0.02f;

  explicit Runtime(RuntimeOptions options = {});
  ~Runtime();
  Runtime(const Runtime&) = delete;
  Runtime& operator=(const Runtime&) = delete;
  static Runtime& Current();  // the process has one at a time
  static bool Exists();

  void Frame();
  int Run();                    // frames until `Quit`; the exit code
  void Quit(int exitCode = 0);  // ends after the current frame
  bool HasQuit() const { return quit; }
  void SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond; }
  void Wake();  // from any thread: `Run` begins the next frame at once
  // Raises the frame rate for a while. A new scene is built in many steps, each of which waits for the next frame.
  void Hurry(double seconds) { hurriesUntil = clock.RealTime() + seconds; }

  // The window was hidden or is back. Frames go on meanwhile, so that connections live.
  void SetPaused(bool value);
  bool IsPaused() const { return paused; }
  void OnPause(Lifetime& lifetime, std::function<void(bool paused)> call);

  template <class T>
  T& System() {
    std::shared_ptr<void>& slot = systems[typeid(T)];
    if (!slot) {
      slot = std::make_shared<T>(*this);
      order.push_back(typeid(T));
    }
    return *static_cast<T*>(slot.get());
  }

  // Calls of one step run in the order in which they were added. A call that is added during its step waits for the
  // next such step.
  void On(FrameStep step, Lifetime& lifetime, std::function<void()> call);

  // From any thread: `call` runs on the main thread, at the beginning of the next step `Routines`.
  void Post(std::function<void()> call) { Post(0, std::move(call)); }
  // The same, but `call` never runs in the present frame.
  void PostLater(std::function<void()> call) { Post(frame + 1, std::move(call)); }
  // Runs `work` on a worker thread, then what it returned on the main thread, always in a later frame.
  void InBackground(std::function<std::function<void()>()> work);

  // Whether anything is pending: an open request, a decode job, bytes sent but not yet read. The clock of a test stands
  // still meanwhile. Hold a `Work` for as long as it takes; answers held back on purpose don't count.
  class Work {
   public:
    explicit Work(Runtime& runtime) : count(runtime.underway) { ++*count; }
    Work(const Work& other) : count(other.count) { ++*count; }
    Work& operator=(const Work&) = delete;
    ~Work() { --*count; }

   private:
    std::shared_ptr<std::atomic<int>> count;
  };
  bool IsBusy() const { return *underway > 0; }

  const RuntimeOptions options;
  Clock clock;
  std::atomic<std::uint64_t> frame = 0;  // number of the current frame; any thread may read it
  Lifetime lifetime;                     // ends first when the program ends, while all systems still stand

 private:
  struct Posted {
    std::uint64_t notBefore;  // frame
    std::function<void()> call;
  };
  void Do(FrameStep step);
  void DoFixedSteps();
  void Post(std::uint64_t notBefore, std::function<void()> call);
  void RunPosted();

  std::unordered_map<std::type_index, std::shared_ptr<void>> systems;
  std::vector<std::type_index> order;
  Signal<> steps[static_cast<int>(FrameStep::Present) + 1];
  Signal<bool> pauseChanged;
  std::shared_ptr<std::atomic<int>> underway = std::make_shared<std::atomic<int>>(0);
  std::mutex postedMutex;
  std::vector<Posted> posted;
  std::unique_ptr<Workers> workers;
  double fixedTime = 0;
  int targetFrameRate = 60;
  double hurriesUntil = 0;
  std::mutex sleepMutex;
  std::condition_variable woken;
  bool isWoken = false;
  int exitCode = 0;
  bool quit = false;
  bool paused = false;
};

// For the engine's calls into the app: an exception is logged, and the caller goes on with its next call.
void LogCurrentException() noexcept;
template <class F>
void Guarded(F&& call) noexcept {
  try {
    call();
  } catch (...) {
    LogCurrentException();
  }
}
