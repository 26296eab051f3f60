/*
 * Keeps the callback of a step under way and calls it at most once: `Play` stores it before
 * `Execute`, and `Finished` takes it out and runs it.
 */
#include "framework/queues/Base.h"

#include <utility>

#include "engine/runtime/Runtime.h"

namespace Qel::Queues {

struct Base::Playing {
  explicit Playing(Runtime& /*runtime*/) {}
  // Each turn unlinks the first step and drops its callback uncalled, until the list is empty.
  ~Playing() {
    while (first) first->HandOverCallback();
  }
  Base* first = nullptr;
};

void Base::Play(QueueCallback whenFinished) {
  keptCallback = std::make_shared<QueueCallback>(std::move(whenFinished));
  callback = keptCallback;
  if (*keptCallback) Enter();
  Execute();
}

QueueCallback Base::HandOverCallback() {
  Leave();
  const auto waiting = callback.lock();
  // From here on the returned function owns the callback; while someone holds that, the weak
  // `callback` still lets `Finished` find it.
  keptCallback = nullptr;
  return [waiting] {
    if (const QueueCallback call = waiting ? std::exchange(*waiting, nullptr) : nullptr) call();
  };
}

void Base::Enter() {
  if (playing) return;
  playing = &Runtime::Current().System<Playing>();
  next = std::exchange(playing->first, this);
  if (next) next->previous = this;
}

void Base::Execute() {
  if (DirectFinishOnPlay) Finished();
}

void Base::Finished() { HandOverCallback()(); }

void Base::Leave() {
  if (!playing) return;
  (previous ? previous->next : playing->first) = next;
  if (next) next->previous = previous;
  playing = nullptr;
  previous = next = nullptr;
}

}  // namespace Qel::Queues
