#pragma once

#include <string>
#include <string_view>

namespace Backend::Pictures {

// The wrapper of a pack of that type as SVG, in the shape of a card.
std::string DrawPack(std::string_view type);

}  // namespace Backend::Pictures
