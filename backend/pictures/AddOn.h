#pragma once

#include <string>
#include <string_view>

namespace Backend::Pictures {

// What a card shows that is no player, by the card's type: flat shapes as SVG, in the size of the players' pictures.
std::string DrawAddOn(std::string_view cardType);
std::string DrawCardBack();  // the whole card

}  // namespace Backend::Pictures
