#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Backend::Pictures {

// The web folder that has each banner under its name.
inline constexpr std::string_view Banners = "/banners/";

// Draws a banner as SVG: "squad" or "packs" for an announcement, 1200 by 520, and the kiosk's "album", "tin" and
// "skylarks", which are square. None for another name.
std::optional<std::string> DrawBanner(std::string_view name);

}  // namespace Backend::Pictures
