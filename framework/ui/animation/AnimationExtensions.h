#pragma once

#include <memory>

#include "base/Lifetime.h"
#include "engine/runtime/Routine.h"
#include "framework/ui/animation/IAnimation.h"

namespace Qel::UI::Animation {

// Leaves out an `In` for what is in already.
class GuardedAnimation : public IAnimation {
 public:
  explicit GuardedAnimation(std::shared_ptr<IAnimation> real) : realAnimation(std::move(real)) {}
  void In(bool immediate) override;
  void In(float duration) override;
  void Out(bool immediate) override;
  void Out(float duration) override;

 private:
  const std::shared_ptr<IAnimation> realAnimation;
  bool isIn = false;
};

// Goes out by itself some seconds after the last `In`.
class AutoOutAnimation : public IAnimation {
 public:
  AutoOutAnimation(std::shared_ptr<IAnimation> real, float duration)
      : realAnimation(std::move(real)), duration(duration) {}
  void In(bool immediate) override;
  void In(float duration) override;
  void Out(bool immediate) override;
  void Out(float duration) override;

 private:
  static Routine Wait(AutoOutAnimation* self);
  void Begin();

  const std::shared_ptr<IAnimation> realAnimation;
  const float duration;
  std::unique_ptr<Lifetime> pending;  // of the wait
};

// Gives an animation an ability that it lacks:
//
//   toast = AnimationExtensions::AutoOut(std::make_shared<Fade>(*ui->Toast), 2);
class AnimationExtensions {
 public:
  static std::shared_ptr<IAnimation> Guarded(std::shared_ptr<IAnimation> animation) {
    return std::make_shared<GuardedAnimation>(std::move(animation));
  }
  static std::shared_ptr<IAnimation> AutoOut(std::shared_ptr<IAnimation> animation,
                                             float autoOutAfterSeconds) {
    return std::make_shared<AutoOutAnimation>(std::move(animation), autoOutAfterSeconds);
  }
};

}  // namespace Qel::UI::Animation
