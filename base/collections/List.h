#pragma once

#include <algorithm>
#include <concepts>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Random.h"
#include "base/text/ToText.h"

namespace Qel::Collections {

// The list of models, payloads and messages: a `std::vector` with checked reads and operations that answer "nothing"
// instead of failing. Any other list is a plain `std::vector`, as everywhere in `engine/` and `backend/`. Operations
// that return a list return a new one, which shares the items.
//
// `ForEach` and the selections read the count once and visit positions, so an action may append to the list
// that it walks; what it appends isn't visited.
template <class T>
class List : public std::vector<T> {
  using Base = std::vector<T>;

 public:
  using Base::Base;
  List() = default;
  List(Base items) : Base(std::move(items)) {}

  int Count() const { return static_cast<int>(this->size()); }
  bool IsEmpty() const { return this->empty(); }

  typename Base::reference operator[](int index) { return this->at(static_cast<std::size_t>(index)); }
  typename Base::const_reference operator[](int index) const {
    return this->at(static_cast<std::size_t>(index));
  }
  bool HasItemAt(int index) const { return index >= 0 && index < Count() && !IsNull<T>((*this)[index]); }
  T First() const { return this->empty() ? T() : this->front(); }
  T Last() const { return this->empty() ? T() : this->back(); }

  void Add(T item) { this->push_back(std::move(item)); }
  template <class Items>
  void AddRange(const Items& items) {
    Base added(std::begin(items), std::end(items));  // the items may be this list's own
    this->insert(this->end(), std::make_move_iterator(added.begin()), std::make_move_iterator(added.end()));
  }
  void Insert(int index, T item) {
    if (index < 0 || index > Count()) throw std::out_of_range("index");
    this->insert(this->begin() + index, std::move(item));
  }
  bool Remove(const T& item) {  // the first equal item
    auto found = std::find(this->begin(), this->end(), item);
    if (found == this->end()) return false;
    this->erase(found);
    return true;
  }
  void RemoveAt(int index) {
    if (index < 0 || index >= Count()) throw std::out_of_range("index");
    this->erase(this->begin() + index);
  }
  void Clear() { this->clear(); }

  int IndexOf(const T& item) const {
    auto found = std::find(this->begin(), this->end(), item);
    return found == this->end() ? -1 : static_cast<int>(found - this->begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }

  // Calls action(item) or action(item, position).
  template <class Action>
  void ForEach(Action&& action) const {
    for (int index = 0, count = Count(); index < count; ++index) {
      const T item = (*this)[index];  // a copy: the action may make the list move its items
      Call(action, item, index);
    }
  }
  template <class Predicate>
  T Find(Predicate&& predicate) const {
    for (int index = 0, count = Count(); index < count; ++index) {
      const T item = (*this)[index];
      if (Call(predicate, item, index)) return item;
    }
    return T();
  }
  template <class Predicate>
  List FindAll(Predicate&& predicate) const {
    List found;
    ForEach([&](const T& item, int index) {
      if (Call(predicate, item, index)) found.Add(item);
    });
    return found;
  }
  template <class Converter>
  auto ConvertAll(Converter&& converter) const {
    List<std::decay_t<std::invoke_result_t<Converter&, const T&>>> converted;
    converted.reserve(this->size());
    ForEach([&](const T& item) { converted.Add(converter(item)); });
    return converted;
  }
  List AsCompact() const {
    return FindAll([](const T& item) { return !IsNull(item); });
  }
  List Splice(int lower, int count) const {
    if (lower < 0) throw std::out_of_range("Lower cannot be less than zero");
    if (count < 0) throw std::out_of_range("Count cannot be less than zero");
    int from = std::min(lower, Count());
    return List(this->begin() + from, this->begin() + from + std::min(count, Count() - from));
  }

  // The items' texts. A null item counts as empty; without a separator it leaves no trace.
  std::string Join(std::string_view separator = {}) const {
    std::string text;
    ForEach([&](const T& item, int index) {
      if (index > 0) text += separator;
      if (!IsNull(item)) text += ToText(item);
    });
    return text;
  }

  template <class Less = std::less<>>
  void Sort(Less less = {}) {
    std::stable_sort(this->begin(), this->end(), less);
  }
  void Shuffle(Random& random = Random::Shared()) {
    for (int left = Count(); left > 1; --left) std::swap((*this)[random.Below(left)], (*this)[left - 1]);
  }

  friend List operator+(const List& one, const List& two) {
    List sum;
    sum.reserve(one.size() + two.size());
    sum.AddRange(one);
    sum.AddRange(two);
    return sum;
  }
  friend List operator-(List one, const List& two) {  // each item of `two` removes one equal item
    for (const T& item : two) one.Remove(item);
    return one;
  }

 private:
  template <class Action>
  static decltype(auto) Call(Action& action, const T& item, int index) {
    if constexpr (std::invocable<Action&, const T&, int>) {
      return action(item, index);
    } else {
      return action(item);
    }
  }
};

}  // namespace Qel::Collections

using Qel::Collections::List;
