/*
 * Keeps two layers for a scene: finished assets by type in `caches`, and the files they come from
 * in `cachedBackend`. Clearing always empties the first, the second only when nothing is pending.
 */
#pragma once

#include <map>
#include <optional>

#include "assets/services/AssetLoaders.h"
#include "assets/services/IManifestManager.h"
#include "assets/services/PromisingCache.h"
#include "assets/services/backends/CachedBackend.h"

namespace Assets::Services {

// The assets and files that a scene has loaded.
class AssetCache : public Injectable, public IClearableCache {
 public:
  // `type` is what the calling code wants, whatever type the manifest names.
  Promise<LoadedAsset> Get(std::type_index type, const Models::Asset& asset);
  void Clear() override;  // keeps the files while an asset is being loaded
  bool IsPending() const override;

 private:
  void PostConstruct() override;
  Promise<LoadedAsset> Request(std::type_index type, const Models::Asset& asset);

  Injected<IManifestManager> ManifestManager{this, Kept};
  Injected<Backends::ILoadHelper> LoadHelper{this, Kept};
  Injected<Backends::IAssetBackend> Embedded{this, "embed", Kept};
  Injected<Backends::IAssetBackend> Prefetched{this, "prefetch", Kept};
  Injected<Backends::IAssetBackend> Lazy{this, "lazy", Kept};
  Injected<BundleLoader> bundleLoader{this, Kept};
  Injected<StaticLoader> staticLoader{this, Kept};

  // Empty until `PostConstruct` has run.
  std::optional<Backends::CachedBackend> cachedBackend;
  std::map<std::type_index, PromisingCache<Models::Asset, LoadedAsset>> caches;
  // Declared last, so it is destroyed first, while the caches and loaders that its callbacks use
  // still exist.
  Lifetime lifetime;
};

}  // namespace Assets::Services
