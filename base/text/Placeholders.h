#pragma once

#include <string>
#include <string_view>

#include "base/collections/Dictionary.h"

// Replaces "%{name}" and "{{name}}" in a text by the values of these names. A name without a value shows as "<name>".
std::string FillPlaceholders(std::string_view text, const Dictionary<std::string, std::string>& values);
