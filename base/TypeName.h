#pragma once

#include <string>
#include <typeindex>

// The names of a type as the source writes them. For log lines and error texts only: what is stored or sent has a
// name that somebody has written down.
std::string TypeName(std::type_index type);
std::string ShortTypeName(std::type_index type);  // without namespaces
