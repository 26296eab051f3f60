#pragma once

#include <concepts>
#include <memory>

#include "base/Counted.h"
#include "base/Errors.h"

// What the scene owns: objects, their transforms and components. Everybody else refers to it with a `Ref`.
class SceneThing : Counted<SceneThing> {
 public:
  SceneThing() = default;
  virtual ~SceneThing() = default;
  SceneThing(const SceneThing&) = delete;
  SceneThing& operator=(const SceneThing&) = delete;

  // True once the `OnDestroy` callbacks of everything that went with it have run.
  bool IsGone() const { return gone; }

 private:
  friend class Scene;
  template <class T>
  friend class Ref;
  const std::shared_ptr<const char>& Mark() const {
    if (!mark && !gone) mark = std::make_shared<const char>();
    return mark;
  }

  void MarkGone() {
    gone = true;
    mark.reset();
  }

  mutable std::shared_ptr<const char> mark;  // made for the first reference
  bool gone = false;
};

// A reference that reads as empty once the thing is destroyed, and throws on access then. `T` is a class of
// the scene or an interface that its components implement.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* thing) : thing(thing) {
    if (thing) mark = AsSceneThing(thing).Mark();
  }
  template <class U>
    requires std::convertible_to<U*, T*>
  Ref(const Ref<U>& other) : thing(other.thing), mark(other.mark) {}

  T* Get() const { return mark.expired() ? nullptr : thing; }
  explicit operator bool() const { return !mark.expired(); }
  bool WasSet() const { return thing; }  // stays true when the thing is gone
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!mark.expired()) return *thing;
    if (thing) throw DestroyedObjectError("The object has been destroyed.");
    throw InvalidOperationError("There is no object.");
  }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }
  bool operator==(std::nullptr_t) const { return mark.expired(); }

 private:
  template <class U>
  friend class Ref;
  static const SceneThing& AsSceneThing(const T* thing) {
    if constexpr (std::derived_from<T, SceneThing>)
      return *thing;
    else
      return dynamic_cast<const SceneThing&>(*thing);
  }

  T* thing = nullptr;
  std::weak_ptr<const char> mark;
};
