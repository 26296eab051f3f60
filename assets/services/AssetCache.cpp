/*
 * Loads assets on request and remembers them by type. `Get` looks in the cache of the wanted type,
 * which calls `Request` for what it lacks. `Request` finds the file in the manifest, has
 * `cachedBackend` fetch it and lets the bundle or static loader take the asset out.
 */
#include "assets/services/AssetCache.h"

#include <algorithm>

#include "assets/services/AssetSourceHelper.h"

namespace Assets::Services {

namespace {

Models::Source Find(const Models::AssetManifest::Entries<Models::AssetManifest::Source>& files,
                    const std::string& name) {
  if (const auto& source = files.Get(name)) return source;
  throw std::runtime_error("The manifest has no file: " + name);
}

}  // namespace

void AssetCache::PostConstruct() {
  // Built here and not in a constructor, because the injected backends must be there first.
  cachedBackend.emplace(LoadHelper.Shared(),
                        std::vector{Embedded.Shared(), Prefetched.Shared(), Lazy.Shared()});
}

Promise<LoadedAsset> AssetCache::Get(std::type_index type, const Models::Asset& asset) {
  // What `Request` throws rejects the promise.
  const auto request = [this, type](const Models::Asset& wanted) {
    return Promise<>::Resolved().Then(lifetime, [&] { return Request(type, wanted); });
  };
  // The cache of a type is made at its first use. One asset wanted as two types is therefore
  // loaded twice, though both go through the same `cachedBackend`.
  return caches.try_emplace(type, request).first->second.Get(asset);
}

Promise<LoadedAsset> AssetCache::Request(std::type_index type, const Models::Asset& asset) {
  // Read at each request, so a newly loaded manifest takes effect at once.
  const auto manifest = ManifestManager->Manifest();
  if (AssetSourceHelper::IsBundled(*asset)) {
    return cachedBackend->LoadBundle(Find(manifest->Bundles, AssetSourceHelper::BundleName(*asset)))
        .Then(lifetime, [this, type, asset](const Backends::Bundle& bundle) {
          return bundleLoader->LoadFrom(type, asset, bundle);
        });
  }
  if (AssetSourceHelper::IsStatic(*asset)) {
    return cachedBackend->LoadStatic(Find(manifest->Statics, AssetSourceHelper::StaticName(*asset)))
        .Then(lifetime, [this, type, asset](const Backends::Bytes& bytes) {
          return staticLoader->LoadFrom(type, asset, bytes);
        });
  }
  throw std::runtime_error("Unknown source: " + asset->Source);
}

void AssetCache::Clear() {
  // Asked before the caches are cleared, since clearing them may change the answer.
  const bool wasPending = IsPending();
  for (auto& [type, cache] : caches) cache.Clear();
  if (!wasPending) cachedBackend->Clear();
}

bool AssetCache::IsPending() const {
  return std::ranges::any_of(caches, [](const auto& entry) { return entry.second.IsPending(); });
}

}  // namespace Assets::Services
