/*
 * Decides how much of the header a section gets by looking its name up in a fixed table.
 */
#include "meta/appheader/Mode.h"

#include <algorithm>

namespace AppHeader {

namespace {

// Holds only the exceptions: a section that should have the whole header needs no row. Should a
// name appear twice, the first row counts.
constexpr struct {
  std::string_view section;
  Mode mode;
} Configurations[] = {
    {"Connect", Mode::Disabled},
    {"Game", Mode::Disabled},
    {"MatchFinished", Mode::Disabled},
    {"Evolution.Game", Mode::Disabled},
    {"HeadToHead.Game", Mode::Disabled},
    {"Flashdoor", Mode::Disabled},
    {"EditOrCreateLineup", Mode::Disabled},
    {"CodeObjectiveSingleItem", Mode::Disabled},
    {"CodeObjectiveMultipleItems", Mode::Disabled},
    {"SwapMarket.Receive", Mode::Disabled},
    {"World.Home", Mode::Main},
    {"Deckbuilding", Mode::NoInteraction},
    {"Cup", Mode::NoInteraction},
    {"RedeemCode", Mode::NoInteraction},
    {"GameLobby", Mode::NoInteraction},
    {"EditEmblem", Mode::NoInteraction},
    {"PreMatch", Mode::NoInteraction},
    {"CardExplorer", Mode::BackOnly},
    {"WebView", Mode::BackOnly},
};

}  // namespace

Mode ModeOf(std::string_view section) {
  // Names must match in full, including case. "Game" does not cover "Evolution.Game", which has
  // its own row, and "ShopHub" has none and so gets Default.
  const auto* entry = std::find_if(std::begin(Configurations), std::end(Configurations),
                                   [&](const auto& known) { return known.section == section; });
  return entry == std::end(Configurations) ? Mode::Default : entry->mode;
}

}  // namespace AppHeader
