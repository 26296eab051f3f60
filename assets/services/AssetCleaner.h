#pragma once

#include <set>
#include <string>

#include "assets/models/AssetManifest.h"
#include "assets/services/AssetLocations.h"
#include "assets/services/IFileDownloader.h"
#include "engine/inject/Injected.h"

namespace Assets::Services {

// Deletes downloaded files, but never one that is still being downloaded.
class AssetCleaner : public Injectable {
 public:
  void RemoveObsoleteFiles(const Models::AssetManifest& manifest);  // files that the manifest doesn't name
  void RemoveFileOf(const Models::AssetManifest::Asset& asset, const Models::AssetManifest& manifest);
  void RemoveAllFiles() { RemoveAllBut({}); }

 private:
  void RemoveAllBut(const std::set<std::string>& wanted);

  Injected<AssetLocations> Locations{this, Kept};
  Injected<IFileDownloader> Downloader{this, Kept};
};

}  // namespace Assets::Services
