/*
 * Loads a value once for each key and keeps it. Requests that come while a key is loading are
 * queued and share the one result.
 */
#pragma once

#include <functional>

#include "base/Lifetime.h"
#include "base/collections/Dictionary.h"

namespace Qel::Async {

// Values that are loaded once for each key.
template <class K, class V>
class Cache {
 public:
  using Callback = std::function<void(const V&)>;
  using Loader = std::function<void(const K& key, Callback done)>;
  explicit Cache(Loader loader) : loader(std::move(loader)) {}

  void Get(const K& key, Callback callback) {
    // The callback gets a copy, so it may clear the cache while it still reads the value.
    if (storage.ContainsKey(key)) return callback(V(storage.Get(key)));
    // Has to be asked before the next line, which creates the entry.
    const bool isFirst = !queued.ContainsKey(key);
    queued[key].Add(std::move(callback));
    if (!isFirst) return;
    loader(key, [this, key, watch = lifetime.Watched()](const V& value) {
      // The loader may answer after the cache is gone.
      if (!watch.Alive()) return;
      storage[key] = value;
      // Taken out before the calls, so that a callback may use Get again for the same key.
      const List<Callback> waiting = std::move(queued[key]);
      queued.Remove(key);
      for (const Callback& call : waiting) call(value);
    });
  }
  template <class Action>
  void ForEach(Action&& action) const {
    for (auto& [key, value] : storage) action(value);
  }
  void Clear() { storage.Clear(); }
  bool IsPending() const { return queued.Count() > 0; }

 private:
  Loader loader;
  Dictionary<K, V> storage;
  Dictionary<K, List<Callback>> queued;
  Lifetime lifetime;
};

}  // namespace Qel::Async
