/*
 * Gives binding names a value that can be compared, links fields to their owner in order of
 * construction, and takes a dying owner out of its injector.
 */
#include "engine/inject/Injected.h"

#include <unordered_set>

#include "base/TypeName.h"
#include "engine/inject/Injector.h"

BindingName::BindingName(std::string_view text) : kind(&typeid(std::string)) {
  // Equal texts share one entry, whose address stays the same as the set grows, so names can be
  // compared and hashed by address.
  static std::unordered_set<std::string> texts;
  value = reinterpret_cast<std::intptr_t>(&*texts.emplace(text).first);
}

std::size_t BindingName::Hash() const {
  return std::hash<const void*>()(kind) * 31 + std::hash<std::intptr_t>()(value);
}

std::string BindingName::Text() const {
  if (!kind) return "";
  if (*kind == typeid(std::string)) return *reinterpret_cast<const std::string*>(value);
  return TypeName(*kind) + " " + std::to_string(value);
}

Injectable::~Injectable() {
  if (injection.injector) injection.injector->Remove(*this);
}

InjectedField::InjectedField(Injectable& owner, BindingName name, const Type& type, bool kept)
    : type(type), name(name), kept(kept) {
  auto& fields = owner.injection;
  (fields.lastField ? fields.lastField->next : fields.firstField) = this;
  fields.lastField = this;
}

void InjectedField::ThrowEmpty() const {
  std::string what = TypeName(type.info);
  // Either the injector emptied the field, or the component it referred to has been destroyed.
  if (ended || inScene) throw DestroyedObjectError("The injected " + what + " is gone.");
  throw InvalidOperationError("The injected " + what + " was read before the context filled it.");
}
