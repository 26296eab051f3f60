#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <utility>

#include "base/Errors.h"

// What the scene owns. Everybody else refers to it with a `Ref`.
class SceneThing {
 public:
  SceneThing() = default;
  virtual ~SceneThing() = default;
  SceneThing(const SceneThing&) = delete;
  SceneThing& operator=(const SceneThing&) = delete;

  bool IsGone() const { return !mark; }  // true from the end of its `destroy` callbacks on

 protected:
  void MarkGone() { mark.reset(); }

 private:
  template <class T>
  friend class Ref;
  std::shared_ptr<const char> mark = std::make_shared<const char>();
};

// A reference that reads as empty once the thing is destroyed, and throws on access then.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* thing) : thing(thing), mark(thing ? static_cast<const SceneThing*>(thing)->mark : nullptr) {}
  template <std::derived_from<T> U>
  Ref(const Ref<U>& other) : thing(other.thing), mark(other.mark) {}

  T* Get() const { return mark.expired() ? nullptr : thing; }
  explicit operator bool() const { return !mark.expired(); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (mark.expired()) throw DestroyedObjectError(thing ? "The object has been destroyed." : "There is no object.");
    return *thing;
  }
  bool operator==(const Ref& other) const { return Get() == other.Get(); }
  bool operator==(const T* other) const { return Get() == other; }

 private:
  template <class U>
  friend class Ref;
  T* thing = nullptr;
  std::weak_ptr<const char> mark;
};
