#include "framework/queues/Base.h"

#include <utility>

#include "engine/runtime/Runtime.h"

namespace Qel::Queues {

struct Base::Playing {
  explicit Playing(Runtime& /*runtime*/) {}
  ~Playing() {
    while (first) {
      const auto step = first->weak_from_this().lock();  // the callback may be its last owner
      first->Callback = nullptr;
      first->Leave();
    }
  }
  Base* first = nullptr;
};

void Base::Play(QueueCallback callback) {
  Callback = std::move(callback);
  if (Callback) Enter();
  Execute();
}

void Base::HoldUntilFinished() {
  Callback = [self = shared_from_this(), callback = std::move(Callback)] {
    if (callback) callback();
  };
  Enter();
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

void Base::Finished() {
  Leave();
  if (const QueueCallback callback = std::exchange(Callback, nullptr)) callback();
}

void Base::Leave() {
  if (!playing) return;
  (previous ? previous->next : playing->first) = next;
  if (next) next->previous = previous;
  playing = nullptr;
  previous = next = nullptr;
}

}  // namespace Qel::Queues
