/*
 * Turns the mangled names of the C++ ABI into readable ones, with or without the leading
 * namespaces.
 */
#include "base/TypeName.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>

std::string TypeName(std::type_index type) {
  // The demangler allocates with `malloc`, so `free` has to release the name.
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
  return name ? name.get() : type.name();
}

std::string ShortTypeName(std::type_index type) {
  const std::string name = TypeName(type);
  // Searching only up to the first `<` keeps template arguments whole: `a::List<b::C>` becomes
  // `List<b::C>`.
  const std::size_t colons = name.rfind("::", name.find('<'));
  return colons == name.npos ? name : name.substr(colons + 2);
}
