#pragma once

#include "assets/services/AssetCache.h"
#include "assets/services/AssetCleaner.h"
#include "assets/services/IAssetManager.h"
#include "assets/services/IManifestManager.h"

namespace Assets::Services {

// Each scene has one. It stays usable after its scene for code that still holds it.
class AssetManager : public Injectable, public IAssetManager {
 public:
  bool IsAvailable(const std::string& assetName) const override;
  void ClearCache() override { Cache->Clear(); }
  void Forget(const std::string& assetName) override;
  void Reset() override;

 protected:
  void Request(std::type_index type, const std::string& assetName, std::function<void(LoadedAsset)> done,
               std::function<void(std::exception_ptr)> failed) override;

 private:
  Injected<IManifestManager> ManifestManager{this, Kept};
  Injected<AssetCache> Cache{this, Kept};
  Injected<AssetCleaner> Cleaner{this, Kept};
  Lifetime lifetime;
};

}  // namespace Assets::Services
