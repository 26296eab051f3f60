/*
 * Keeps shared pointers in a `List` and passes each change from outside through a virtual method,
 * so that a subclass can add its own step to it. Reads go straight to the list and aren't virtual.
 * The list is handed out as const, which protects its order and length but not the models that it
 * points to.
 */
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "base/TypeName.h"
#include "base/Value.h"

namespace Qel::Models {

// An ordered list of models. Reading beyond its ends gives none, and writing there does nothing.
template <class T>
class Collection : public Storable {
 public:
  using Item = std::shared_ptr<T>;

  Collection() = default;
  explicit Collection(List<Item> items) : items(std::move(items)) {}
  // Deleting these also leaves the class without a move, so a collection stays one object that
  // others refer to.
  Collection(const Collection&) = delete;
  Collection& operator=(const Collection&) = delete;

  int Count() const { return items.Count(); }
  bool IsEmpty() const { return items.IsEmpty(); }
  // With three items, -1 and 3 both give null. A stored null item looks the same to the caller.
  Item operator[](int index) const { return index < 0 || index >= Count() ? nullptr : items[index]; }
  Item First() const { return items.First(); }
  Item Last() const { return items.Last(); }
  bool Contains(const Item& item) const { return items.Contains(item); }
  int IndexOf(const Item& item) const { return items.IndexOf(item); }

  // Replaces and never appends: an index equal to `Count()` is already out of range.
  virtual void Set(int index, Item item) {
    if (index >= 0 && index < Count()) items[index] = std::move(item);
  }
  virtual void Add(Item item) { items.Add(std::move(item)); }
  virtual void AddRange(const List<Item>& more) { items.AddRange(more); }
  virtual void Insert(int index, Item item) { items.Insert(index, std::move(item)); }
  virtual void Reset(List<Item> other) { items = std::move(other); }
  virtual void Clear() { items.Clear(); }
  virtual bool Remove(const Item& item) { return items.Remove(item); }

  // These work as they do on a `List`.
  template <class Action>
  void ForEach(Action&& action) const {
    items.ForEach(action);
  }
  template <class Predicate>
  Item Find(Predicate&& predicate) const {
    return items.Find(predicate);
  }
  template <class Predicate>
  List<Item> FindAll(Predicate&& predicate) const {
    return items.FindAll(predicate);
  }
  template <class Converter>
  auto ConvertAll(Converter&& converter) const {
    return items.ConvertAll(converter);
  }
  List<Item> Splice(int lower, int count) const { return items.Splice(lower, count); }
  // This is the live list, not a snapshot: later changes show through it, and it must not outlive
  // the collection.
  const List<Item>& Items() const { return items; }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

  std::string ToString() const override {
    // `typeid` sees the class of the actual object, so a subclass prints its own name.
    return "<" + ShortTypeName(typeid(*this)) + " " + items.Join(", ") + ">";
  }

 protected:
  List<Item> items;
};

}  // namespace Qel::Models
