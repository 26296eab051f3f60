#pragma once

#include <string>

#include "base/collections/Dictionary.h"

namespace Backend::Pictures {

// Of every country that a player or a card can come from, by its three letters. They are simplified for the size at
// which they are shown.
Dictionary<std::string, std::string> DrawFlags();

}  // namespace Backend::Pictures
