#pragma once

#include <functional>
#include <optional>

#include "base/Promise.h"
#include "base/collections/Dictionary.h"

namespace Assets::Services {

class IClearableCache {
 public:
  virtual ~IClearableCache() = default;
  virtual void Clear() = 0;
  virtual bool IsPending() const = 0;  // something is being loaded
};

// Loads each thing once: requests during a load wait for the same result. A failed load is forgotten before its promise
// is rejected, so that a new request inside the error callback loads again.
template <class K, class V>
class PromisingCache : public IClearableCache {
 public:
  using Loader = std::function<Promise<V>(const K& key)>;
  explicit PromisingCache(Loader loader) : loader(std::move(loader)) {}

  Promise<V> Get(const K& key) {
    if (const auto* stored = storage.Find(key)) return *stored;
    if (const auto* waiting = queued.Find(key)) return *waiting;
    return Load(key);
  }

  void Clear() override { storage.Clear(); }  // running loads go on, and store what they bring
  void Remove(const K& key) { storage.Remove(key); }
  bool IsPending() const override { return !queued.IsEmpty(); }
  void ForEach(const std::function<void(const V&)>& action) const {
    for (const auto& entry : storage) action(entry.value.Result());
  }

 private:
  Promise<V> Load(const K& key) {
    std::optional<typename Promise<V>::Resolver> resolver;
    const Promise<V> promise([&](auto made) { resolver = made; });
    queued.Add(key, promise);
    loader(key).Then(
        lifetime,
        [this, key, resolver = *resolver](const V& value) {
          storage.Add(key, queued.At(key));
          queued.Remove(key);
          resolver.Resolve(value);
        },
        [this, key, resolver = *resolver](const std::exception&) {
          queued.Remove(key);
          resolver.Reject(std::current_exception());
        });
    return promise;
  }

  Loader loader;
  Dictionary<K, Promise<V>> storage, queued;
  Lifetime lifetime;
};

}  // namespace Assets::Services
