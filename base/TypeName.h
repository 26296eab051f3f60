#pragma once

#include <string>
#include <typeinfo>

// The names of a type as the source writes them. For log lines and error texts only: what is stored or sent has a
// name that somebody has written down.
std::string TypeName(const std::type_info& type);
std::string ShortTypeName(const std::type_info& type);  // without namespaces
