/*
 * Looks names up in the current manifest, has the cache load the entries, and leaves deleting to
 * the cleaner.
 */
#include "assets/services/AssetManager.h"

namespace Assets::Services {

bool AssetManager::IsAvailable(const std::string& assetName) const {
  // Before a manifest is there, every name is unknown. `Forget` and `Request` use the manifest
  // without a further check because this has returned true.
  const auto manifest = ManifestManager->Manifest();
  return manifest && manifest->Assets.ContainsKey(assetName);
}

void AssetManager::Forget(const std::string& assetName) {
  if (!IsAvailable(assetName)) return;
  // Empties the whole cache, not one entry, before the file goes.
  Cache->Clear();
  Cleaner->RemoveFileOf(*ManifestManager->Manifest()->Assets.At(assetName), *ManifestManager->Manifest());
}

void AssetManager::Reset() {
  Cache->Clear();
  Cleaner->RemoveAllFiles();
}

void AssetManager::Request(std::type_index type, const std::string& assetName,
                           std::function<void(LoadedAsset)> done,
                           std::function<void(std::exception_ptr)> failed) {
  // An unknown name fails at once, within this call.
  if (!IsAvailable(assetName))
    return failed(std::make_exception_ptr(std::runtime_error("Unknown asset: " + assetName)));
  Cache->Get(type, ManifestManager->Manifest()->Assets.At(assetName))
      .Then(lifetime, std::move(done),
            [failed = std::move(failed)](const std::exception&) { failed(std::current_exception()); });
}

}  // namespace Assets::Services
