#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/tracking/Payloads.h"

// The paths under which screens are reported. A screen that isn't reported has an empty path.
namespace Tracking::Trackers::Analytics::TrackingScreenNames {

inline constexpr std::string_view HomeSection = "World.Home";

std::string_view OfSection(std::string_view section, std::string_view world);
std::string_view OfHome(std::string_view world);  // an unknown world's is the classic one
std::string_view OfWebPage(Models::WebviewPayload page);
std::string_view OfCup(Models::TournamentTrackingState state, std::string_view world);
std::string OfSaga(std::string_view screen, std::string_view world);
// One name for each type of item in the section.
std::vector<std::string_view> OfShopSection(const Models::MarketplacePayload& section);
std::string_view OfPurchase(const Models::ShopPurchasePayload& item);

}  // namespace Tracking::Trackers::Analytics::TrackingScreenNames
