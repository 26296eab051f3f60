#pragma once

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "base/Clock.h"
#include "base/Lifetime.h"

class Scene;

// The steps of a frame, in their order. It is fixed: a server message is fully handled before the next
// picture is drawn, and a routine that waits one frame finds that frame's layout.
enum class FrameStep {
  Input,         // window, pointer and key events, each hit-tested anew
  Fixed,         // 0 to 5 times 0.02 s; the realtime client's queue is drained here and nowhere else
  Start,         // components that have not started yet
  Update,
  Routines,      // routines that are due; finished loads, requests and decodes report here
  Repeats,       // repeated calls
  Tweens,
  Animators,
  Particles,
  LateUpdate,
  Layout,
  Draw,
  Capture,       // screen captures are taken from the finished picture
  EndOfFrame,    // "end of frame" waits resume
  Destruction,   // deferred destruction, then a scene change that is ready
  Present,
};

struct RuntimeOptions;

// The running program below the app: clocks, the frame, and one object of each engine system.
class Runtime {
 public:
  explicit Runtime(const RuntimeOptions& options);
  ~Runtime();
  static Runtime& Current();  // the process has one at a time
  static bool Exists();

  void Frame();
  int Run();  // frames until `Quit`; the exit code
  void Quit(int exitCode = 0);

  // Systems (tweens, routines, the event system, ...) come into being at their first use and end in reverse
  // order. They are constructed with this runtime and hook themselves into the frame with `On`.
  template <class T>
  T& System() {
    auto& slot = systems[typeid(T)];
    if (!slot) {
      auto made = std::make_shared<T>(*this);
      slot = made;
      order.push_back(made);
    }
    return *static_cast<T*>(slot.get());
  }

  void On(FrameStep step, std::function<void()> call);
  // Background work that will report on the main thread; a test's clock stands still meanwhile.
  void BeginWork();
  void EndWork();
  bool IsBusy() const;

  Clock& clock;

 private:
  std::unordered_map<std::type_index, std::shared_ptr<void>> systems;
  std::vector<std::shared_ptr<void>> order;
  struct Frames;
  std::unique_ptr<Frames> frames;
};
