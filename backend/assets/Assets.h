#pragma once

class AssetHost;

// Adds every asset that the game downloads: the card catalogue, the players' pictures, and texts about what
// only the server knows.
void AddAssets(AssetHost& host);
