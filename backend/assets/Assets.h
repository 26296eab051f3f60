#pragma once

#include <string>

#include "base/Value.h"

namespace Backend {

class AssetHost;

// Adds every asset that the game downloads: the card catalogue, the players' pictures, and texts about what
// only the server knows: its own cards, and where its pages are. `server` is its address.
void AddAssets(AssetHost& host, const std::string& server);

// The pictures of the catalogue's cards and of the card back, as SVG, by the names under which clients download them.
Dictionary<std::string, std::string> CardPhotos(const Value& catalogue);

}  // namespace Backend
