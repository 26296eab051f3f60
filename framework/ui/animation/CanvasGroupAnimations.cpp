/*
 * Runs the tweens that show, hide and highlight a canvas group. A transition stops the tweens on
 * the group, records its direction in `isIn` and lets the subclass either set the end state at
 * once or return a tween towards it. Both ways end in `Complete`, which switches the object off
 * after an `Out` and then signals. If the group is gone, the calls do nothing.
 */
#include "framework/ui/animation/CanvasGroupAnimations.h"

#include "engine/animation/Tweens.h"
#include "engine/scene/Object.h"

namespace Qel::UI::Animation {

// Stops by target, so the tweens here need `SetTarget(Group)`, and animations on the same group
// stop each other.
void CanvasGroupAnimation::KillTweens() const { Tweens::Stop(Group); }

void CanvasGroupTransition::Prepare(bool forIn) {
  isIn = forIn;
  KillTweens();
}

void CanvasGroupTransition::Complete() {
  // Comes before the signal, so that listeners find the object already switched off.
  if (!isIn && Group) Group->GetObject().SetActive(false);
  CompleteSignal.Dispatch(isIn);
}

void CanvasGroupTransition::In(bool immediate) {
  if (!immediate) return In(inDuration);
  if (!Group) return;
  Prepare(true);
  Group->GetObject().SetActive(true);
  Show();
  Complete();
}

void CanvasGroupTransition::In(float duration) {
  if (!Group) return;
  Prepare(true);
  Group->GetObject().SetActive(true);
  // The callback captures `this`, so the tween has to end with `lifetime`.
  ShowIn(duration).SetTarget(Group).EndWith(lifetime).OnComplete([this] { Complete(); });
}

void CanvasGroupTransition::Out(bool immediate) {
  if (!immediate) return Out(outDuration);
  if (!Group) return;
  Prepare(false);
  Hide();
  Complete();
}

void CanvasGroupTransition::Out(float duration) {
  if (!Group) return;
  Prepare(false);
  HideIn(duration).SetTarget(Group).EndWith(lifetime).OnComplete([this] { Complete(); });
}

void CanvasGroupTransition::Set(bool shown) {
  // `isIn` changes when a transition starts, so a second `Set(true)` during the fade-in does not
  // restart it.
  if (shown != isIn) shown ? In(false) : Out(false);
}

void Fade::Show() { Group->SetAlpha(1); }
void Fade::Hide() { Group->SetAlpha(1); }

Tween Fade::ShowIn(float duration) {
  // `Hide` leaves the alpha at 1, so the fade-in has to reset it first.
  Group->SetAlpha(0);
  return Tweens::Fade(*Group, 1, duration).SetEase(Ease::OutCubic);
}

Tween Fade::HideIn(float duration) { return Tweens::Fade(*Group, 0, duration).SetEase(Ease::InCubic); }

void Pop::Show() {
  Group->SetAlpha(1);
  Group->GetTransform().SetLocalScale({1, 1, 1});
}

void Pop::Hide() { Group->SetAlpha(0); }

Tween Pop::ShowIn(float duration) {
  Group->SetAlpha(0);
  Group->GetTransform().SetLocalScale(HideScale);
  Sequence sequence;
  sequence.Insert(0, Tweens::Fade(*Group, 1, duration).SetEase(Ease::OutCubic));
  sequence.Insert(0, Tweens::Scale(Group->GetTransform(), {1, 1, 1}, duration).SetEase(Ease::OutBack));
  return sequence;
}

Tween Pop::HideIn(float duration) {
  Sequence sequence;
  sequence.Insert(0, Tweens::Fade(*Group, 0, duration));
  sequence.Insert(0, Tweens::Scale(Group->GetTransform(), HideScale, duration));
  return sequence.SetEase(Ease::InCubic);
}

void Wobble::Perform(float duration, bool imidiateVisibility) {
  if (!Group) return;
  KillTweens();
  Transform& transform = Group->GetTransform();
  Sequence sequence;
  // With a `duration` of 0.4, growing takes 0.1 s and swinging back another 0.4 s, 0.5 s in all.
  sequence.Append(Tweens::Scale(transform, targetScale, duration / 4).SetEase(Ease::OutCubic));
  sequence.Append(Tweens::Scale(transform, {1, 1, 1}, duration).SetEase(Ease::OutElastic));
  sequence.Insert(0, Tweens::Fade(*Group, 1, imidiateVisibility ? 0 : duration)).SetTarget(Group);
}

}  // namespace Qel::UI::Animation
