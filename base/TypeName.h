#pragma once

#include <string>
#include <typeindex>

// The names of a type as the source writes them. For log lines and error texts only. Never store or send them: they
// change with the source.
std::string TypeName(std::type_index type);
std::string ShortTypeName(std::type_index type);  // without namespaces
