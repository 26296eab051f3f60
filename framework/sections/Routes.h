#pragma once

#include <memory>
#include <string>

#include "base/collections/Dictionary.h"
#include "base/collections/Stack.h"
#include "framework/sections/ISection.h"

namespace Qel::Sections {

// A name under which a section can be reached.
class RouteEntry {
 public:
  RouteEntry(std::string name, std::shared_ptr<ISection> section)
      : Name(std::move(name)), Section(std::move(section)) {}
  const std::string Name;
  const std::shared_ptr<ISection> Section;
  bool IsRoot = false;
  RouteEntry& AsRoot() {
    IsRoot = true;
    return *this;
  }
};

class RouteMap {
 public:
  RouteEntry& Add(const std::string& key, std::shared_ptr<ISection> section);  // throws when the key is taken
  bool Has(const std::string& key) const { return routes.ContainsKey(key); }
  std::shared_ptr<RouteEntry> Get(const std::string& key) const { return routes.At(key); }
  // The entry that `AsRoot` has marked, as found by the first call. Throws when there is none.
  const std::shared_ptr<RouteEntry>& Root();

 private:
  Dictionary<std::string, std::shared_ptr<RouteEntry>> routes;
  std::shared_ptr<RouteEntry> root;
};

struct RouteHistoryEntry {
  std::string Name;
  Value Data;  // the route was entered with it
};

// The visited routes. The top one is on screen.
class RouteHistory {
 public:
  using Entry = std::shared_ptr<const RouteHistoryEntry>;
  int Count() const { return entries.Count(); }
  Entry Peek() const { return entries.Peek(); }  // or none
  Entry Pop() { return entries.Pop(); }
  void Add(std::string key, Value data) {
    entries.Add(std::make_shared<const RouteHistoryEntry>(std::move(key), std::move(data)));
  }
  void ReplaceCurrent(std::string key, Value data) {
    if (Pop()) Add(std::move(key), std::move(data));
  }
  void Clear() { entries.Clear(); }

 private:
  Stack<Entry> entries;
};

}  // namespace Qel::Sections
