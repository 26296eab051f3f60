#pragma once

#include <string>

#include "base/Value.h"

// A map from text keys to one whole number, float or text each that outlasts the program: the preferences and the
// protected credentials. It saves itself.
class KeyValueStore {
 public:
  virtual ~KeyValueStore() = default;

  bool Has(const std::string& key) const { return entries.ContainsKey(key); }
  void Delete(const std::string& key);

  // 0 or empty when the key is absent or holds another kind.
  int GetInt(const std::string& key) const { return Get<int>(key); }
  float GetFloat(const std::string& key) const { return static_cast<float>(Get<double>(key)); }
  std::string GetString(const std::string& key) const { return Get<std::string>(key); }

  void SetInt(const std::string& key, int value) { Set(key, value); }
  void SetFloat(const std::string& key, float value) { Set(key, static_cast<double>(value)); }
  void SetString(const std::string& key, const std::string& value) { Set(key, value); }

 protected:
  // All entries as one text, which the subclass stores. `FromText` adds entries, and replaces those with the same keys;
  // a text that can't be read changes nothing, and gives false.
  std::string ToText() const;
  bool FromText(const std::string& text);
  virtual void Changed() = 0;

 private:
  template <class T>
  T Get(const std::string& key) const {
    const Value* value = entries.Find(key);
    if (!value) return T();
    auto found = value->If<T>();
    return found ? *found : T();
  }
  void Set(const std::string& key, Value value);

  ValueDictionary entries;
};
