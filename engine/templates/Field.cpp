/*
 * Records which fields a component class has and where they lie in an object, and finds them by
 * name.
 */
#include "engine/templates/Field.h"

#include <algorithm>
#include <string>

#include "base/Errors.h"

void ThrowEmptyField(const char* name) { throw InvalidOperationError(std::string(name) + " is empty."); }

void FieldOwner::Begin() {
  // The first owner to begin stays; one that begins later, such as a record inside it, doesn't
  // replace it.
  if (!describing->owner) describing->owner = this;
}

void FieldList::Add(const FieldOwner* from, const void* field, const char* name, const FieldKind& kind,
                    bool required) {
  // Records have fields of their own; only the owner's belong to this list.
  if (from != owner) return;
  // Distance in bytes from the owner, not an address, so it holds for other objects of the class.
  const auto offset = static_cast<const char*>(field) - reinterpret_cast<const char*>(owner);
  infos.push_back({name, static_cast<std::uint32_t>(offset), &kind, required});
}

const FieldList::Info* FieldList::Find(std::string_view name) const {
  const auto found =
      std::find_if(infos.begin(), infos.end(), [name](const Info& info) { return info.name == name; });
  return found == infos.end() ? nullptr : &*found;
}
