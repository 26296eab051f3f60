#pragma once

#include <string>

class AssetHost;

// Adds every asset that the game downloads: the card catalogue, the players' pictures, and texts about what
// only the server knows: its own cards, and where its pages are. `server` is its address.
void AddAssets(AssetHost& host, const std::string& server);
