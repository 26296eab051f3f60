/*
 * Holds the motions that are under way and moves the running ones forward once a frame. Add puts a
 * motion into the list and numbers it; Step advances the list and then throws out what has ended,
 * is nested or is paused with no other holder. Callbacks may add or stop motions in the middle of
 * a step, so entries leave the list only at the end of Step. The functions for transforms,
 * graphics and materials just choose a getter and a setter and hand them to To.
 */
#include "engine/animation/Tweens.h"

#include <algorithm>
#include <utility>

#include "engine/render/Material.h"
#include "engine/runtime/Runtime.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

Tweens::Tweens(Runtime& runtime) {
  runtime.On(FrameStep::Tweens, runtime.lifetime, [this, &runtime] { Step(runtime.clock.Delta()); });
}

void Tweens::Add(const std::shared_ptr<Motion>& motion) {
  // The flag mirrors membership in the list, so a second call changes nothing and no motion
  // advances twice in a step.
  if (std::exchange(motion->listed, true)) return;
  if (!motion->number) motion->number = ++made;
  // A motion keeps its number when it comes back. If number 3 returns while 5 is at the back, the
  // list is out of order until the end of the next Step.
  if (!motions.empty() && motions.back()->number > motion->number) inOrder = false;
  motions.push_back(motion);
}

void Tweens::Step(double seconds) {
  bool someRest = false;
  // Tweens that callbacks create start with the next step.
  for (std::size_t i = 0, count = motions.size(); i < count; ++i) {
    // This refers to the motion and not to the list's element, so it stays valid when a callback
    // adds a tween and the vector moves its elements.
    Motion& motion = *motions[i];
    if (motion.state == Motion::State::Running && !motion.nested) {
      try {
        if (motion.IsAlive()) {
          motion.Advance(seconds);
        } else {
          motion.Stop();
        }
      } catch (...) {
        LogCurrentException();
        Guarded([&] { motion.Stop(); });
      }
    }
    // Looked at after the advance, so a motion that ends in this step also leaves the list in this
    // step.
    someRest = someRest || motion.state != Motion::State::Running || motion.nested;
  }
  if (someRest) {
    std::erase_if(motions, [](const std::shared_ptr<Motion>& motion) {
      // A paused tween can only go on if somebody still has a copy of it.
      bool rests = motion->state == Motion::State::Paused && motion.use_count() > 1;
      // Whatever is erased must have the flag cleared, or Add would refuse it later.
      motion->listed = !motion->nested && (motion->state == Motion::State::Running || rests);
      return !motion->listed;
    });
  }
  if (!std::exchange(inOrder, true)) std::ranges::sort(motions, {}, &Motion::number);
}

ValueTween<Vector3> Tweens::Move(Transform& transform, Vector3 to, float seconds) {
  return To(transform, &Transform::LocalPosition, &Transform::SetLocalPosition, to, seconds);
}

ValueTween<Vector3> Tweens::MoveInWorld(Transform& transform, Vector3 to, float seconds) {
  return To(transform, &Transform::Position, &Transform::SetPosition, to, seconds);
}

ValueTween<Vector3> Tweens::Scale(Transform& transform, Vector3 to, float seconds) {
  return To(transform, &Transform::LocalScale, &Transform::SetLocalScale, to, seconds);
}

ValueTween<Quaternion> Tweens::Rotate(Transform& transform, const Quaternion& to, float seconds) {
  return To(transform, &Transform::LocalRotation, &Transform::SetLocalRotation, to, seconds);
}

ValueTween<Quaternion> Tweens::RotateInWorld(Transform& transform, const Quaternion& to, float seconds) {
  return To(transform, &Transform::Rotation, &Transform::SetRotation, to, seconds);
}

ValueTween<float> Tweens::Fade(CanvasGroup& group, float to, float seconds) {
  return To(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, to, seconds);
}

ValueTween<float> Tweens::Fade(Graphic& graphic, float to, float seconds) {
  const auto get = [](Graphic& faded) { return faded.GetColor().a; };
  // The colour is read anew for each change and only its alpha replaced, so a Tint on the same
  // graphic keeps its red, green and blue.
  const auto set = [](Graphic& faded, float alpha) { faded.SetColor(faded.GetColor().WithAlpha(alpha)); };
  return To(graphic, get, set, to, seconds);
}

ValueTween<Color> Tweens::Tint(Graphic& graphic, Color to, float seconds) {
  return To(graphic, &Graphic::GetColor, &Graphic::SetColor, to, seconds);
}

ValueTween<float> Tweens::Property(std::shared_ptr<Material> material, std::string name, float to,
                                   float seconds) {
  // Both callables keep their own copy of the name, because they outlive this call.
  const auto get = [name](Material& changed) { return changed.GetFloat(name); };
  const auto set = [name](Material& changed, float value) { changed.SetFloat(name, value); };
  return To(std::move(material), get, set, to, seconds);
}

ValueTween<Color> Tweens::Property(std::shared_ptr<Material> material, std::string name, Color to,
                                   float seconds) {
  const auto get = [name](Material& changed) { return changed.GetColor(name); };
  const auto set = [name](Material& changed, Color value) { changed.SetColor(name, value); };
  return To(std::move(material), get, set, to, seconds);
}

void Tweens::Stop(TweenTarget target) {
  // An empty target would otherwise match the motions that have none.
  if (!target) return;
  auto& motions = Runtime::Current().System<Tweens>().motions;
  for (std::size_t i = 0, count = motions.size(); i < count; ++i) {
    // A copy, because Stop may run callbacks that add tweens, and a reference into the vector
    // could then dangle.
    std::shared_ptr<Motion> motion = motions[i];
    // A tween that was paused before it started isn't running yet, so it stays.
    bool isUnderWay = motion->state == Motion::State::Running || motion->HasBegun();
    if (motion->target == target && !motion->nested && isUnderWay) motion->Stop();
  }
}

void Tweens::StopAll() { Runtime::Current().System<Tweens>().DropAll(); }

void Tweens::DropAll() {
  // Destroyed at the end, because objects held by callbacks may use tweens in their destructors.
  std::vector<std::function<void()>> dropped;
  // The entries stay in the list, so a callback may call StopAll during Step without shortening
  // the list under its loop. Taking the callbacks out also breaks the cycles in which they hold
  // their own tween.
  for (auto& motion : motions) {
    if (!motion->HasEnded()) motion->state = Motion::State::Stopped;
    dropped.push_back(std::exchange(motion->completed, nullptr));
    dropped.push_back(std::exchange(motion->stopped, nullptr));
  }
}
