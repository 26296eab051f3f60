#pragma once

#include <initializer_list>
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

// The keyed map of the whole program. It keeps the order in which keys were added, and tells three cases
// apart: absent, present with a null value, present and empty.
//
//   Dictionary<std::string, Value> payload{{"uid", uid}, {"cards", cards}};
//   payload["slot"] = 3;                            // adds or replaces
//   if (payload.Has("error")) …                     // there, and not null
//   payload.Get("error")                            // the default (null, 0, false) when absent; never fails
//   for (auto& [key, value] : payload) …            // in order; add and remove nothing meanwhile
template <class K, class V>
class Dictionary {
  using Lookup = KeyLookup<K>;
  using Form = typename Lookup::Form;

 public:
  using Entry = DictionaryEntry<K, V>;

  Dictionary() = default;
  Dictionary(std::initializer_list<Entry> initial) {
    Reserve(static_cast<int>(initial.size()));
    for (const Entry& entry : initial) Put(entry.key, entry.hash, entry.value);
  }

  int Count() const { return static_cast<int>(entries.size()); }
  bool IsEmpty() const { return entries.empty(); }
  void Reserve(int count) { entries.reserve(static_cast<std::size_t>(count)); }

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
    int position = Position(key);
    return position < 0 ? nullptr : &entries[position].value;
  }
  V* Find(Form key) { return const_cast<V*>(std::as_const(*this).Find(key)); }
  const V& At(Form key) const {
    if (const V* found = Find(key)) return *found;
    throw std::out_of_range("The key is missing: " + KeyText(key));
  }
  const V& operator[](Form key) const { return At(key); }

  V& operator[](Form key) {
    if (V* found = Find(key)) return *found;
    return Append(K(Lookup::Plain(key)), Lookup::Hash(key), V{});
  }
  void Add(Form key, V value) {
    if (ContainsKey(key)) throw std::invalid_argument("The key is there already: " + KeyText(key));
    Append(K(Lookup::Plain(key)), Lookup::Hash(key), std::move(value));
  }
  bool Remove(Form key);
  void Clear() {
    entries.clear();
    slots.clear();
  }

  // Calls action(key, value) for each entry in order. The action must not add or remove entries.
  template <class Action>
  void ForEach(Action&& action) const {
    for (std::size_t i = 0, count = entries.size(); i < count; ++i) {
      action(entries[i].key, entries[i].value);
      if (entries.size() != count) throw InvalidOperationError("The dictionary was changed during a walk.");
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

  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

  // Equal when they hold equal values under the same keys, in whatever order.
  bool operator==(const Dictionary& other) const;

 private:
  // Few entries are found fastest by walking over their hashes. More get a table: a slot holds a position +
  // 1, and an entry sits in the first free slot from its hash on.
  static constexpr std::size_t MostWithoutTable = 16;

  static std::string KeyText(Form key) {
    if constexpr (requires { ToText(Lookup::Plain(key)); }) return ToText(Lookup::Plain(key));
    return "?";
  }
  int Position(Form key) const;
  V& Append(K key, std::uint32_t hash, V value);
  void Put(const K& key, std::uint32_t hash, const V& value);
  void BuildTable();
  void Enter(std::size_t position);

  std::vector<Entry> entries;
  std::vector<std::uint32_t> slots;
};

template <class K, class V>
int Dictionary<K, V>::Position(Form key) const {
  const std::uint32_t hash = Lookup::Hash(key);
  auto matches = [&](std::size_t position) {
    return entries[position].hash == hash && entries[position].key == Lookup::Plain(key);
  };
  // Records of one kind hold a key at the same place, so it is most likely where it was found the last time.
  thread_local std::uint8_t latest[256];
  std::uint8_t& hint = latest[hash % 256];
  if (hint < entries.size() && matches(hint)) return hint;
  auto found = [&](std::size_t position) {
    if (position < 256) hint = static_cast<std::uint8_t>(position);
    return static_cast<int>(position);
  };

  if (slots.empty()) {
    for (std::size_t i = 0; i < entries.size(); ++i)
      if (matches(i)) return found(i);
    return -1;
  }
  const std::size_t mask = slots.size() - 1;
  for (std::size_t slot = hash & mask; slots[slot]; slot = (slot + 1) & mask)
    if (matches(slots[slot] - 1)) return found(slots[slot] - 1);
  return -1;
}

template <class K, class V>
V& Dictionary<K, V>::Append(K key, std::uint32_t hash, V value) {
  entries.push_back(Entry(std::move(key), hash, std::move(value)));
  if (entries.size() * 2 > slots.size() && entries.size() > MostWithoutTable) {
    BuildTable();
  } else if (!slots.empty()) {
    Enter(entries.size() - 1);
  }
  return entries.back().value;
}

template <class K, class V>
void Dictionary<K, V>::Put(const K& key, std::uint32_t hash, const V& value) {
  if (V* found = Find(key)) {
    *found = value;
  } else {
    Append(key, hash, value);
  }
}

template <class K, class V>
void Dictionary<K, V>::BuildTable() {
  std::size_t size = 2 * MostWithoutTable;
  while (size < entries.capacity() * 2) size *= 2;
  slots.assign(size, 0);
  for (std::size_t i = 0; i < entries.size(); ++i) Enter(i);
}

template <class K, class V>
void Dictionary<K, V>::Enter(std::size_t position) {
  const std::size_t mask = slots.size() - 1;
  std::size_t slot = entries[position].hash & mask;
  while (slots[slot]) slot = (slot + 1) & mask;
  slots[slot] = static_cast<std::uint32_t>(position + 1);
}

template <class K, class V>
bool Dictionary<K, V>::Remove(Form key) {
  int position = Position(key);
  if (position < 0) return false;
  entries.erase(entries.begin() + position);
  slots.clear();
  if (entries.size() > MostWithoutTable) BuildTable();
  return true;
}

template <class K, class V>
List<K> Dictionary<K, V>::Keys() const {
  List<K> keys;
  keys.reserve(entries.size());
  for (const Entry& entry : entries) keys.Add(entry.key);
  return keys;
}

template <class K, class V>
List<V> Dictionary<K, V>::Values() const {
  List<V> values;
  values.reserve(entries.size());
  for (const Entry& entry : entries) values.Add(entry.value);
  return values;
}

template <class K, class V>
bool Dictionary<K, V>::operator==(const Dictionary& other) const {
  if (entries.size() != other.entries.size()) return false;
  for (const Entry& entry : entries) {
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
