#pragma once

#include "base/signals/Signal.h"
#include "framework/models/Collection.h"

namespace Qel::Models {

// A collection that signals, without details, after each change; listeners read all of it again.
//
//   listeners.Register(*lobbies, this, &LobbyList::Redraw);
template <class T>
class EventCollection : public Collection<T> {
  using Base = Collection<T>;

 public:
  using Base::Base;
  using typename Base::Item;

  void Set(int index, Item item) override {
    if (index < 0 || index >= this->Count()) return;
    Base::Set(index, std::move(item));
    NotifyChange();
  }
  void Add(Item item) override {
    Base::Add(std::move(item));
    NotifyChange();
  }
  void AddRange(const List<Item>& more) override {
    Base::AddRange(more);
    NotifyChange();
  }
  void Insert(int index, Item item) override {
    Base::Insert(index, std::move(item));
    NotifyChange();
  }
  void Reset(List<Item> other) override {
    Base::Reset(std::move(other));
    NotifyChange();
  }
  void Clear() override {
    Base::Clear();
    NotifyChange();
  }
  bool Remove(const Item& item) override {
    const bool removed = Base::Remove(item);
    if (removed) NotifyChange();
    return removed;
  }
  // Removes several items with one signal. Returns whether the collection contained all of them.
  bool BulkRemove(const List<Item>& some) {
    bool all = true;
    for (const Item& item : some) all = Base::Remove(item) && all;
    NotifyChange();
    return all;
  }
  void NotifyChange() { ChangeSignal.Dispatch(); }

  Signal<> ChangeSignal;
  template <class... Callback>
  auto ListenerItem(Lifetime::Watch watch, Callback&&... callback) {
    return ChangeSignal.ListenerItem(std::move(watch), std::forward<Callback>(callback)...);
  }
};

}  // namespace Qel::Models
