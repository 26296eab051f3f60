#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "base/Color.h"
#include "engine/animation/Motion.h"
#include "engine/animation/Tween.h"

class CanvasGroup;
class Graphic;
class Material;
class Runtime;
class Transform;
struct Quaternion;

// Runs all tweens, once in each frame and in order of creation, so that the later of two tweens on the same value wins.
//
//   Tweens::To(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, 1.0f, 0.3f).SetEase(Ease::OutCubic);
//   Tweens::To(card, &PackCard::turn, 1, 0.2f);  // a public field
//   Tweens::Move(transform, {0, 0, 0}, 0.3f).OnComplete([] { … });
class Tweens {
 public:
  explicit Tweens(Runtime& runtime);
  ~Tweens() { DropAll(); }  // a tween and its callbacks may keep each other alive

  // Changes anything with a getter and a setter: member functions, or callables that take the owner. The owner is a
  // component or held by a shared pointer.
  template <class Owner, class Get, class Set, class Value>
  static auto To(Owner& owner, Get get, Set set, Value to, float seconds) {
    return Start<std::decay_t<std::invoke_result_t<Get, Owner&>>>(Ref<Owner>(&owner), get, set, to, seconds);
  }
  template <class Owner, class Get, class Set, class Value>
  static auto To(std::shared_ptr<Owner> owner, Get get, Set set, Value to, float seconds) {
    return Start<std::decay_t<std::invoke_result_t<Get, Owner&>>>(std::move(owner), get, set, to, seconds);
  }
  // Changes a public field.
  template <class Owner, class Class, class Value>
  static auto To(Owner& owner, Value Class::* field, std::type_identity_t<Value> to, float seconds) {
    return To(owner, field, [field](Owner& owner, const Value& value) { owner.*field = value; }, to, seconds);
  }

  // Local position, scale and rotation, or those in the world. A rotation takes the shorter way round; at exactly half
  // a turn the angle decreases.
  static ValueTween<Vector3> Move(Transform& transform, Vector3 to, float seconds);
  static ValueTween<Vector3> MoveInWorld(Transform& transform, Vector3 to, float seconds);
  static ValueTween<Vector3> Scale(Transform& transform, Vector3 to, float seconds);
  static ValueTween<Quaternion> Rotate(Transform& transform, const Quaternion& to, float seconds);
  static ValueTween<Quaternion> RotateInWorld(Transform& transform, const Quaternion& to, float seconds);

  // Opacity, colour, and named properties of a material.
  static ValueTween<float> Fade(CanvasGroup& group, float to, float seconds);
  static ValueTween<float> Fade(Graphic& graphic, float to, float seconds);
  static ValueTween<Color> Tint(Graphic& graphic, Color to, float seconds);
  static ValueTween<float> Property(std::shared_ptr<Material> material, std::string name, float to,
                                    float seconds);
  static ValueTween<Color> Property(std::shared_ptr<Material> material, std::string name, Color to,
                                    float seconds);

  // Stops all tweens and sequences with this target.
  static void Stop(TweenTarget target);
  // Drops all tweens at a change of scene, without calling even `OnStopped`.
  static void StopAll();

  void Step(double seconds);

 private:
  friend class Tween;
  template <class Value, class Owner, class Get, class Set>
  static ValueTween<Value> Start(Owner owner, Get get, Set set, Value to, float seconds) {
    TweenTarget target(owner);
    auto motion =
        std::make_shared<PropertyMotion<Value, Owner, Get, Set>>(std::move(owner), get, set, std::move(to));
    motion->length = seconds;
    motion->target = target;
    return ValueTween<Value>(motion);
  }
  void Add(const std::shared_ptr<Motion>& motion);
  void DropAll();

  std::vector<std::shared_ptr<Motion>> motions;
  std::uint64_t made = 0;
  bool inOrder = true;
};
