/*
 * Carries out the single steps, at once or through coroutines that end them later. Those
 * coroutines hold their step by shared pointer, so it lives until they are through. `Owned`
 * numbers its plays, so that `done` and the watcher, whichever comes first, finish a play only
 * once.
 */
#include "framework/queues/Steps.h"

#include <utility>

#include "engine/runtime/CoroutineStarter.h"
#include "engine/runtime/Routines.h"
#include "engine/runtime/Runtime.h"

namespace Qel::Queues {

namespace {

Routine FinishAfter(std::shared_ptr<Base> step, Waits::Plain wait) {
  co_await wait;
  step->Finished();
}

Routine CallAfter(Routine work, QueueCallback done) {
  try {
    co_await work;
  } catch (...) {
    LogCurrentException();
  }
  // Also reached after an exception, so that the waiting step still ends.
  done();
}

void Run(Routine routine) { Async::CoroutineStarter::Instance().Add(std::move(routine)); }

}  // namespace

void Delegation::Execute() {
  if (what && watch.Alive()) what();
  Finished();
}

TweenStep::TweenStep(Tween paused) : tween(std::move(paused)) { tween.Pause(); }

void TweenStep::Execute() {
  const QueueCallback finish = HandOverCallback();
  tween.OnComplete(finish).OnStopped(finish);
  if (tween.IsComplete()) {
    tween.Restart();
  } else {
    tween.Play();
  }
  // A tween that isn't running after its start may have nothing left to report; if it has already
  // reported, this call does nothing.
  if (!tween.IsPlaying()) finish();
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

void Owned::Execute() {
  if (!watch.Alive()) return Finished();
  const int play = ++plays;
  const auto self = Self<Owned>();
  Begin([self, play] {
    // In play 1 the first `done` swaps `finished` from 0 to 1 and goes on; a second finds 1 and
    // returns.
    if (play != self->plays || std::exchange(self->finished, play) == play) return;
    self->Finished();
  });
  // No watcher is needed if `done` was called inside `Begin`.
  if (finished < play) Queues::Run(Watch(self, play));
}

// Finishes a frame later, not inside the lifetime's end: the next step would run while the owner is being destroyed.
Routine Owned::Watch(std::shared_ptr<Owned> self, int play) {
  const auto isOver = [&] { return self->plays != play || self->finished == play; };
  co_await Until([&] { return isOver() || !self->IsWanted(); });
  if (isOver()) co_return;
  self->finished = play;
  self->Finished();
}

void Owned::Run(Routine routine, QueueCallback done) {
  // Once the owner's lifetime has ended, `done` is dropped and `Watch` finishes the step instead.
  if (IsWanted())
    Runtime::Current().System<Routines>().Start(CallAfter(std::move(routine), std::move(done)), owner);
}

}  // namespace Qel::Queues
