/*
 * Keeps the entries in memory and turns them into JSON and back, telling the subclass of changes
 * through `Changed`.
 */
#include "engine/device/KeyValueStore.h"

#include "base/Json.h"
#include "base/Log.h"

void KeyValueStore::Delete(const std::string& key) {
  if (entries.Remove(key)) Changed();
}

void KeyValueStore::Set(const std::string& key, Value value) {
  Value& entry = entries[key];
  if (entry == value) return;
  entry = std::move(value);
  Changed();
}

std::string KeyValueStore::ToText() const { return Json::Write(entries); }

bool KeyValueStore::FromText(const std::string& text) try {
  // Parsing is complete before the first entry changes. Loading doesn't call `Changed`, so it
  // marks nothing as unsaved.
  const Value read = Json::Parse(text);
  for (const auto& [key, value] : read.As<ValueDictionary>()) entries[key] = value;
  return true;
} catch (const std::exception&) {
  // The text of the error may contain a secret.
  Log::Warning("Stored values can't be read.");
  return false;
}
