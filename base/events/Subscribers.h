#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/signals/Listener.h"
#include "base/signals/Listeners.h"

namespace Qel::Events {

// The listeners of one signal or topic, in the order in which they were added, no two the same. Whoever calls
// them walks over a `Snapshot`, which later changes leave alone.
template <class... Values>
class Subscribers {
 public:
  using Listener = Signals::Listener<Values...>;

  // Adds the listener unless the list has it already. Given a lifetime, the listener leaves the list when the lifetime
  // ends.
  void Add(Listener listener) {
    if (!Has(listener)) Own().push_back({std::move(listener), ++last, nullptr});
  }
  void Add(Listener listener, Lifetime& lifetime) {
    if (Has(listener) || lifetime.Ended()) return;
    listener.EndsWith(lifetime.Watched());
    auto number = lifetime.OnEnd(
        [this, id = last + 1] { std::erase_if(Own(), [&](auto& entry) { return entry.id == id; }); });
    Own().push_back({std::move(listener), ++last, std::make_shared<Hook>(lifetime, number)});
  }
  void Remove(const Listener& listener) {
    if (Has(listener)) std::erase_if(Own(), [&](auto& entry) { return entry.listener == listener; });
  }
  bool Has(const Listener& listener) const {
    return std::any_of(entries->begin(), entries->end(),
                       [&](auto& entry) { return entry.listener == listener; });
  }
  int Count() const { return static_cast<int>(entries->size()); }

 private:
  // Takes the listener's callback out of its lifetime as soon as nobody holds the listener any more.
  struct Hook {
    Hook(Lifetime& lifetime, std::uint64_t number)
        : lifetime(lifetime), watch(lifetime.Watched()), number(number) {}
    ~Hook() {
      if (watch.Alive()) lifetime.Forget(number);
    }
    Lifetime& lifetime;
    Lifetime::Watch watch;
    std::uint64_t number;
  };
  struct Entry {
    Listener listener;
    std::uint64_t id;
    std::shared_ptr<Hook> hook;
  };
  using Entries = std::vector<Entry>;

 public:
  std::shared_ptr<const Entries> Snapshot() const { return entries; }
  // `Take` empties the list and returns its entries. `GiveBack` puts those from position `from` on back, in front of
  // newer ones.
  Entries Take() { return std::exchange(Own(), {}); }
  void GiveBack(const Entries& taken, std::size_t from) {
    Entries added = Take();
    Own().assign(taken.begin() + from, taken.end());
    for (Entry& entry : added)
      if (!Has(entry.listener)) Own().push_back(entry);
  }

 private:
  Entries& Own() {  // copies the list first if somebody is walking over it
    if (entries.use_count() > 1) entries = std::make_shared<Entries>(*entries);
    return *entries;
  }

  std::shared_ptr<Entries> entries = std::make_shared<Entries>();
  std::uint64_t last = 0;
};

// A listener that joins its list and leaves it with a `Listeners` group. It doesn't keep the list alive.
template <class... Values>
class SubscriberItem final : public Signals::IListenerItem {
 public:
  SubscriberItem(std::weak_ptr<Subscribers<Values...>> list, Signals::Listener<Values...> listener,
                 Lifetime::Watch watch)
      : list(std::move(list)), listener(std::move(listener)) {
    this->listener.EndsWith(std::move(watch));
  }
  void Activate() override {
    if (auto alive = list.lock()) alive->Add(listener);
  }
  void Deactivate() override {
    if (auto alive = list.lock()) alive->Remove(listener);
  }

 private:
  std::weak_ptr<Subscribers<Values...>> list;
  Signals::Listener<Values...> listener;
};

}  // namespace Qel::Events
