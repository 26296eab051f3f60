#pragma once

#include <algorithm>
#include <initializer_list>
#include <vector>

namespace Qel::Collections {

// Last in, first out. Asked for an item while empty, it answers the default (null, 0).
template <class T>
class Stack {
 public:
  Stack() = default;
  Stack(std::initializer_list<T> items) : items(items) {
    std::reverse(this->items.begin(), this->items.end());
  }
  // The first item is the top.
  template <class Items>
  explicit Stack(const Items& items) : items(std::begin(items), std::end(items)) {
    std::reverse(this->items.begin(), this->items.end());
  }

  int Count() const { return static_cast<int>(items.size()); }
  bool IsEmpty() const { return items.empty(); }
  bool Contains(const T& item) const { return std::find(begin(), end(), item) != end(); }
  T Peek() const { return IsEmpty() ? T() : items.back(); }

  void Add(T item) { items.push_back(std::move(item)); }
  T Pop() {
    if (IsEmpty()) return T();
    T item = std::move(items.back());
    items.pop_back();
    return item;
  }
  bool Remove(const T& item) {  // the equal item nearest to the top
    auto found = std::find(items.rbegin(), items.rend(), item);
    if (found == items.rend()) return false;
    items.erase(std::next(found).base());
    return true;
  }
  void Clear() { items.clear(); }

  auto begin() const { return items.rbegin(); }  // from the top to the bottom
  auto end() const { return items.rend(); }

 private:
  std::vector<T> items;
};

}  // namespace Qel::Collections

using Qel::Collections::Stack;
