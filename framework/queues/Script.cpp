/*
 * Runs steps in sequence or side by side and finishes after the last. Each item's callback holds
 * its parent and the parent's own callback, which keeps both alive while the item plays. An item
 * that reports its end twice is counted once.
 */
#include "framework/queues/Script.h"

#include <utility>

#include "engine/runtime/Runtime.h"

namespace Qel::Queues {

namespace {

void PlayGuarded(const Step& item, const QueueCallback& done) {
  if (!item) return done();
  try {
    item->Play(done);
  } catch (...) {
    LogCurrentException();
    done();
  }
}

}  // namespace

void Script::Execute() {
  currentIndex = -1;
  Next(turn);
}

void Script::Next(int from) {
  // On the first play, item 0 has turn 1: its end calls `Next(1)`, which raises `turn` to 2, so a
  // second `Next(1)` is ignored.
  if (from != turn) return;
  ++turn;
  isReady = true;
  // When an item ends inside its own `Play`, the running loop picks up `isReady`, so instant steps
  // don't nest ever deeper.
  if (!isProceeding) Proceed();
}

void Script::Proceed() {
  const auto self = Self<Script>();
  QueueCallback callback;
  isProceeding = true;
  while (std::exchange(isReady, false)) {
    callback = HandOverCallback();
    if (++currentIndex >= list.Count()) {
      isProceeding = false;
      return Finished();
    }
    const Step item = list[currentIndex];
    PlayGuarded(item, [self, callback, turn = turn] { self->Next(turn); });
  }
  isProceeding = false;
}

void Parallel::Execute() {
  const auto self = Self<Parallel>();
  const List<Step> items = list;
  if (items.IsEmpty()) return Finished();
  const QueueCallback callback = HandOverCallback();
  const auto round = std::make_shared<Round>(Round{items.Count(), std::vector<bool>(items.size())});
  countDownLatch = round;
  for (std::size_t i = 0; i < items.size(); ++i) {
    PlayGuarded(items[static_cast<int>(i)], [self, callback, round, i] {
      if (round->isDone[i]) return;
      round->isDone[i] = true;
      // A new play replaces the round, so a straggler from an earlier one can't finish it.
      if (--round->left == 0 && round == self->countDownLatch) self->Finished();
    });
  }
}

}  // namespace Qel::Queues
