/*
 * Keeps the state of a prefetch run: the sources still to be fetched and the progress that others
 * can watch.
 */
#pragma once

#include "assets/services/AssetCleaner.h"
#include "assets/services/IAssetPrefetcher.h"
#include "assets/services/IManifestManager.h"
#include "base/collections/Queue.h"

namespace Assets::Services {

class AssetPrefetcher : public Service, public IAssetPrefetcher {
 public:
  DownloadInfo& Info() override { return info; }
  void Prefetch(int sourceTypes) override;

 private:
  // Adds files that are wanted early and are neither embedded nor downloaded yet.
  void Enqueue(const Models::AssetManifest::Entries<Models::AssetManifest::Source>& files);
  void Next();

  Injected<IManifestManager> ManifestManager{this};
  Injected<AssetLocations> Locations{this};
  Injected<AssetCleaner> Cleaner{this};
  Injected<IFileDownloader> Downloader{this};
  DownloadInfo info;
  // Without the file that is being downloaded, which `Next` has already taken out.
  Queue<Models::Source> queue;
};

}  // namespace Assets::Services
