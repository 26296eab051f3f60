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
  // Takes the callback out of a step that ends together with something else, as a script ends with its last item.
  // Whoever holds the callback ends the step by calling it, or `Finished`. If he drops it instead, everything that
  // waits for this step is dropped, too.
  QueueCallback HandOverCallback();
  template <class Kind>
  std::shared_ptr<Kind> Self() {
    return std::static_pointer_cast<Kind>(shared_from_this());
  }

 private:
  // The list of the steps under way that keep their callback. Such a step and the script that waits for it hold each
  // other. If the step never finishes, this list frees both when the program ends.
  struct Playing;
  void Enter();
  void Leave();

  std::weak_ptr<QueueCallback> callback;
  std::shared_ptr<QueueCallback> keptCallback;  // unless it is handed over
  Playing* playing = nullptr;
  Base* previous = nullptr;
  Base* next = nullptr;
};

}  // namespace Qel::Queues
