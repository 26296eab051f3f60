#pragma once

#include <string>

#include "base/collections/Dictionary.h"

namespace Backend::Pictures {

// The flags of all countries that a player or a card can come from, by three-letter code. They are simplified, because
// they are shown small.
Dictionary<std::string, std::string> DrawFlags();

}  // namespace Backend::Pictures
