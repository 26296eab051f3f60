#pragma once

#include <functional>

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/runtime/Routine.h"
#include "framework/queues/Base.h"

// The single steps of which scripts are built; `Q` makes them.
namespace Qel::Queues {

class Delegation : public Base {
 public:
  explicit Delegation(QueueableDelegate what) : what(std::move(what)) {}
  void Execute() override;

 private:
  QueueableDelegate what;
};

// Holds its tween until it is played. It also finishes when the tween is stopped or what it moves is gone.
class TweenStep : public Base {
 public:
  explicit TweenStep(Tween tween);
  void Execute() override;
  void Abort();     // stops the tween and finishes
  void Complete();  // at once, if it is playing

 private:
  void Finish();
  Tween tween;
  bool isFinished = true;
};

// Plays a clip; looks from the second frame on whether it still plays.
class QAnimation : public Base {
 public:
  explicit QAnimation(Ref<ClipPlayer> ani) : ani(std::move(ani)) {}
  void Execute() override;
  void Abort();

 private:
  static Routine Watch(std::shared_ptr<QAnimation> self);
  Ref<ClipPlayer> ani;
};

// Seconds of scaled time.
class Timeout : public Base {
 public:
  explicit Timeout(float seconds) : seconds(seconds) {}
  void Execute() override;

 private:
  float seconds;
};

class Yielding : public Base {
 public:
  explicit Yielding(Waits::Plain instruction) : instruction(instruction) {}
  void Execute() override;

 private:
  Waits::Plain instruction;
};

// A routine on the process-wide runner, made anew for each play.
class RoutineStep : public Base {
 public:
  explicit RoutineStep(std::function<Routine()> generator) : generator(std::move(generator)) {}
  void Execute() override;

 private:
  std::function<Routine()> generator;
};

// Makes the step to play when its turn comes; it may also answer with none.
class Lazy : public IQueueable {
 public:
  explicit Lazy(std::function<Step()> generator) : generator(std::move(generator)) {}
  using IQueueable::Play;
  void Play(QueueCallback callback) override {
    if (const Step step = generator()) return step->Play(std::move(callback));
    if (callback) callback();
  }

 private:
  std::function<Step()> generator;
};

class Task : public IQueueable {
 public:
  explicit Task(QueueTask func) : func(std::move(func)) {}
  using IQueueable::Play;
  void Play(QueueCallback callback) override {
    func(callback ? std::move(callback) : [] {});
  }

 private:
  QueueTask func;
};

// A step on its way, for routines: `auto intro = Played(step); co_await intro;`
class Played {
 public:
  explicit Played(const Step& step) {
    step->Play([done = done] { *done = true; });
  }
  bool IsDone() const { return *done; }

 private:
  std::shared_ptr<bool> done = std::make_shared<bool>(false);
};

}  // namespace Qel::Queues
