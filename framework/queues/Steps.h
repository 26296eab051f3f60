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
  Delegation(const Lifetime& lifetime, QueueableDelegate what)
      : watch(lifetime.Watched()), what(std::move(what)) {}
  void Execute() override;

 private:
  Lifetime::Watch watch;
  QueueableDelegate what;
};

// Holds its tween until it is played. It also finishes when the tween is stopped or what it moves is gone, but not when
// a change of scene drops all tweens.
class TweenStep : public Base {
 public:
  explicit TweenStep(Tween tween);
  void Execute() override;
  void Abort() { tween.Stop(); }  // finishes too
  void Complete();                // at once, if it is playing

 private:
  Tween tween;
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

// A step that calls into its owner. Once the owner's lifetime has ended it calls nothing and counts as finished: at
// once when it is played, and in the next frame when it is under way.
class Owned : public Base {
 public:
  explicit Owned(Lifetime& lifetime) : owner(lifetime), watch(lifetime.Watched()) {}
  void Execute() final;

 protected:
  virtual void Begin(QueueCallback done) = 0;
  bool IsWanted() const { return watch.Alive(); }
  void Run(Routine routine, QueueCallback done);  // for as long as the owner lives

 private:
  static Routine Watch(std::shared_ptr<Owned> self, int play);
  Lifetime& owner;
  const Lifetime::Watch watch;
  int plays = 0, finished = 0;
};

// Creates its routine again for each play.
class RoutineStep : public Owned {
 public:
  RoutineStep(Lifetime& lifetime, std::function<Routine()> generator)
      : Owned(lifetime), generator(std::move(generator)) {}

 private:
  void Begin(QueueCallback done) override { Run(generator(), std::move(done)); }
  std::function<Routine()> generator;
};

// Asks the generator for the step to play when its turn comes; the generator may also return null.
class Lazy : public Owned {
 public:
  Lazy(Lifetime& lifetime, std::function<Step()> generator)
      : Owned(lifetime), generator(std::move(generator)) {}

 private:
  void Begin(QueueCallback done) override {
    const Step step = generator();
    step ? step->Play(std::move(done)) : done();
  }
  std::function<Step()> generator;
};

class Task : public Owned {
 public:
  Task(Lifetime& lifetime, QueueTask func) : Owned(lifetime), func(std::move(func)) {}

 private:
  void Begin(QueueCallback done) override { func(std::move(done)); }
  QueueTask func;
};

// A step on its way, for routines: `co_await Played(step);`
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
