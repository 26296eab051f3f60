/*
 * Keeps one program-wide table from names to component classes, and builds a class's sample and
 * field list on first request. `Describe` sets both, so a set `sample` implies `fields`.
 */
#include "engine/scene/Class.h"

#include <map>

#include "base/Errors.h"
#include "engine/templates/FieldKind.h"

namespace {

std::map<std::string, const Class*, std::less<>>& ByName() {
  static std::map<std::string, const Class*, std::less<>> names;
  return names;
}

}  // namespace

Class::Class(const std::type_info& type, Maker make, std::uint16_t callbacks)
    : type(type), make(make), callbacks(callbacks) {}

Class::~Class() = default;

void Class::Register(const Class& type, std::string_view name) {
  const auto [entry, added] = ByName().emplace(name, &type);
  if (!added && entry->second != &type)
    throw InvalidOperationError("Two classes are named " + std::string(name) + ".");
  // The view points into the map's own key, which stays put because map nodes don't move and
  // nothing here erases them.
  type.name = entry->first;
}

const Class* Class::Find(std::string_view name) {
  const auto found = ByName().find(name);
  return found == ByName().end() ? nullptr : found->second;
}

const Component& Class::Sample() const {
  if (!sample) Describe();
  return *sample;
}

const FieldList& Class::Fields() const {
  if (!sample) Describe();
  return *fields;
}

void Class::Describe() const {
  fields = std::make_unique<FieldList>();
  sample = fields->Describe(make);
}
