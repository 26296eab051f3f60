#pragma once

#include <vector>

#include "base/signals/Signal.h"
#include "engine/runtime/Routine.h"
#include "engine/scene/Component.h"

namespace Qel::Timing {

// The beats that the whole signed-in scene shares.
enum class BeatType {
  BySecond,
  BySomeSeconds,  // every 20
};

// A signal at a fixed interval of scaled time.
class IBeat {
 public:
  virtual ~IBeat() = default;
  virtual Signals::Signal<>& BeatSignal() = 0;
  virtual float BeatInterval() const = 0;         // seconds; 0 until begun
  virtual void Begin(float intervalSeconds) = 0;  // begun twice, it beats twice per interval
  virtual void Abort() = 0;
  virtual void Remove() = 0;  // destroys its object, too
};

class EngineBeat : public Component, public IBeat {
 public:
  Signals::Signal<>& BeatSignal() override { return signal; }
  float BeatInterval() const override { return interval; }
  void Begin(float intervalSeconds) override;
  void Abort() override;
  void Remove() override;

 private:
  Routine Beat(float seconds);

  Signals::Signal<> signal;
  float interval = 0;
  std::vector<RoutineHandle> series;
};

}  // namespace Qel::Timing
