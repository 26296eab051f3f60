/*
 * Finds names by walking the entries from the front and ignoring letter case. Both ways of writing
 * go through the same find-or-add step, so a name never gets a second entry, and it keeps its
 * place and first spelling when its values change.
 */
#include "base/collections/NameValueCollection.h"

#include "base/text/Case.h"

namespace Qel::Collections {

const NameValueCollection::Entry* NameValueCollection::Find(std::string_view name) const {
  for (const Entry& entry : entries)
    if (EqualIgnoringCase(entry.name, name)) return &entry;
  return nullptr;
}

// The reference points into the list's own storage, so use it before the next addition or removal.
NameValueCollection::Entry& NameValueCollection::FindOrAdd(std::string_view name) {
  if (const Entry* found = Find(name)) return const_cast<Entry&>(*found);
  entries.Add({std::string(name), {}});
  return entries.back();
}

void NameValueCollection::Add(std::string_view name, std::string value) {
  FindOrAdd(name).values.Add(std::move(value));
}

void NameValueCollection::Set(std::string_view name, std::string value) {
  FindOrAdd(name).values = {std::move(value)};
}

void NameValueCollection::Remove(std::string_view name) {
  // The distance from the first entry is the position.
  if (const Entry* found = Find(name)) entries.RemoveAt(static_cast<int>(found - entries.data()));
}

std::string NameValueCollection::Get(std::string_view name) const { return Values(name).Join(","); }

List<std::string> NameValueCollection::Values(std::string_view name) const {
  const Entry* found = Find(name);
  return found ? found->values : List<std::string>();
}

}  // namespace Qel::Collections
