#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <memory>
#include <type_traits>

#include "base/collections/List.h"
#include "engine/scene/Ref.h"

namespace Qel::Pooling {

// What a pool tells its objects.
class IPoolable {
 public:
  virtual ~IPoolable() = default;
  virtual void Acquire() = 0;  // the object has been taken
  virtual void Release() = 0;  // the object has been given back
};

// Keeps expensive objects until they are needed again, and makes a new one when none is ready.
template <class T>
class Pool {
 public:
  using Handle = std::conditional_t<std::derived_from<T, SceneThing>, Ref<T>, std::shared_ptr<T>>;
  using Generate = std::function<Handle()>;
  using Clean = std::function<void(Handle)>;

  Pool(Generate generate, Clean clean, int minPoolSize)
      : MinPoolSize(minPoolSize), generate(std::move(generate)), clean(std::move(clean)) {}

  int MinPoolSize;  // shrinking stops here

  const List<Handle>& AcquiredObjects() const { return acquired; }
  const List<Handle>& ReleasedObjects() const { return released; }  // the last one given back first
  int CurrentPoolSize() const { return acquired.Count() + released.Count(); }
  bool IsAcquired(const Handle& object) const { return acquired.Contains(object); }

  Handle Acquire() {
    Handle object = released.IsEmpty() ? generate() : released.First();
    if (!released.IsEmpty()) released.RemoveAt(0);
    acquired.Add(object);
    object->Acquire();
    return object;
  }
  void Release(Handle object) {  // ignores objects that were not acquired here
    if (!IsAcquired(object)) return;
    if (!object) {  // it has been destroyed meanwhile
      acquired.Remove(object);
      return;
    }
    object->Release();
    acquired.Remove(object);
    released.Insert(0, object);
  }
  void ShrinkToMinimum() {
    for (int left = std::min(released.Count(), CurrentPoolSize() - MinPoolSize); left > 0; --left) {
      clean(released.First());
      released.RemoveAt(0);
    }
  }

 protected:
  Generate generate;
  Clean clean;
  List<Handle> acquired, released;
};

}  // namespace Qel::Pooling
