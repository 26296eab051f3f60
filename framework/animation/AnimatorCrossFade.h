#pragma once

#include <string>

#include "engine/animation/Animator.h"
#include "framework/queues/Base.h"

namespace Qel::Animation {

// Blends an animator into a state. It finishes once that has been played, or the animator is switched off.
class AnimatorCrossFade : public Queues::Base {
 public:
  AnimatorCrossFade(Ref<Animator> animator, std::string target, float duration, int layerIndex,
                    bool resetAnimation)
      : animator(std::move(animator)),
        target(std::move(target)),
        duration(duration),
        layerIndex(layerIndex),
        resetAnimation(resetAnimation) {}
  void Execute() override;

 private:
  bool IsAtWork() const { return animator && animator->IsActiveAndEnabled(); }
  static Routine Watch(std::shared_ptr<AnimatorCrossFade> self);

  const Ref<Animator> animator;
  const std::string target;
  const float duration;
  const int layerIndex;
  const bool resetAnimation;
};

}  // namespace Qel::Animation
