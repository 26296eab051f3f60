/*
 * Builds the steps that bring a canvas group on screen and take it off by fading, scaling, moving
 * or turning. The way in first puts the group into its hidden state and then animates it to the
 * normal one, while the way out animates from wherever the group stands. The three flips differ
 * only in their poses and share `TurnIn` and `TurnOut`. Steps hold references to the group, so it
 * has to exist while they are in use.
 */
#include "framework/sections/viewbased/CanvasGroupTransitions.h"

#include "engine/animation/Tweens.h"
#include "engine/scene/Object.h"
#include "framework/queues/Q.h"

namespace Qel::Sections::ViewBased {

using Queues::Q;

namespace {

// How a group is turned, in degrees, and how large it is while it can't be seen.
struct Pose {
  Vector3 degrees;
  std::optional<Vector3> size = std::nullopt;  // none = it only turns
};
constexpr Pose FlipOut{{0, -90, 0}, Vector3{0.25f, 0.25f, 0.25f}};
// Only the width shrinks, to a quarter; the height stays.
constexpr Pose FlipLeftOut{{0, -135, 0}, Vector3{0.25f, 1, 1}};
// The signs differ so that the group keeps turning the same way: from 90 to 0 degrees on arrival,
// then on to -90 when it leaves. `FlipOut` instead goes back to the pose it came from.
constexpr Pose HorizontalFlipInFrom{{90, 0, 0}};
constexpr Pose HorizontalFlipOutTo{{-90, 0, 0}};

Tween Turn(CanvasGroup& group, const Pose& pose, float duration, Ease ease) {
  Sequence sequence;
  // Both tweens are inserted at 0, so turning and scaling run side by side for the full duration,
  // under one common ease.
  sequence.Insert(0, Tweens::Rotate(group.GetTransform(), Quaternion::FromEuler(pose.degrees), duration));
  if (pose.size) sequence.Insert(0, Tweens::Scale(group.GetTransform(), *pose.size, duration));
  return sequence.SetEase(ease);
}

Queues::Step TurnIn(CanvasGroup& group, const Pose& from, float duration) {
  // The pose is captured by value because the lambda outlives this call.
  const auto pose = [&transform = group.GetTransform(), from] {
    transform.SetLocalEulerAngles(from.degrees);
    if (from.size) transform.SetLocalScale(*from.size);
  };
  // A size is given only if the starting pose has one. Otherwise the scale isn't animated, and a
  // group that only turns keeps its own.
  const Pose upright{{}, from.size ? std::optional(Vector3{1, 1, 1}) : std::nullopt};
  return Q::Script(Q::Delegation(group.lifetime, pose),
                   Q::Tween(Turn(group, upright, duration, Ease::OutCubic)));
}

Queues::Step TurnOut(CanvasGroup& group, const Pose& to, float duration) {
  return Q::Tween(Turn(group, to, duration, Ease::InCubic));
}

// The direction counts in sizes of the parent: with a parent of 1920 x 1080, {1, 0} gives {1920,
// 0} and {0, -1} gives {0, -1080}.
Vector3 OffScreen(CanvasGroup& group, Vector3 direction) {
  const Transform* parent = group.GetTransform().Parent();
  const Vector2 size = parent ? parent->Size() : Vector2();
  return {direction.x * size.x, direction.y * size.y};
}

}  // namespace

using Transitions = CanvasGroupTransitions;

Queues::Step Transitions::Fade::In(CanvasGroup& group, float duration) {
  return Q::Script(Q::Delegation(group.lifetime, [&group] { group.SetAlpha(AlphaOut); }),
                   Q::Tween(Tweens::Fade(group, AlphaIn, duration).SetEase(Ease::OutCubic)));
}

Queues::Step Transitions::Fade::Out(CanvasGroup& group, float duration) {
  return Q::Tween(Tweens::Fade(group, AlphaOut, duration).SetEase(Ease::InCubic));
}

Queues::Step Transitions::Pop::In(CanvasGroup& group, float duration) {
  return Q::Script(Q::Delegation(group.lifetime, [&group] { group.GetTransform().SetLocalScale(Hide); }),
                   Q::Tween(Tweens::Scale(group.GetTransform(), {1, 1, 1}, duration).SetEase(Ease::OutBack)));
}

Queues::Step Transitions::Pop::Out(CanvasGroup& group, float duration) {
  return Q::Tween(Tweens::Scale(group.GetTransform(), Hide, duration).SetEase(Ease::InCubic));
}

Queues::Step Transitions::Move::In(CanvasGroup& group, Vector3 direction, float duration) {
  // One frame later the layout of the parent is known; until then nothing flashes at its final place.
  const auto place = [&group, direction] {
    group.SetAlpha(1);
    group.GetTransform().SetLocalPosition(OffScreen(group, direction));
  };
  return Q::Script(Q::Delegation(group.lifetime, [&group] { group.SetAlpha(0); }), Q::Yielding(),
                   Q::Delegation(group.lifetime, place),
                   Q::Tween(Tweens::Move(group.GetTransform(), {}, duration).SetEase(Ease::OutCubic)));
}

Queues::Step Transitions::Move::Out(CanvasGroup& group, Vector3 direction, float duration) {
  // Here the target is computed as soon as the step is built, so a later change of the parent's
  // size has no effect on it.
  return Q::Tween(
      Tweens::Move(group.GetTransform(), OffScreen(group, direction), duration).SetEase(Ease::InCubic));
}

Queues::Step Transitions::Flip::In(CanvasGroup& group, float duration) {
  return TurnIn(group, FlipOut, duration);
}
Queues::Step Transitions::Flip::Out(CanvasGroup& group, float duration) {
  return TurnOut(group, FlipOut, duration);
}

Queues::Step Transitions::FlipLeft::In(CanvasGroup& group, float duration) {
  return TurnIn(group, FlipLeftOut, duration);
}
Queues::Step Transitions::FlipLeft::Out(CanvasGroup& group, float duration) {
  return TurnOut(group, FlipLeftOut, duration);
}

Queues::Step Transitions::HorizontalFlip::In(CanvasGroup& group, float duration) {
  return TurnIn(group, HorizontalFlipInFrom, duration);
}
Queues::Step Transitions::HorizontalFlip::Out(CanvasGroup& group, float duration) {
  return TurnOut(group, HorizontalFlipOutTo, duration);
}

}  // namespace Qel::Sections::ViewBased
