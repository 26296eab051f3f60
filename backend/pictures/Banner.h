#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Backend::Pictures {

// The picture of an announcement as SVG, 1200 by 520: "squad" or "packs". None for another name.
std::optional<std::string> DrawBanner(std::string_view name);

}  // namespace Backend::Pictures
