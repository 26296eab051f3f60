#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Backend::Pictures {

// What a card shows that is no player, by the card's type: flat shapes as SVG, in the size of the players' pictures.
// A penalty also shows the cell of the goal that it aims at, as column and row.
std::string DrawAddOn(std::string_view cardType, const std::vector<int>& target = {});
std::string DrawCardBack();  // the whole card

}  // namespace Backend::Pictures
