#pragma once

#include <memory>

#include "engine/runtime/CoroutineStarter.h"
#include "framework/async/IDeferred.h"

namespace Qel::Async {

// A timer on the process-wide runner.
class EngineDeferred : public IDeferred, public std::enable_shared_from_this<EngineDeferred> {
 public:
  EngineDeferred(float seconds, std::function<void()> callback, bool repeats = false)
      : seconds(seconds), callback(std::move(callback)), repeats(repeats) {}

  void Start() override;
  void Abort() override;
  bool Finished() const override { return finished; }
  bool Aborted() const override { return aborted; }
  float Seconds() const override { return seconds; }
  const std::function<void()>& Callback() const override { return callback; }

 private:
  static Routine Wait(std::shared_ptr<EngineDeferred> self);
  void Finish();

  const float seconds;
  const std::function<void()> callback;
  const bool repeats;
  bool finished = false;
  bool aborted = false;
  std::shared_ptr<ICoroutine> runningCoroutine;  // of the wait that was started last
};

}  // namespace Qel::Async
