/*
 * Wraps a `std::deque`: items join at the back and leave at the front, and neither end moves the
 * other items. Walking the queue or searching it takes nothing out.
 */
#pragma once

#include <algorithm>
#include <deque>
#include <initializer_list>

namespace Qel::Collections {

// First in, first out. Asked for an item while empty, it answers the default (null, 0).
template <class T>
class Queue {
 public:
  Queue() = default;
  Queue(std::initializer_list<T> items) : items(items) {}
  template <class Items>
  explicit Queue(const Items& items) : items(std::begin(items), std::end(items)) {}

  int Count() const { return static_cast<int>(items.size()); }
  bool IsEmpty() const { return items.empty(); }
  bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
  T First() const { return IsEmpty() ? T() : items.front(); }
  T Last() const { return IsEmpty() ? T() : items.back(); }

  void Add(T item) { items.push_back(std::move(item)); }
  // Moves the item out before its place is destroyed. A stored default looks the same as an empty
  // queue, so ask `IsEmpty` first where that matters.
  T Dequeue() {
    if (IsEmpty()) return T();
    T item = std::move(items.front());
    items.pop_front();
    return item;
  }
  // Removes just the equal item nearest to the front: without 1, the queue 1, 2, 1 becomes 2, 1.
  bool Remove(const T& item) {
    auto found = std::find(items.begin(), items.end(), item);
    if (found == items.end()) return false;
    items.erase(found);
    return true;
  }
  void Clear() { items.clear(); }

  auto begin() const { return items.begin(); }  // from the front to the back
  auto end() const { return items.end(); }

 private:
  std::deque<T> items;
};

}  // namespace Qel::Collections

using Qel::Collections::Queue;
