/*
 * Keeps unique items in a list and finds them by linear search. Additions end in `TryAdd`, which
 * refuses an item that is already there; `Add` turns that refusal into an exception, and `AddAll`
 * and the constructors that take items build on `Add`. The set operators return a new set and
 * leave their operands as they were.
 */
#pragma once

#include <stdexcept>

#include "base/collections/List.h"

namespace Qel::Collections {

// Unique items in the order in which they were added. Made for tens of items: it compares them one by one.
template <class T>
class Set {
 public:
  using value_type = T;

  Set() = default;
  // A repeated item throws, because `AddAll` uses `Add`: {1, 2, 1} fails at the second 1.
  Set(std::initializer_list<T> items) { AddAll(items); }
  template <class Items>
  explicit Set(const Items& items) {
    AddAll(items);
  }

  int Count() const { return items.Count(); }
  bool IsEmpty() const { return items.IsEmpty(); }
  bool Contains(const T& item) const { return items.Contains(item); }
  const T& operator[](int index) const { return items[index]; }

  void Add(T item) {
    if (!TryAdd(std::move(item))) throw std::invalid_argument("Item already in set");
  }
  bool TryAdd(T item) {  // false when it is there already
    if (Contains(item)) return false;
    items.Add(std::move(item));
    return true;
  }
  bool Remove(const T& item) { return items.Remove(item); }
  template <class Items>
  void AddAll(const Items& more) {
    // When `Add` throws at a duplicate, the items before it stay in the set.
    for (const T& item : more) Add(item);
  }
  template <class Items>
  void RemoveAll(const Items& some) {
    for (const T& item : some) Remove(item);
  }
  void Clear() { items.Clear(); }

  template <class Action>
  void ForEach(Action&& action) const {
    items.ForEach(action);
  }
  template <class Predicate>
  T Find(Predicate&& predicate) const {
    return items.Find(predicate);
  }
  template <class Predicate>
  Set FindAll(Predicate&& predicate) const {
    return Set(items.FindAll(predicate));
  }
  Set IntersectWith(const Set& other) const {
    return FindAll([&](const T& item) { return other.Contains(item); });
  }
  friend Set operator+(Set one, const Set& two) {
    // `TryAdd` skips what both sides share: {1, 2} + {2, 3} gives {1, 2, 3}, with the left side's
    // order first.
    for (const T& item : two) one.TryAdd(item);
    return one;
  }
  friend Set operator-(const Set& one, const Set& two) {
    return one.FindAll([&](const T& item) { return !two.Contains(item); });
  }

  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

 private:
  List<T> items;
};

}  // namespace Qel::Collections

using Qel::Collections::Set;
