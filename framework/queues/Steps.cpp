#include "framework/queues/Steps.h"

#include <utility>

#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Queues {

namespace {

Routine FinishAfter(std::shared_ptr<Base> step, Waits::Plain wait) {
  co_await wait;
  step->Finished();
}

Routine FinishAfter(std::shared_ptr<Base> step, Routine work) {
  try {
    co_await work;
  } catch (...) {
    LogCurrentException();
  }
  step->Finished();
}

void Run(Routine routine) { Async::CoroutineStarter::Instance().Add(std::move(routine)); }

}  // namespace

void Delegation::Execute() {
  if (what) what();
  Finished();
}

TweenStep::TweenStep(Tween paused) : tween(std::move(paused)) { tween.Pause(); }

void TweenStep::Execute() {
  isFinished = false;
  // Held by the tween only as long as it runs, or the two would hold each other for ever.
  const auto self = std::make_shared<std::shared_ptr<TweenStep>>(Self<TweenStep>());
  const auto finish = [self] {
    if (const auto step = std::exchange(*self, nullptr)) step->Finish();
  };
  tween.OnComplete(finish).OnStopped(finish);
  if (tween.IsComplete()) {
    tween.Restart();
  } else {
    tween.Play();
  }
  if (!tween.IsPlaying()) finish();
}

void TweenStep::Finish() {
  if (!std::exchange(isFinished, true)) Finished();
}

void TweenStep::Abort() {
  tween.Stop();
  Finish();
}

void TweenStep::Complete() {
  if (tween.IsPlaying()) tween.Complete();
}

void QAnimation::Execute() {
  if (ani) ani->Play();
  Run(Watch(Self<QAnimation>()));
}

Routine QAnimation::Watch(std::shared_ptr<QAnimation> self) {
  do {
    co_await NextFrame();
  } while (self->ani && self->ani->IsPlaying());
  self->Finished();
}

void QAnimation::Abort() {
  if (ani) ani->Stop();
  Finished();
}

void Timeout::Execute() { Run(FinishAfter(Self<Base>(), Seconds(seconds))); }
void Yielding::Execute() { Run(FinishAfter(Self<Base>(), instruction)); }
void RoutineStep::Execute() { Run(FinishAfter(Self<Base>(), generator())); }

}  // namespace Qel::Queues
