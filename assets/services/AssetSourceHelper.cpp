/*
 * Cuts the source string of an asset into its parts; a string of another form gives empty parts,
 * not an error.
 */
#include "assets/services/AssetSourceHelper.h"

namespace Assets::Services {

namespace {

// What follows the prefix, or nothing.
std::string_view After(std::string_view prefix, std::string_view text) {
  return text.starts_with(prefix) ? text.substr(prefix.size()) : std::string_view();
}

}  // namespace

std::string AssetSourceHelper::StaticName(const Asset& asset) {
  return std::string(After("static://", asset.Source));
}

AssetSourceHelper::Place AssetSourceHelper::Bundled(const Asset& asset) {
  const std::string_view place = After("bundle://", asset.Source);
  const std::size_t slash = place.find('/');
  // Needs exactly one slash with text on both sides: "cards/17" gives "cards" and "17", while
  // "cards/a/17", "/17" and "cards/" give nothing.
  if (slash == place.npos || slash != place.rfind('/') || slash == 0 || slash + 1 == place.size()) return {};
  return {std::string(place.substr(0, slash)), std::string(place.substr(slash + 1))};
}

}  // namespace Assets::Services
