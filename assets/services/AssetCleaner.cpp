/*
 * Deletes downloaded files from the device, either those that a manifest no longer names or the
 * one that holds a given asset.
 */
#include "assets/services/AssetCleaner.h"

#include "assets/services/AssetSourceHelper.h"
#include "engine/device/Files.h"

namespace Assets::Services {

void AssetCleaner::RemoveObsoleteFiles(const Models::AssetManifest& manifest) {
  std::set<std::string> wanted;
  // Both groups must be in the set, because they share one folder and what is missing from it is
  // deleted.
  for (const auto* files : {&manifest.Bundles, &manifest.Statics}) {
    for (const auto& entry : *files) wanted.insert(Locations->LocalPath(*entry.value));
  }
  RemoveAllBut(wanted);
}

void AssetCleaner::RemoveFileOf(const Models::AssetManifest::Asset& asset,
                                const Models::AssetManifest& manifest) {
  const bool isStatic = AssetSourceHelper::IsStatic(asset);
  // A source that isn't static is looked up as a bundle. Deleting a bundle takes its other assets
  // along.
  const auto& files = isStatic ? manifest.Statics : manifest.Bundles;
  const std::string name =
      isStatic ? AssetSourceHelper::StaticName(asset) : AssetSourceHelper::BundleName(asset);
  if (!files.ContainsKey(name)) return;
  Files::Delete(Locations->LocalPath(*files.At(name)));
}

void AssetCleaner::RemoveAllBut(const std::set<std::string>& wanted) {
  if (!Files::Exists(Locations->LocalFolder())) return;
  for (const std::string& path : Files::List(Locations->LocalFolder())) {
    // Paths are compared as text, so `LocalPath` and `Files::List` must spell them alike. A file
    // still being written is spared.
    if (!wanted.contains(path) && !Downloader->IsWriting(path)) Files::Delete(path);
  }
}

}  // namespace Assets::Services
