#include "framework/async/EngineDeferred.h"

#include "base/Errors.h"
#include "base/Log.h"

namespace Qel::Async {

void EngineDeferred::Start() {
  finished = false;
  if (seconds > 0 || repeats) {
    runningCoroutine = CoroutineStarter::Instance().Add(Wait(shared_from_this()));
  } else {
    Finish();
  }
}

Routine EngineDeferred::Wait(std::shared_ptr<EngineDeferred> self) {
  if (self->seconds > 0) {
    co_await ::Seconds(self->seconds);
  } else {
    co_await NextFrame();
  }
  if (!self->finished) self->Finish();
}

void EngineDeferred::Finish() {
  finished = true;
  try {
    if (callback) callback();
  } catch (const DestroyedObjectError& error) {
    // The callback's target has been destroyed, which is no error. A repeating timer ends then.
    return Log::Info(error.what());
  }
  if (repeats && !aborted) Start();
}

void EngineDeferred::Abort() {
  if (!finished && runningCoroutine) CoroutineStarter::Instance().Remove(runningCoroutine);
  finished = aborted = true;
}

}  // namespace Qel::Async
