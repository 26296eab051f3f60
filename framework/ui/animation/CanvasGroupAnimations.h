#pragma once

#include "base/Lifetime.h"
#include "base/Vector.h"
#include "engine/animation/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/sections/viewbased/CanvasGroupTransitions.h"
#include "framework/ui/animation/IAnimation.h"

namespace Qel::UI::Animation {

class CanvasGroupAnimation {
 public:
  explicit CanvasGroupAnimation(CanvasGroup& group) : Group(&group) {}
  const Ref<CanvasGroup> Group;

 protected:
  void KillTweens() const;
  Lifetime lifetime;  // of its tweens
};

// Shows and hides an element of a screen, such as a hint or a badge, which is switched off while it is hidden.
// Screens and most popups come and go with a `Transition` instead.
class CanvasGroupTransition : public CanvasGroupAnimation, public IAnimation, public IStateSignaling {
 public:
  void In(bool immediate) final;
  void In(float duration) final;
  void Out(bool immediate) final;
  void Out(float duration) final;
  void Set(bool shown);               // in or out, unless it is there already
  bool IsIn() const { return isIn; }  // or on its way

 protected:
  CanvasGroupTransition(CanvasGroup& group, float inDuration, float outDuration)
      : CanvasGroupAnimation(group), inDuration(inDuration), outDuration(outDuration) {}

 private:
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual Tween ShowIn(float duration) = 0;
  virtual Tween HideIn(float duration) = 0;
  void Prepare(bool forIn);
  void Complete();

  const float inDuration, outDuration;
  bool isIn = false;
};

class Fade : public CanvasGroupTransition {
 public:
  static constexpr float InDuration = 0.3f, OutDuration = 0.2f;
  explicit Fade(CanvasGroup& group, float inDuration = InDuration, float outDuration = OutDuration)
      : CanvasGroupTransition(group, inDuration, outDuration) {
    Out(true);
  }

 private:
  void Show() override;
  void Hide() override;  // leaves the group opaque, so that it is visible if something else activates it
  Tween ShowIn(float duration) override;
  Tween HideIn(float duration) override;
};

class Pop : public CanvasGroupTransition {
 public:
  static constexpr float Duration = 0.3f;
  static constexpr Vector3 HideScale = Sections::ViewBased::CanvasGroupTransitions::Pop::Hide;
  explicit Pop(CanvasGroup& group, float inDuration = Duration, float outDuration = Duration)
      : CanvasGroupTransition(group, inDuration, outDuration) {
    Out(true);
  }

 private:
  void Show() override;
  void Hide() override;
  Tween ShowIn(float duration) override;
  Tween HideIn(float duration) override;
};

// Grows for a moment and swings back.
class Wobble : public CanvasGroupAnimation, public IHighlight {
 public:
  static constexpr Vector3 WobbleScale{1.1f, 1.1f, 1.1f};
  explicit Wobble(CanvasGroup& group, Vector3 targetScale = WobbleScale)
      : CanvasGroupAnimation(group), targetScale(targetScale) {}
  void Perform(float duration, bool imidiateVisibility) override;

 private:
  const Vector3 targetScale;
};

}  // namespace Qel::UI::Animation
