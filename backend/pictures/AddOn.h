#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Backend::Pictures {

// The picture of a card without a player, by the card's type: flat shapes as SVG, in the size of the players' pictures.
// For a penalty, `target` is the column and row of the goal that it aims at.
std::string DrawAddOn(std::string_view cardType, const std::vector<int>& target = {});
std::string DrawCardBack();  // the whole card

}  // namespace Backend::Pictures
