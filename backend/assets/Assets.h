#pragma once

#include <string>

#include "base/Value.h"

namespace Backend {

class AssetHost;

// Adds every asset that the game downloads: the card catalogue, the pictures, and the texts that only the server can
// write, such as the addresses of its pages. `server` is the server's own address.
void AddAssets(AssetHost& host, const std::string& server);

// The pictures of the catalogue's cards and of the card back, as SVG, by the names under which clients download them.
Dictionary<std::string, std::string> CardPhotos(const Value& catalogue);

}  // namespace Backend
