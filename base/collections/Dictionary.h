#pragma once

#include <algorithm>
#include <bit>
#include <initializer_list>
#include <iterator>
#include <stdexcept>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "base/Errors.h"
#include "base/collections/Key.h"
#include "base/collections/List.h"

namespace Qel::Collections {

// What a dictionary holds under one key: `auto& [key, value] = entry`.
template <class K, class V>
class DictionaryEntry {
 public:
  DictionaryEntry(K key, V value) : value(std::move(value)), key(std::move(key)) {
    hash = KeyLookup<K>::Hash(this->key);
  }
  const K& Key() const { return key; }
  V value;

  template <std::size_t I, class Self>
  static auto& Get(Self& self) {
    if constexpr (I == 0)
      return std::as_const(self.key);
    else
      return self.value;
  }

 private:
  template <class, class>
  friend class Dictionary;
  DictionaryEntry(K key, std::uint32_t hash, V value)
      : value(std::move(value)), hash(hash), key(std::move(key)) {}
  std::uint32_t hash;
  K key;
};

template <std::size_t I, class K, class V>
auto& get(DictionaryEntry<K, V>& entry) {
  return DictionaryEntry<K, V>::template Get<I>(entry);
}
template <std::size_t I, class K, class V>
auto& get(const DictionaryEntry<K, V>& entry) {
  return DictionaryEntry<K, V>::template Get<I>(entry);
}

// The map of payloads, and of whoever needs its order or defaults; `std::map` serves all others. It keeps the order in
// which keys were added, and tells three cases apart: absent, present with a null value, present and empty.
//
//   Dictionary<std::string, Value> payload{{"uid", uid}, {"cards", cards}};
//   payload["slot"] = 3;                            // adds or replaces
//   if (payload.Has("error")) …                     // there, and not null
//   payload.Get("error")                            // the default (null, 0, false) when absent; never fails
//   for (auto& [key, value] : payload) …            // in order; remove nothing meanwhile
//
// An entry stays where it is until one is removed, so `payload["b"] = payload["a"]` is safe.
template <class K, class V>
class Dictionary {
  using Lookup = KeyLookup<K>;
  using Form = typename Lookup::Form;
  template <class Owner>
  class Iterator;

 public:
  using Entry = DictionaryEntry<K, V>;

  Dictionary() = default;
  Dictionary(std::initializer_list<Entry> initial) {
    Reserve(static_cast<int>(initial.size()));
    for (const Entry& entry : initial) {
      if (V* earlier = Find(entry.key)) {
        *earlier = entry.value;
      } else {
        Append(entry);
      }
    }
  }

  int Count() const;
  bool IsEmpty() const { return Count() == 0; }
  void Reserve(int count);

  const V& Get(Form key) const {
    static const V none{};
    const V* found = Find(key);
    return found ? *found : none;
  }
  bool Has(Form key) const {
    const V* found = Find(key);
    return found && !IsNull(*found);
  }
  bool ContainsKey(Form key) const { return Position(key) >= 0; }
  const V* Find(Form key) const {  // none when absent
    const int position = Position(key);
    return position < 0 ? nullptr : &EntryAt(position).value;
  }
  V* Find(Form key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
  const V& At(Form key) const {
    if (const V* found = Find(key)) return *found;
    throw std::out_of_range("The key is missing: " + KeyText(key));
  }
  const V& operator[](Form key) const { return At(key); }

  V& operator[](Form key) {
    if (V* found = Find(key)) return *found;
    return Append(Entry(K(Lookup::Plain(key)), Lookup::Hash(key), V{}));
  }
  void Add(Form key, V value) {
    if (ContainsKey(key)) throw std::invalid_argument("The key is there already: " + KeyText(key));
    Append(Entry(K(Lookup::Plain(key)), Lookup::Hash(key), std::move(value)));
  }
  bool Remove(Form key);
  void Clear() { *this = {}; }

  // Calls action(key, value) for each entry in order. The action must not add or remove entries.
  template <class Action>
  void ForEach(Action&& action) const {
    const int count = Count();
    for (const Entry& entry : *this) {
      action(entry.key, entry.value);
      if (Count() != count) throw InvalidOperationError("The dictionary was changed during a walk.");
    }
  }
  template <class Predicate>
  Dictionary FindAll(Predicate&& predicate) const {
    Dictionary found;
    ForEach([&](const K& key, const V& value) {
      if (predicate(key, value)) found[key] = value;
    });
    return found;
  }
  List<K> Keys() const;
  List<V> Values() const;

  auto begin() { return Iterator<Dictionary>{this, 0}; }
  auto end() { return Iterator<Dictionary>{this, Count()}; }
  auto begin() const { return Iterator<const Dictionary>{this, 0}; }
  auto end() const { return Iterator<const Dictionary>{this, Count()}; }

  // Equal when they hold equal values under the same keys, in whatever order.
  bool operator==(const Dictionary& other) const;

 private:
  static std::string KeyText(Form key) {
    if constexpr (requires { ToText(Lookup::Plain(key)); }) return ToText(Lookup::Plain(key));
    return "?";
  }
  const Entry& EntryAt(int position) const;
  int Position(Form key) const;
  V& Append(Entry entry);
  void BuildTable();
  void Enter(int position);

  // No block ever grows beyond what it has reserved, so its entries stay where they are.
  using Block = std::vector<Entry>;
  Block first;
  std::vector<Block> more;

  // Few entries are found fastest by walking over their hashes. More get a table: a slot holds a position + 1, and
  // an entry sits in the first free slot from its hash on.
  static constexpr int MostWithoutTable = 16;
  std::vector<std::uint32_t> slots;
};

template <class K, class V>
template <class Owner>
class Dictionary<K, V>::Iterator {
 public:
  using iterator_category = std::forward_iterator_tag;
  using difference_type = std::ptrdiff_t;
  using value_type = Entry;
  using reference = std::conditional_t<std::is_const_v<Owner>, const Entry&, Entry&>;
  using pointer = std::remove_reference_t<reference>*;

  Iterator() = default;
  Iterator(Owner* owner, int position) : owner(owner), position(position) {}
  reference operator*() const { return const_cast<reference>(owner->EntryAt(position)); }
  pointer operator->() const { return &**this; }
  Iterator& operator++() {
    ++position;
    return *this;
  }
  Iterator operator++(int) { return {owner, position++}; }
  bool operator==(const Iterator&) const = default;

 private:
  Owner* owner = nullptr;
  int position = 0;
};

template <class K, class V>
int Dictionary<K, V>::Count() const {
  std::size_t count = first.size();
  for (const Block& block : more) count += block.size();
  return static_cast<int>(count);
}

template <class K, class V>
void Dictionary<K, V>::Reserve(int count) {
  const int missing = count - Count();
  if (missing <= 0) return;
  if (IsEmpty()) {
    first.reserve(static_cast<std::size_t>(count));
  } else {
    more.emplace_back().reserve(static_cast<std::size_t>(missing));
  }
}

template <class K, class V>
const DictionaryEntry<K, V>& Dictionary<K, V>::EntryAt(int position) const {
  auto index = static_cast<std::size_t>(position);
  if (index < first.size()) return first[index];
  index -= first.size();
  auto block = more.begin();
  for (; index >= block->size(); ++block) index -= block->size();
  return (*block)[index];
}

template <class K, class V>
int Dictionary<K, V>::Position(Form key) const {
  const std::uint32_t hash = Lookup::Hash(key);
  const int count = Count();
  auto matches = [&](int position) {
    const Entry& entry = EntryAt(position);
    return entry.hash == hash && entry.key == Lookup::Plain(key);
  };
  // Records of one kind hold a key at the same position, so the search begins where the key was found the last time.
  thread_local std::uint8_t latest[256];
  std::uint8_t& hint = latest[hash % 256];
  if (hint < count && matches(hint)) return hint;
  auto found = [&](int position) {
    if (position < 256) hint = static_cast<std::uint8_t>(position);
    return position;
  };

  if (slots.empty()) {
    for (int i = 0; i < count; ++i)
      if (matches(i)) return found(i);
    return -1;
  }
  const std::size_t mask = slots.size() - 1;
  for (std::size_t slot = hash & mask; slots[slot]; slot = (slot + 1) & mask)
    if (matches(static_cast<int>(slots[slot] - 1))) return found(static_cast<int>(slots[slot] - 1));
  return -1;
}

template <class K, class V>
V& Dictionary<K, V>::Append(Entry entry) {
  const int count = Count();
  Block* last = more.empty() ? &first : &more.back();
  if (last->size() == last->capacity()) {
    if (count > 0) last = &more.emplace_back();
    last->reserve(static_cast<std::size_t>(std::max(count, 8)));
  }
  last->push_back(std::move(entry));
  if (count >= MostWithoutTable && static_cast<std::size_t>(count) * 2 >= slots.size()) {
    BuildTable();
  } else if (!slots.empty()) {
    Enter(count);
  }
  return last->back().value;
}

template <class K, class V>
void Dictionary<K, V>::BuildTable() {
  const int count = Count();
  const Block& last = more.empty() ? first : more.back();
  const std::size_t expected = static_cast<std::size_t>(count) + last.capacity() - last.size();
  slots.assign(std::bit_ceil(2 * expected + 2), 0);
  for (int i = 0; i < count; ++i) Enter(i);
}

template <class K, class V>
void Dictionary<K, V>::Enter(int position) {
  const std::size_t mask = slots.size() - 1;
  std::size_t slot = EntryAt(position).hash & mask;
  while (slots[slot]) slot = (slot + 1) & mask;
  slots[slot] = static_cast<std::uint32_t>(position + 1);
}

template <class K, class V>
bool Dictionary<K, V>::Remove(Form key) {
  const int position = Position(key);
  if (position < 0) return false;
  const Entry& entry = EntryAt(position);
  auto holds = [&](const Block& block) {
    return &entry >= block.data() && &entry < block.data() + block.size();
  };
  Block& block = holds(first) ? first : *std::find_if(more.begin(), more.end(), holds);
  block.erase(block.begin() + (&entry - block.data()));
  slots.clear();
  if (Count() > MostWithoutTable) BuildTable();
  return true;
}

template <class K, class V>
List<K> Dictionary<K, V>::Keys() const {
  List<K> keys;
  keys.reserve(static_cast<std::size_t>(Count()));
  for (const Entry& entry : *this) keys.Add(entry.key);
  return keys;
}

template <class K, class V>
List<V> Dictionary<K, V>::Values() const {
  List<V> values;
  values.reserve(static_cast<std::size_t>(Count()));
  for (const Entry& entry : *this) values.Add(entry.value);
  return values;
}

template <class K, class V>
bool Dictionary<K, V>::operator==(const Dictionary& other) const {
  if (Count() != other.Count()) return false;
  for (const Entry& entry : *this) {
    const V* value = other.Find(entry.key);
    if (!value || !(*value == entry.value)) return false;
  }
  return true;
}

}  // namespace Qel::Collections

template <class K, class V>
struct std::tuple_size<Qel::Collections::DictionaryEntry<K, V>> : std::integral_constant<std::size_t, 2> {};
template <class K, class V>
struct std::tuple_element<0, Qel::Collections::DictionaryEntry<K, V>> {
  using type = const K;
};
template <class K, class V>
struct std::tuple_element<1, Qel::Collections::DictionaryEntry<K, V>> {
  using type = V;
};

using Qel::Collections::Dictionary;
