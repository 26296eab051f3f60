#pragma once

#include <string>

#include "base/Value.h"

namespace Backend {

class AssetHost;

// Adds every asset that the game downloads: the card catalogue, the players' pictures, and texts about what
// only the server knows: its own cards, and where its pages are. `server` is its address.
void AddAssets(AssetHost& host, const std::string& server);

// What the cards of the catalogue show, and their back, as SVG, by the names under which they are downloaded.
Dictionary<std::string, std::string> CardPhotos(const Value& catalogue);

}  // namespace Backend
