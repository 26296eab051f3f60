#pragma once

#include <string>
#include <string_view>

#include "base/collections/List.h"

namespace Qel::Collections {

// Names with one or more texts each, in the order in which the names were added. Names that differ only in
// letter case are the same.
class NameValueCollection {
 public:
  struct Entry {
    std::string name;
    List<std::string> values;
  };

  void Add(std::string_view name, std::string value);  // beside the name's earlier values
  void Set(std::string_view name, std::string value);  // instead of its earlier values
  void Remove(std::string_view name);

  bool Has(std::string_view name) const { return Find(name) != nullptr; }
  std::string Get(std::string_view name) const;  // the values joined by ","; empty when absent
  List<std::string> Values(std::string_view name) const;
  int Count() const { return entries.Count(); }
  bool IsEmpty() const { return entries.IsEmpty(); }

  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }

 private:
  const Entry* Find(std::string_view name) const;
  Entry& FindOrAdd(std::string_view name);
  List<Entry> entries;
};

}  // namespace Qel::Collections

using Qel::Collections::NameValueCollection;
