/*
 * Reduces pointers, shared pointers, `Ref`s and plain objects to one untyped address for
 * comparison, without keeping the object alive.
 */
#pragma once

#include <concepts>
#include <memory>
#include <type_traits>

#include "engine/scene/Ref.h"

// Identifies tweens for `Tweens::Stop`: any object, by its address.
class TweenTarget {
 public:
  TweenTarget() = default;
  template <class T>
  TweenTarget(const T* object) {
    // A base class may lie at another address than the whole object, so scene things are always
    // compared by the address of their `SceneThing`.
    if constexpr (std::derived_from<T, SceneThing>) {
      address = static_cast<const SceneThing*>(object);
    } else {
      address = object;
    }
  }
  template <class T>
  TweenTarget(const std::shared_ptr<T>& object) : TweenTarget(object.get()) {}
  template <class T>
  TweenTarget(const Ref<T>& object) : TweenTarget(object.Get()) {}
  // Without the constraint, a non-const pointer would match here better and give the address of
  // the pointer variable.
  template <class T>
    requires(!std::is_pointer_v<T>)
  TweenTarget(const T& object) : TweenTarget(&object) {}

  bool operator==(const TweenTarget&) const = default;
  explicit operator bool() const { return address; }

 private:
  const void* address = nullptr;
};
