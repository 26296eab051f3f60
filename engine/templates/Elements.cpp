/*
 * Keeps one registry of the elements and settings that template files can name. Registration fills
 * it, and lookups by name then return pointers into it, so entries are added but not removed here.
 */
#include "engine/templates/Elements.h"

#include <deque>
#include <map>

#include "base/Errors.h"

namespace {

struct Registry {
  std::map<std::string, Elements::Element, std::less<>> elements;
  // A deque, because settingsByName holds views of the names and pointers to the entries, which
  // have to survive later additions.
  std::deque<Elements::SettingInfo> settings;
  std::multimap<std::string_view, const Elements::SettingInfo*> settingsByName;
};

Registry& Known() {
  static Registry registry;
  return registry;
}

}  // namespace

Elements::Element& Elements::Element::Default(std::string attribute, std::string value) {
  defaults.emplace_back(std::move(attribute), std::move(value));
  return *this;
}

Elements::Element& Elements::Add(std::string_view name, std::initializer_list<const Class*> classes) {
  const auto [entry, added] = Known().elements.try_emplace(std::string(name));
  // A second registration under the same name throws and leaves the first as it was.
  if (!added) throw InvalidOperationError("Two elements are named " + std::string(name) + ".");
  entry->second.classes = classes;
  return entry->second;
}

const Elements::Element* Elements::Find(std::string_view name) {
  const auto found = Known().elements.find(name);
  return found == Known().elements.end() ? nullptr : &found->second;
}

void Elements::AddSetting(SettingInfo setting) {
  setting.order = static_cast<int>(Known().settings.size());
  const SettingInfo& kept = Known().settings.emplace_back(std::move(setting));
  Known().settingsByName.emplace(kept.name, &kept);
}

// If several settings have this name, the last one counts, because derived classes are registered after their base.
const Elements::SettingInfo* Elements::FindSetting(std::string_view name, const Component& sample) {
  const SettingInfo* found = nullptr;
  // Entries with equal keys keep the order of their insertion, so the last match is the one
  // registered last. Settings whose class the sample doesn't have are passed over.
  const auto [begin, end] = Known().settingsByName.equal_range(name);
  for (auto entry = begin; entry != end; ++entry) {
    if (entry->second->owner(sample)) found = entry->second;
  }
  return found;
}
