#pragma once

#include "framework/ui/animation/AutoOutAnimation.h"

namespace Qel::UI::Animation {

// Ignores `In` while the element is in already, unless it is immediate. `CanvasGroupTransition::Set` does so by itself.
class GuardedAnimation : public IAnimation {
 public:
  explicit GuardedAnimation(std::shared_ptr<IAnimation> real) : realAnimation(std::move(real)) {}
  void In(bool immediate) override {
    if (!std::exchange(isIn, true) || immediate) realAnimation->In(immediate);
  }
  void In(float duration) override {
    if (!std::exchange(isIn, true)) realAnimation->In(duration);
  }
  void Out(bool immediate) override {
    isIn = false;
    realAnimation->Out(immediate);
  }
  void Out(float duration) override {
    isIn = false;
    realAnimation->Out(duration);
  }

 private:
  const std::shared_ptr<IAnimation> realAnimation;
  bool isIn = false;
};

// Gives an animation an ability that it lacks.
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
