#include "engine/inject/Injected.h"

#include <cxxabi.h>

#include <cstdlib>
#include <unordered_set>

#include "engine/inject/Injector.h"

std::string ReadableName(const std::type_info& type) {
  std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
  return name ? name.get() : type.name();
}

BindingName::BindingName(std::string_view text) : kind(&typeid(std::string)) {
  static std::unordered_set<std::string> texts;
  value = reinterpret_cast<std::intptr_t>(&*texts.emplace(text).first);
}

std::size_t BindingName::Hash() const {
  return std::hash<const void*>()(kind) * 31 + std::hash<std::intptr_t>()(value);
}

std::string BindingName::Text() const {
  if (!kind) return "";
  if (*kind == typeid(std::string)) return *reinterpret_cast<const std::string*>(value);
  return ReadableName(*kind) + " " + std::to_string(value);
}

Injectable::~Injectable() {
  if (injector) injector->Remove(*this);
}

InjectedField::InjectedField(Injectable& owner, BindingName name, const Type& type) : type(type), name(name) {
  (owner.last ? owner.last->next : owner.first) = this;
  owner.last = this;
}

void InjectedField::ThrowEmpty() const {
  std::string what = ReadableName(type.info);
  if (ended || inScene) throw DestroyedObjectError("The injected " + what + " is gone.");
  throw InvalidOperationError("The injected " + what + " was read before the context filled it.");
}
