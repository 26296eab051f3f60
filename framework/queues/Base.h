#pragma once

#include "framework/queues/IQueueable.h"

namespace Qel::Queues {

// The base of most steps: overrides do their work in `Execute` and call `Finished` at its end, in the same
// call or much later.
class Base : public IQueueable {
 public:
  explicit Base(bool directFinishOnPlay = false) : DirectFinishOnPlay(directFinishOnPlay) {}
  ~Base() override { Leave(); }

  using IQueueable::Play;
  void Play(QueueCallback callback) override;
  virtual void Execute();
  void Finished();  // only the first call counts

  const bool DirectFinishOnPlay;

 protected:
  void HoldUntilFinished();  // for a step that nothing else keeps alive while it plays
  template <class Kind>
  std::shared_ptr<Kind> Self() {
    return std::static_pointer_cast<Kind>(shared_from_this());
  }

 private:
  // A step and the callback that waits for it hold each other. Those that never finish end with the program.
  struct Playing;
  void Enter();
  void Leave();

  QueueCallback Callback;
  Playing* playing = nullptr;
  Base* previous = nullptr;
  Base* next = nullptr;
};

}  // namespace Qel::Queues
