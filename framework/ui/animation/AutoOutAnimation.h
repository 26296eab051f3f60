#pragma once

#include <memory>
#include <utility>

#include "base/Lifetime.h"
#include "engine/runtime/Routine.h"
#include "framework/ui/animation/IAnimation.h"

namespace Qel::UI::Animation {

// The animation of a toast, which goes out by itself some seconds after the last `In`.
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

}  // namespace Qel::UI::Animation
